#pragma once

#include <string_view>

#include "engine/objects/Ref.h"

namespace engine {

class ClassInfo;
class Fields;
class Object;
class Painter;
class RectTransform;
class Routine;
struct PointerEvent;

/// One behaviour of an object. Derive, override what you need (public: the class table looks
/// which callbacks a class overrides, and only those are ever called), and register the class.
///
/// Order for a tree that becomes active: Created on every component that never had it, then
/// Enabled on every one that is switched on, parents first; FirstFrame once before the first
/// FixedStep, Frame or LateFrame.
class Component : public Referable {
  public:
    /// The object this belongs to; set before any callback, not yet in the constructor.
    Object* Owner() const { return m_Owner; }
    /// The rectangle of the owner; none outside canvases.
    RectTransform* Box() const;
    const ClassInfo& Class() const { return *m_Class; }

    /// The component's own switch. `IsActiveAndOn` asks for the object as well.
    bool IsOn() const { return m_On; }
    void SetOn(bool on);
    bool IsActiveAndOn() const { return m_Enabled; }

    // Life.
    virtual void Created() {}
    virtual void Enabled() {}
    virtual void FirstFrame() {}
    virtual void FixedStep() {}
    virtual void Frame() {}
    virtual void LateFrame() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    // The renderer of this object came into view of some camera, or left the last one.
    virtual void Seen() {}
    virtual void Unseen() {}
    /// The size of the owner's rectangle changed.
    virtual void RectChanged() {}
    /// Immediate drawing over everything else: developer tools.
    virtual void Paint(Painter&) {}

    // Pointer and focus. Each event goes to the nearest object, from the one hit upwards, with a
    // component that overrides its kind, and there to all that do.
    virtual void PointerEnter(PointerEvent&) {}
    virtual void PointerExit(PointerEvent&) {}
    virtual void PointerDown(PointerEvent&) {}
    virtual void PointerUp(PointerEvent&) {}
    virtual void PointerClick(PointerEvent&) {}
    virtual void DragBegin(PointerEvent&) {}
    virtual void Drag(PointerEvent&) {}
    virtual void DragEnd(PointerEvent&) {}
    virtual void Drop(PointerEvent&) {}
    virtual void Scroll(PointerEvent&) {}
    virtual void Select() {}
    virtual void Deselect() {}
    virtual void UpdateSelected() {}
    virtual void Submit() {}

    /// Runs a routine that ends with this component. The first stretch runs inside the call.
    /// Returns a number for Stop(); 0 when the routine has already ended.
    int Start(Routine routine);
    void Stop(int routine);
    void StopRoutines();

    /// Calls `method` of this object's class after `delay` seconds of scaled time, then every
    /// `interval` when that is above 0. The method is one registered in Describe().
    void CallLater(std::string_view method, float delay, float interval = 0);
    void CancelCalls(std::string_view method = {});
    bool HasCall(std::string_view method) const;

  private:
    friend class CallLists;
    friend class Lifecycle;
    friend class Object;
    friend class TreeCopy;

    Object* m_Owner = nullptr;
    const ClassInfo* m_Class = nullptr;
    bool m_On = true;
    bool m_WasCreated = false;
    bool m_Enabled = false;      // switched on and the object is active
    bool m_HadFirst = false;     // FirstFrame has run
    bool m_Ending = false;       // is being destroyed; its handlers run
    bool m_Listed = false;       // stands in the lists of the callbacks it overrides
    bool m_HasRoutines = false;  // or had some
    bool m_HasCalls = false;
};

/// The one description of a class, made when first asked for. What most sources ask for is compiled
/// only in its own: it says so with an `extern template` below the class.
template <class T>
ClassInfo& ClassOf();

}  // namespace engine
