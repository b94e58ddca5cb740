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

/// One behaviour of an object. Derive from it, override callbacks, and register the class.
/// Overrides must be public, as the class table checks at compile time which callbacks a class
/// overrides.
///
/// When a tree becomes active, Created is called on every component that never had it, then Enabled
/// on every one that is switched on, parents first. FirstFrame is called once, before the first
/// FixedStep, Frame or LateFrame.
class Component : public Referable {
  public:
    /// The object that has this component. Set before any callback, but not yet in the constructor.
    Object* Owner() const { return m_Owner; }
    /// The owner's rectangle; null outside canvases.
    RectTransform* Box() const;
    const ClassInfo& Class() const { return *m_Class; }

    /// The component's own flag. IsActiveAndOn() also requires that the object is active.
    bool IsOn() const { return m_On; }
    void SetOn(bool on);
    bool IsActiveAndOn() const { return m_Enabled; }

    // Lifecycle.
    virtual void Created() {}
    virtual void Enabled() {}
    virtual void FirstFrame() {}
    virtual void FixedStep() {}
    virtual void Frame() {}
    virtual void LateFrame() {}
    virtual void Disabled() {}
    virtual void Destroyed() {}

    // The object's renderer became visible to a camera, or is no longer visible to any.
    virtual void BecameVisible() {}
    virtual void BecameInvisible() {}
    /// The size of the owner's rectangle changed.
    virtual void RectChanged() {}
    /// Draws on top of everything else, for developer tools.
    virtual void Paint(Painter&) {}

    // Pointer events go to the object that was hit or, if none of its components overrides the
    // callback, to the nearest parent with one that does. All components of that object that
    // override it are called.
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
    // For the selected object, see Pointer::SetSelected().
    virtual void Select() {}
    virtual void Deselect() {}
    virtual void UpdateSelected() {}
    virtual void Submit() {}

    /// Starts a routine, which ends with this component at the latest. The part before its first
    /// wait runs inside this call. Returns a number for Stop(); 0 if the routine has already ended.
    int Start(Routine routine);
    void Stop(int routine);
    void StopRoutines();

    /// Calls `method`, registered in Describe(), after `delay` seconds of scaled time. Repeats the
    /// call every `interval` seconds if that is above 0.
    void CallLater(std::string_view method, float delay, float interval = 0);
    void CancelCalls(std::string_view method = {});
    bool HasCall(std::string_view method) const;

  private:
    friend class CallbackLists;
    friend class Lifecycle;
    friend class Object;
    friend class TreeCopy;

    Object* m_Owner = nullptr;
    const ClassInfo* m_Class = nullptr;
    bool m_On = true;
    bool m_WasCreated = false;
    bool m_Enabled = false;        // switched on and the object is active
    bool m_HadFirstFrame = false;  // FirstFrame has run
    bool m_Ending = false;         // being destroyed, handlers are running
    bool m_Listed = false;         // is in the lists of the callbacks it overrides
    bool m_HasRoutines = false;    // now or earlier
    bool m_HasCalls = false;
};

/// Returns the description of a class, created on first use. For classes used in many source files,
/// an `extern template` below the class makes sure that this is compiled only once.
template <class T>
ClassInfo& ClassOf();

}  // namespace engine
