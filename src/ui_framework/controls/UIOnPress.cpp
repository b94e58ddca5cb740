#include "ui_framework/controls/UIOnPress.h"

#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"

void UIOnPress::Describe(engine::Fields& f) {
    f("invokeOnce", &UIOnPress::invokeOnce);
    f("interval", &UIOnPress::interval);
}

void UIOnPress::PointerDown(engine::PointerEvent& event) {
    m_cacheEventData = event;
    isPointerDown = true;
    recordTime = engine::Clock::Time();
    onDown.Raise();
}

void UIOnPress::PointerUp(engine::PointerEvent& event) {
    m_cacheEventData = event;
    isPointerDown = false;
    hadInvoke = false;
    onRelease.Raise();
}

void UIOnPress::Frame() {
    if (!isPointerDown || (invokeOnce && hadInvoke)) return;
    if (engine::Clock::Time() - recordTime <= interval) return;
    hadInvoke = true;
    onPress.Raise();
}
