#pragma once

#include <exception>

#include "engine_core/Callback.h"

namespace engine {

/// The steps of a frame, in order. Each folder of the engine adds its work to these steps once, at
/// start. Component callbacks run in the step with their name.
enum class Phase {
    Input,    // samples clocks and input
    Answers,  // results of loads, scenes and web requests; framework events; procedures
    FixedSteps,
    Pointer,
    Frame,
    Routines,   // and delayed calls
    Animation,  // clips, their events, particles
    LateFrame,
    Layout,    // layout groups, texts, scroll events
    Drawing,   // visibility, draw list, Paint
    FrameEnd,  // destruction
    Count
};

/// Runs the engine frame by frame, on a single thread.
class Loop {
  public:
    static void Add(Phase phase, Callback<void()> work);

    /// Runs one frame that lasts `seconds` of unscaled time.
    static void Step(float seconds);
    /// Sets a callback that gets the duration of each step in seconds, for profiling. An empty one
    /// removes it.
    static void SetProfiler(Callback<void(Phase, double)> profiler);
    /// For tests. Runs frames of 1/30 s until at least `seconds` have passed.
    static void Run(float seconds);

    /// Sets the handler for exceptions thrown by callbacks. The default writes them to the console.
    static void SetExceptionHandler(Callback<void(const std::exception&)> handler);
    static void Report(const std::exception& exception);

    /// Destroys all objects and drops scenes, routines and delayed calls. The work of the steps and
    /// the registered classes remain.
    static void Reset();
};

}  // namespace engine
