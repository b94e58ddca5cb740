#pragma once

// Ready for use: nothing in the game needs it yet.

#include <any>
#include <memory>
#include <vector>

#include "engine/animation/Curve.h"
#include "engine/objects/Component.h"
#include "engine_core/Callback.h"
#include "engine_core/Event.h"

namespace TimerTool {

using TimerHandler = engine::Callback<void()>;
using TimerArgsHandler = engine::Callback<void(const std::vector<std::any>& args)>;

/// Calls its handlers again and again. It lives in its manager; whoever keeps it longer finds it
/// cleaned up.
class Timer : public std::enable_shared_from_this<Timer> {
  public:
    Timer(TimerHandler handler, TimerArgsHandler argsHandler, float frequency, int repeats,
          std::vector<std::any> args);

    void Update(double time);
    /// One tick at once; with `isBreak` the last one.
    void AwakeNow(double time, bool isBreak);
    void CleanUp();

    engine::Event<> OnComplete;  // after each tick
    engine::Event<> OnDestroy;
    /// When it has run out, and again when it is cleaned up.
    engine::Event<> OnFinsh;

  private:
    void Notify() const;

    TimerHandler Handler;
    TimerArgsHandler ArgsHandler;
    float Frequency;  // seconds, whatever the pace of the game
    int Repeats;      // left; below 0 it goes on until it is destroyed
    std::vector<std::any> Args;
    double LastTickTime;
};

/// Runs all timers, and outlives the scenes.
class TimerMgr : public engine::Component {
  public:
    using TimerPtr = std::shared_ptr<Timer>;

    /// None until there is one.
    static TimerMgr* Instance() { return instance; }

    /// Every `time` seconds, so many times; 0 is once, below 0 for ever.
    TimerPtr CreateTimer(TimerHandler callBack, float time, int repeats);
    TimerPtr CreateTimer(TimerArgsHandler callBack, float time, int repeats,
                         std::vector<std::any> args);
    /// Nothing happens for none.
    void DestroyTimer(TimerPtr timer);
    void ClearAll();
    int GetTimerCount() const { return static_cast<int>(_Timers.size()); }

    void Created() override;
    void Frame() override;

  private:
    static inline engine::Ref<TimerMgr> instance;
    std::vector<TimerPtr> _Timers;  // in the order in which they were made
};

}  // namespace TimerTool

/// Counts down for its owner, who moves it on by time steps, or asks it to look at the clock.
class Timer {
  public:
    Timer(float max, engine::Callback<void()> end, engine::Callback<void()> start);

    void ReStart();
    void Update(float timer);  // seconds that have gone by
    void Update();             // by real time
    float GetRemindTime() const { return MaxTime - CurTimer; }
    /// Since it was started last.
    float GetRealTimeRemindTime() const;
    void SetEndAction(engine::Callback<void()> end) { m_EndAction = std::move(end); }

  private:
    void End();

    float MaxTime;  // seconds, as the others
    float CurTimer = 0;
    bool TimeFlag = false;  // it runs
    engine::Callback<void()> m_StartAction, m_EndAction;
    double m_StratTimer = 0;
};

/// Slows the game down for a moment: some time after it was switched on, the pace follows a curve.
class TimeController : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Enabled() override;
    void Frame() override;
    void Disabled() override;

    float m_waitTime = 1;       // seconds of the game's time
    engine::Curve m_animCurve;  // the pace over seconds of real time; never above 1

  private:
    enum class Time_Stay { Wait_Stay, During_Stay, None_Stay };

    Time_Stay m_stay = Time_Stay::None_Stay;
    double m_startTime = 0;
};
