#pragma once

#include <array>
#include <string>

#include "engine/objects/Component.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Ref.h"

class InternalBehaviour;

/// Where developers begin to look for what makes frames long.
class ProfilerHelper {
  public:
    /// Notes for ten seconds what each step of a frame takes, in "profiler_TIME.log" of the
    /// player's folder. Nothing happens while that goes on.
    static void SaveProfilerLogFile();

  private:
    static engine::Ref<InternalBehaviour> s_Capture;
};

/// One capture: a line of milliseconds for each frame, a column for each step.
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
