#pragma once

#include <array>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Ref.h"

class InternalBehaviour;

/// Records frame timings, as a first step in finding slow frames.
class ProfilerHelper {
  public:
    /// Records the duration of each frame step for ten seconds, in "profiler_TIME.log" in the
    /// player's folder. Does nothing while a capture is running.
    static void SaveProfilerLogFile();

  private:
    static engine::Ref<InternalBehaviour> s_Capture;
};

/// One capture: a line per frame, with the milliseconds of each step in columns.
class InternalBehaviour : public engine::Component {
  public:
    void Created() override;
    void Frame() override;
    void Destroyed() override;

  private:
    void OnStep(engine::Phase step, double seconds);

    std::array<double, static_cast<size_t>(engine::Phase::Count)> m_Milliseconds{};
    std::string m_File, m_Lines;
    double m_EndTime = 0;
};
