#pragma once

#include "engine/controls/PointerEvent.h"
#include "engine/objects/Component.h"
#include "engine_core/Event.h"

// Handlers for the player's input on any object of a screen. Get() adds the listener if it is
// missing:
//
//     UIEventTriggerListener::Get(m_BtnClose)->onClick = [this](engine::Object*) { Close(); };

/// Consumes all events, so a list behind its object cannot be dragged there. Each field holds one
/// handler; a new one replaces it.
class UIEventTriggerListener : public engine::Component {
  public:
    // Handlers receive the object.
    using VoidDelegate = engine::Callback<void(engine::Object*)>;
    using VectorDelegate = engine::Callback<void(engine::Object*, engine::Vec2)>;
    using PointerEventDelegate = engine::Callback<void(engine::Object*, engine::PointerEvent&)>;

    static engine::Ref<UIEventTriggerListener> Get(engine::Object* go);

    VoidDelegate onClick;
    PointerEventDelegate onDown, onUpEvent;
    VoidDelegate onEnter, onExit, onUp, onSelect, onUpdateSelect;
    PointerEventDelegate onDragBegin, onDrag, onDragEnd;
    VectorDelegate onScroll;
    VoidDelegate onSubmit;

    void PointerClick(engine::PointerEvent& event) override;
    void PointerDown(engine::PointerEvent& event) override;
    void PointerUp(engine::PointerEvent& event) override;
    void PointerEnter(engine::PointerEvent& event) override;
    void PointerExit(engine::PointerEvent& event) override;
    void DragBegin(engine::PointerEvent& event) override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;
    void Drop(engine::PointerEvent& event) override;
    void Scroll(engine::PointerEvent& event) override;
    void Select() override;
    void UpdateSelected() override;
    void Submit() override;
};

/// Handles taps only: drags reach what is behind the object.
class UIClickEventTriggerListener : public engine::Component {
  public:
    using VoidDelegate = UIEventTriggerListener::VoidDelegate;
    using PointerEventDelegate = UIEventTriggerListener::PointerEventDelegate;

    static engine::Ref<UIClickEventTriggerListener> Get(engine::Object* go);

    VoidDelegate onClick;
    PointerEventDelegate onClickEvent, onDown, onUpEvent;
    VoidDelegate onUp;

    void PointerClick(engine::PointerEvent& event) override;
    void PointerDown(engine::PointerEvent& event) override;
    void PointerUp(engine::PointerEvent& event) override;
};

/// Handles drags only, with any number of handlers.
class UIDragEventTriggerListener : public engine::Component {
  public:
    using DragEvent = engine::Event<engine::Object*, engine::PointerEvent&>;

    static engine::Ref<UIDragEventTriggerListener> Get(engine::Object* go);

    DragEvent onBeginDragEvent, onDragEvent, onEngDragEvent;

    void DragBegin(engine::PointerEvent& event) override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;
};
