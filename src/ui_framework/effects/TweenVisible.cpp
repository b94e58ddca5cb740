/*
 * Switches objects on or off over time. TweenTimer derives from the elapsed real time how many
 * children are due, while UIEffectDelay counts down the game's time and then switches its whole
 * list once. Its subclasses start the countdown in Enabled().
 */
#include "ui_framework/effects/TweenVisible.h"

#include <algorithm>

#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"

using engine::Clock;

void TweenTimer::Describe(engine::Fields& f) {
    f("m_TimePerOne", &TweenTimer::m_TimePerOne);
    f("m_StartIndex", &TweenTimer::m_StartIndex);
}

void TweenTimer::Enabled() {
    m_DelayTime = 2;
    m_CurTime = Clock::RealTime();
    Reset();
}

void TweenTimer::Reset() {
    for (engine::Object* child : Owner()->Children()) EngineUtils::SetActiveFalse(child);
    m_bFinish = false;
}

void TweenTimer::Frame() {
    if (m_bFinish || m_TimePerOne <= 0) return;
    if (m_DelayTime > 0) {
        // The clock starts again here, so the waiting frames don't count towards the first child.
        if (--m_DelayTime == 0) m_CurTime = Clock::RealTime();
        return;
    }
    const int last = Owner()->ChildCount() - 1;
    const double due = (Clock::RealTime() - m_CurTime) / m_TimePerOne;
    // With 4 children, 2 seconds each and start index 0, 5 seconds give 2.5, so children 0 to 2
    // are due. Without children this is -1 and the timer keeps waiting.
    const int shown = static_cast<int>(std::min<double>(m_StartIndex + due, last));
    if (shown < 0) return;
    // Starts over each time, so a long frame catches up on several children. Show() skips those
    // that are already on, so they aren't reported twice.
    for (int i = m_StartIndex; i <= shown; ++i) Show(i);
    m_bFinish = shown == last;
}

void TweenTimer::Show(int index) {
    engine::Object* child = Owner()->Child(index);
    if (!child || child->IsOn()) return;
    EngineUtils::SetActiveTrue(child);
    OnShown(index);
}

// --- delayed switching ---

void UIEffectDelay::Start(float seconds) {
    _fActiveTime = seconds;
    m_bFinished = false;
}

void UIEffectDelay::SetAllActive(bool active) {
    for (const auto& object : m_RootNode) EngineUtils::SetActive(object, active);
}

void UIEffectDelay::LateFrame() {
    if (m_bFinished || (_fActiveTime -= Clock::DeltaTime()) > 0) return;
    m_bFinished = true;
    SetAllActive(m_Shows);
}

void UIEffectDelayActive::Describe(engine::Fields& f) {
    f("m_RootNode", &UIEffectDelayActive::m_RootNode);
    f("ActiveTime", &UIEffectDelayActive::ActiveTime);
}

void UIEffectDelayActive::Enabled() {
    SetAllActive(false);
    Start(ActiveTime);
}

void UIEffectDelayDeActive::Describe(engine::Fields& f) {
    f("m_RootNode", &UIEffectDelayDeActive::m_RootNode);
    f("m_DeActiveTime", &UIEffectDelayDeActive::m_DeActiveTime);
}
