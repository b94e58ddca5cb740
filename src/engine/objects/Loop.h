#pragma once

#include <exception>

#include "engine_core/Callback.h"

namespace engine {

/// The steps of a frame, in order. A package of the engine adds its own work to a step once, at
/// start; components are called in the steps named after their callbacks.
enum class Phase {
    Input,    // clocks and input are sampled
    Answers,  // loads, scenes, web requests; framework events; procedures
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

/// Runs the engine frame by frame. One thread, one world.
class Loop {
  public:
    static void Add(Phase phase, Callback<void()> work);

    /// One frame that lasts `seconds` of unscaled time.
    static void Step(float seconds);
    /// Told after each step how many seconds it took; none ends it. For developers.
    static void Watch(Callback<void(Phase, double)> watcher);
    /// Frames of 1/30 s until at least `seconds` have gone by. For tests.
    static void Run(float seconds);

    /// A callback that throws ends alone; this hears of it. The default writes to the console.
    static void SetExceptionHandler(Callback<void(const std::exception&)> handler);
    static void Report(const std::exception& exception);

    /// Destroys every object and forgets scenes, routines and calls; phases and classes stay.
    static void Reset();
};

}  // namespace engine
