/*
 * Passes the engine's input events on to handlers, together with the object they happened on. The
 * three listeners differ in which events they override, and Get() attaches the wanted one to an
 * object. The first two hold single callbacks that are called directly; the drag listener raises
 * events that can have several handlers.
 */
#include "ui_framework/controls/UIEventTriggerListener.h"

#include "engine/objects/Object.h"

using engine::Object;
using engine::PointerEvent;

namespace {

// An existing listener is returned again, so callers asking for the same object and type share its
// handlers. A null object gives a null reference, which must be checked before use if the object
// may be missing.
template <class Listener>
engine::Ref<Listener> Of(Object* go) {
    return go ? go->GetOrAdd<Listener>() : nullptr;
}

}  // namespace

engine::Ref<UIEventTriggerListener> UIEventTriggerListener::Get(Object* go) {
    return Of<UIEventTriggerListener>(go);
}

void UIEventTriggerListener::PointerClick(PointerEvent&) {
    onClick(Owner());
}
void UIEventTriggerListener::PointerDown(PointerEvent& event) {
    onDown(Owner(), event);
}
// One release calls both handlers, the one without event data first.
void UIEventTriggerListener::PointerUp(PointerEvent& event) {
    onUp(Owner());
    onUpEvent(Owner(), event);
}
void UIEventTriggerListener::PointerEnter(PointerEvent&) {
    onEnter(Owner());
}
void UIEventTriggerListener::PointerExit(PointerEvent&) {
    onExit(Owner());
}
void UIEventTriggerListener::DragBegin(PointerEvent& event) {
    onDragBegin(Owner(), event);
}
void UIEventTriggerListener::Drag(PointerEvent& event) {
    onDrag(Owner(), event);
}
void UIEventTriggerListener::DragEnd(PointerEvent& event) {
    onDragEnd(Owner(), event);
}
// Drops have no handler field, so nothing is called.
void UIEventTriggerListener::Drop(PointerEvent&) {}
// Handlers get only the scroll amount, not the whole event.
void UIEventTriggerListener::Scroll(PointerEvent& event) {
    onScroll(Owner(), event.scroll);
}
void UIEventTriggerListener::Select() {
    onSelect(Owner());
}
void UIEventTriggerListener::UpdateSelected() {
    onUpdateSelect(Owner());
}
void UIEventTriggerListener::Submit() {
    onSubmit(Owner());
}

engine::Ref<UIClickEventTriggerListener> UIClickEventTriggerListener::Get(Object* go) {
    return Of<UIClickEventTriggerListener>(go);
}

// Both click handlers run for the same tap, so setting the two to the same action would perform it
// twice.
void UIClickEventTriggerListener::PointerClick(PointerEvent& event) {
    onClick(Owner());
    onClickEvent(Owner(), event);
}
void UIClickEventTriggerListener::PointerDown(PointerEvent& event) {
    onDown(Owner(), event);
}
void UIClickEventTriggerListener::PointerUp(PointerEvent& event) {
    onUp(Owner());
    onUpEvent(Owner(), event);
}

engine::Ref<UIDragEventTriggerListener> UIDragEventTriggerListener::Get(Object* go) {
    return Of<UIDragEventTriggerListener>(go);
}

void UIDragEventTriggerListener::DragBegin(PointerEvent& event) {
    onBeginDragEvent.Raise(Owner(), event);
}
void UIDragEventTriggerListener::Drag(PointerEvent& event) {
    onDragEvent.Raise(Owner(), event);
}
void UIDragEventTriggerListener::DragEnd(PointerEvent& event) {
    onEngDragEvent.Raise(Owner(), event);
}
