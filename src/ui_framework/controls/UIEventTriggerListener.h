#pragma once

#include "engine/controls/PointerEvent.h"
#include "engine/objects/Component.h"
#include "engine_core/Event.h"

// Handlers for what the player does with any object of a screen. Get() adds the listener where
// there is none:
//
//     UIEventTriggerListener::Get(m_BtnClose)->onClick = [this](engine::Object*) { Close(); };

/// Takes every event, so that a list behind its object cannot be dragged there. Each field holds
/// one handler; a new one takes its place.
class UIEventTriggerListener : public engine::Component {
  public:
    // They are told the object.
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

/// Leaves drags to what is behind.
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

/// Takes drags only, for any number of handlers.
class UIDragEventTriggerListener : public engine::Component {
  public:
    using DragEvent = engine::Event<engine::Object*, engine::PointerEvent&>;

    static engine::Ref<UIDragEventTriggerListener> Get(engine::Object* go);

    DragEvent onBeginDragEvent, onDragEvent, onEngDragEvent;

    void DragBegin(engine::PointerEvent& event) override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;
};
