/*
 * Runs a frame as a fixed sequence of steps, each made of component callbacks, work added by other
 * parts of the engine, or both. Step() starts the clock's frame, goes through the phases in order
 * and ends with the destruction of objects, so memory that handlers still use stays valid until
 * then. The work lists, the exception handler and the profiler are shared by all frames and
 * survive Reset().
 */
#include "engine/objects/Loop.h"

#include <utility>
#include <vector>

#include "engine/objects/Callbacks.h"
#include "engine/objects/DelayedCalls.h"
#include "engine/objects/Lifecycle.h"
#include "engine/objects/Routines.h"
#include "engine/objects/Scenes.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Settings.h"

namespace engine {
namespace {

using Work = Callback<void()>;

constexpr float kTestFrame = 1 / 30.0f;

std::vector<Work>& WorkOf(Phase phase) {
    static auto* const work = new std::vector<Work>[static_cast<size_t>(Phase::Count)];
    return work[static_cast<size_t>(phase)];
}

// Runs the work in the order it was added. Work must not add to its own phase, as that could move
// the list during the loop.
void Do(Phase phase) {
    for (const Work& work : WorkOf(phase)) Guarded(work);
}

Callback<void(const std::exception&)>& ExceptionHandler() {
    static auto* const handler = new Callback<void(const std::exception&)>;
    return *handler;
}

Callback<void(Phase, double)>& Profiler() {
    static auto* const profiler = new Callback<void(Phase, double)>;
    return *profiler;
}

/// Measures the time from the end of one step to the end of the next.
class StepTimes {
  public:
    // If a profiler is set in the middle of a frame, the first call only stores the time, and
    // reports start with the step after it.
    void End(Phase step) {
        if (!Profiler()) return;
        const double now = Clock::RealTime();
        if (m_Begin >= 0) Profiler()(step, now - m_Begin);
        m_Begin = now;
    }

  private:
    double m_Begin = Profiler() ? Clock::RealTime() : -1;  // negative: no profiler was set
};

}  // namespace

void Loop::Add(Phase phase, Callback<void()> work) {
    WorkOf(phase).push_back(std::move(work));
}

void Loop::Step(float seconds) {
    const Settings::Batch settings;
    Clock::BeginFrame(seconds);
    StepTimes times;
    Do(Phase::Input);
    times.End(Phase::Input);
    Scenes::DeliverAnswers();
    Do(Phase::Answers);
    times.End(Phase::Answers);
    // Runs as often as the clock asks, possibly not at all in a frame. The profiler gets one total
    // for all rounds.
    while (Clock::BeginFixedStep()) {
        CallListeners(Hook::FixedStep, &Component::FixedStep);
        Do(Phase::FixedSteps);
    }
    times.End(Phase::FixedSteps);
    Do(Phase::Pointer);
    times.End(Phase::Pointer);
    CallListeners(Hook::Frame, &Component::Frame);
    Do(Phase::Frame);
    times.End(Phase::Frame);
    Routines::Continue();
    DelayedCalls::Run();
    Do(Phase::Routines);
    times.End(Phase::Routines);
    Do(Phase::Animation);
    times.End(Phase::Animation);
    CallListeners(Hook::LateFrame, &Component::LateFrame);
    Do(Phase::LateFrame);
    times.End(Phase::LateFrame);
    Do(Phase::Layout);
    times.End(Phase::Layout);
    Do(Phase::Drawing);
    times.End(Phase::Drawing);
    Do(Phase::FrameEnd);
    Scenes::EndFrame();
    Lifecycle::EndFrame();
    times.End(Phase::FrameEnd);
}

void Loop::SetProfiler(Callback<void(Phase, double)> profiler) {
    Profiler() = std::move(profiler);
}

void Loop::Run(float seconds) {
    // Only whole frames are run: 0.05 s takes two, as 0.033 s have passed after the first and
    // 0.067 s after the second. Zero or less runs none.
    for (double passed = 0; passed < seconds; passed += kTestFrame) Step(kTestFrame);
}

void Loop::SetExceptionHandler(Callback<void(const std::exception&)> handler) {
    ExceptionHandler() = std::move(handler);
}

void Loop::Report(const std::exception& exception) {
    if (ExceptionHandler())
        ExceptionHandler()(exception);
    else
        Console::Error(exception.what());
}

void Loop::Reset() {
    Scenes::Reset();
    // Carries out pending destruction and frees the memory now, without waiting for another frame.
    Lifecycle::EndFrame();
}

}  // namespace engine
