/*
 * Three ways to act on time: repeating timers that a manager polls each frame on the unscaled
 * clock, a standalone countdown that its owner steps, and a component that bends the game speed
 * along a curve. A timer that runs out asks the manager to take it off the list, and that call
 * also cleans it up. The slow motion writes the global time scale, which the timers and the
 * countdown's own clock do not follow.
 */
#include "display/scene/TimerMgr.h"

#include <algorithm>
#include <utility>

#include "engine/objects/Callbacks.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Clock;

namespace TimerTool {

Timer::Timer(TimerHandler handler, TimerArgsHandler argsHandler, float frequency, int repeats,
             std::vector<std::any> args)
    : Handler(std::move(handler)),
      ArgsHandler(std::move(argsHandler)),
      Frequency(frequency),
      Repeats(repeats == 0 ? 1 : repeats),
      Args(std::move(args)),
      LastTickTime(Clock::UnscaledTime()) {}

/// Handlers may destroy the timer.
void Timer::Notify() const {
    // Calls a copy, because a handler that destroys this timer empties the member while it is
    // still running.
    if (const TimerHandler handler = Handler) handler();
    if (const TimerArgsHandler handler = ArgsHandler) handler(Args);
    OnComplete.Raise();
}

void Timer::Update(double time) {
    if (time >= static_cast<double>(Frequency) + LastTickTime) AwakeNow(time, false);
}

void Timer::AwakeNow(double time, bool isBreak) {
    engine::Guarded([this] { Notify(); });
    // Counts after the handlers ran: 3 repeats go to 2, 1, 0 and end with the third tick, while -1
    // moves away from 0 and goes on.
    if (!isBreak && --Repeats != 0) {
        // Counts from the actual tick, not from when it was due: with a frequency of 1, a tick due
        // at 11 but run at 11.3 is followed by one at 12.3.
        LastTickTime = time;
        return;
    }
    OnFinsh.Raise();
    if (TimerMgr* mgr = TimerMgr::Instance()) mgr->DestroyTimer(shared_from_this());
}

/// Makes the current tick the last one.
void Timer::CleanUp() {
    Handler = {};
    ArgsHandler = {};
    Frequency = 0;
    // If a handler destroys its own timer, AwakeNow() still has to count down; from 1 it reaches
    // 0, even for a timer that was endless.
    Repeats = 1;
    OnDestroy.Raise();
    OnFinsh.Raise();
    OnDestroy.Clear();
    OnComplete.Clear();
}

void TimerMgr::Created() {
    Owner()->KeepAcrossScenes();
    instance = this;
}

TimerMgr::TimerPtr TimerMgr::CreateTimer(TimerHandler callBack, float time, int repeats) {
    return _Timers.emplace_back(std::make_shared<Timer>(std::move(callBack), TimerArgsHandler(),
                                                        time, repeats, std::vector<std::any>()));
}

TimerMgr::TimerPtr TimerMgr::CreateTimer(TimerArgsHandler callBack, float time, int repeats,
                                         std::vector<std::any> args) {
    return _Timers.emplace_back(std::make_shared<Timer>(TimerHandler(), std::move(callBack), time,
                                                        repeats, std::move(args)));
}

void TimerMgr::DestroyTimer(TimerPtr timer) {
    if (!timer) return;
    std::erase(_Timers, timer);
    timer->CleanUp();
}

void TimerMgr::ClearAll() {
    // Empties the list first, so that handlers can create or destroy timers without disturbing
    // this loop. Timers they create stay.
    for (const TimerPtr& timer : std::exchange(_Timers, {})) timer->CleanUp();
}

/// Runs backwards, as handlers may destroy any timer. New timers wait for the next frame.
void TimerMgr::Frame() {
    for (size_t i = _Timers.size(); i-- > 0;) {
        if (i >= _Timers.size()) break;
        // Keeps the timer alive through its tick, which may drop the list's reference.
        const TimerPtr timer = _Timers[i];
        timer->Update(Clock::UnscaledTime());
    }
}

}  // namespace TimerTool

// --- a countdown ---

Timer::Timer(float max, engine::Callback<void()> end, engine::Callback<void()> start)
    : MaxTime(max), m_StartAction(std::move(start)), m_EndAction(std::move(end)) {}

void Timer::ReStart() {
    if (m_StartAction) m_StartAction();
    m_StratTimer = Clock::RealTime();
    TimeFlag = true;
    CurTimer = 0;
}

void Timer::End() {
    // Cleared before the action, so that the action can call ReStart() and the countdown stays
    // running.
    TimeFlag = false;
    if (m_EndAction) m_EndAction();
}

void Timer::Update(float timer) {
    // Ends only beyond the maximum: with 2 seconds and steps of 1, the third step ends it.
    if (!TimeFlag || (CurTimer += timer) <= MaxTime) return;
    CurTimer = 0;
    End();
}

void Timer::Update() {
    if (TimeFlag && GetRealTimeRemindTime() > MaxTime) End();
}

float Timer::GetRealTimeRemindTime() const {
    return static_cast<float>(Clock::RealTime() - m_StratTimer);
}

// --- slow motion ---

void TimeController::Describe(engine::Fields& f) {
    f("m_waitTime", &TimeController::m_waitTime);
    f("m_animCurve", &TimeController::m_animCurve);
}

void TimeController::Enabled() {
    m_startTime = Clock::Time();
    m_stay = Time_Stay::Wait_Stay;
    Clock::SetTimeScale(1);
}

void TimeController::Frame() {
    if (m_stay == Time_Stay::Wait_Stay && Clock::Time() - m_startTime > m_waitTime) {
        // From here on this holds real time instead of game time. The curve slows game time
        // itself, and at speed 0 would never get to its end.
        m_startTime = Clock::RealTime();
        m_stay = Time_Stay::During_Stay;
    } else if (m_stay == Time_Stay::During_Stay) {
        const auto time = static_cast<float>(Clock::RealTime() - m_startTime);
        const bool isActive = time <= m_animCurve.Duration();
        Clock::SetTimeScale(isActive ? std::min(m_animCurve.At(time), 1.0f) : 1);
        if (!isActive) m_stay = Time_Stay::None_Stay;
    }
}

void TimeController::Disabled() {
    // Without this, the game would stay slow when disabled in the middle of the curve.
    Clock::SetTimeScale(1);
}
