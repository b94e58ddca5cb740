/*
 * Turns a held press into events and optional method calls by name. PointerDown notes the time,
 * Frame measures the hold against it until PointerUp or Disabled ends it, and Notify raises each
 * event before it calls the receiver's method.
 */
#include "ui_framework/controls/UIOnPress.h"

#include "engine/objects/Callbacks.h"
#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"

void UIOnPress::Describe(engine::Fields& f) {
    f("invokeOnce", &UIOnPress::invokeOnce);
    f("interval", &UIOnPress::interval);
    f("receiver", &UIOnPress::receiver);
    f("callWhenDown", &UIOnPress::callWhenDown);
    f("callWhenPressed", &UIOnPress::callWhenPressed);
    f("callWhenReleased", &UIOnPress::callWhenReleased);
}

void UIOnPress::PointerDown(engine::PointerEvent& event) {
    m_cacheEventData = event;
    isPointerDown = true;
    recordTime = engine::Clock::Time();
    Notify(onDown, callWhenDown);
}

void UIOnPress::PointerUp(engine::PointerEvent& event) {
    m_cacheEventData = event;
    isPointerDown = false;
    // Without this reset, a press with invokeOnce would block onPress in every later hold.
    hadInvoke = false;
    Notify(onRelease, callWhenReleased);
}

void UIOnPress::Frame() {
    if (!isPointerDown || (invokeOnce && hadInvoke)) return;
    // For a press at 5.0 s and an interval of 0.5, onPress waits until the clock has passed 5.5.
    // recordTime stays at 5.0, so the test also holds in the frames after that.
    if (engine::Clock::Time() - recordTime <= interval) return;
    hadInvoke = true;
    Notify(onPress, callWhenPressed);
}

void UIOnPress::Notify(const engine::Event<>& event, const std::string& method) {
    event.Raise();
    if (receiver && !method.empty()) CallMethods(*receiver, method);
}
