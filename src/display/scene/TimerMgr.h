#pragma once

// Not used by the game yet.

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

/// Calls its handlers repeatedly. Its manager owns it, and cleans it up when it is destroyed, even
/// if others still hold it.
class Timer : public std::enable_shared_from_this<Timer> {
  public:
    Timer(TimerHandler handler, TimerArgsHandler argsHandler, float frequency, int repeats,
          std::vector<std::any> args);

    void Update(double time);
    /// Ticks at once. With `isBreak`, that is the last tick.
    void AwakeNow(double time, bool isBreak);
    void CleanUp();

    engine::Event<> OnComplete;  // after each tick
    engine::Event<> OnDestroy;
    /// Raised when it has run out, and again when it is cleaned up.
    engine::Event<> OnFinsh;

  private:
    void Notify() const;

    TimerHandler Handler;
    TimerArgsHandler ArgsHandler;
    float Frequency;  // seconds, independent of the game speed
    int Repeats;      // remaining; below 0: until destroyed
    std::vector<std::any> Args;
    double LastTickTime;
};

/// Runs all timers. Survives changes of scene.
class TimerMgr : public engine::Component {
  public:
    using TimerPtr = std::shared_ptr<Timer>;

    /// Null until there is one.
    static TimerMgr* Instance() { return instance; }

    /// Runs every `time` seconds, `repeats` times. 0 means once, below 0 for ever.
    TimerPtr CreateTimer(TimerHandler callBack, float time, int repeats);
    TimerPtr CreateTimer(TimerArgsHandler callBack, float time, int repeats,
                         std::vector<std::any> args);
    /// Ignores null.
    void DestroyTimer(TimerPtr timer);
    void ClearAll();
    int GetTimerCount() const { return static_cast<int>(_Timers.size()); }

    void Created() override;
    void Frame() override;

  private:
    static inline engine::Ref<TimerMgr> instance;
    std::vector<TimerPtr> _Timers;  // in the order of creation
};

}  // namespace TimerTool

/// A countdown. The owner advances it by time steps, or lets it read the clock.
class Timer {
  public:
    Timer(float max, engine::Callback<void()> end, engine::Callback<void()> start);

    void ReStart();
    void Update(float timer);  // elapsed seconds
    void Update();             // uses real time
    float GetRemindTime() const { return MaxTime - CurTimer; }
    /// Returns the real seconds since the last start, not the remaining ones.
    float GetRealTimeRemindTime() const;
    void SetEndAction(engine::Callback<void()> end) { m_EndAction = std::move(end); }

  private:
    void End();

    float MaxTime;  // seconds, as are the others
    float CurTimer = 0;
    bool TimeFlag = false;  // running
    engine::Callback<void()> m_StartAction, m_EndAction;
    double m_StratTimer = 0;
};

/// Slows the game down for a moment: after a delay, the speed follows a curve.
class TimeController : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    void Enabled() override;
    void Frame() override;
    void Disabled() override;

    float m_waitTime = 1;       // game time, seconds
    engine::Curve m_animCurve;  // speed over real seconds, 1 at most

  private:
    enum class Time_Stay { Wait_Stay, During_Stay, None_Stay };

    Time_Stay m_stay = Time_Stay::None_Stay;
    double m_startTime = 0;
};
