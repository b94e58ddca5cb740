/*
 * Times the steps of the frame loop and writes them to a log file at the end. SaveProfilerLogFile
 * creates an object whose component registers OnStep with the loop. OnStep collects lines in
 * memory, Frame destroys the object when the time is up, and Destroyed writes the file.
 */
#include "app/developer/ProfilerHelper.h"

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "engine_core/Console.h"
#include "engine_core/Files.h"
#include "engine_core/Format.h"

using engine::Clock;
using engine::Phase;

engine::Ref<InternalBehaviour> ProfilerHelper::s_Capture;

void ProfilerHelper::SaveProfilerLogFile() {
    if (!s_Capture) s_Capture = engine::Object::Create("#Profiler#")->Add<InternalBehaviour>();
}

void InternalBehaviour::Created() {
    constexpr double kSeconds = 10;
    const engine::DateTime now = Clock::Now();
    m_File = engine::Format("{0}/profiler_{1:D4}{2:D2}{3:D2}{4:D2}{5:D2}{6:D2}.log",
                            engine::Files::PersistentFolder(), now.year, now.month, now.day,
                            now.hour, now.minute, now.second);
    // The titles must keep the order of the Phase enum, which decides the columns.
    m_Lines =
        "Input Answers FixedSteps Pointer Frame Routines Animation LateFrame Layout Drawing "
        "FrameEnd\n";
    m_EndTime = Clock::RealTime() + kSeconds;
    Owner()->KeepAcrossScenes();
    engine::Loop::SetProfiler([this](Phase step, double seconds) { OnStep(step, seconds); });
}

void InternalBehaviour::OnStep(Phase step, double seconds) {
    m_Milliseconds[static_cast<size_t>(step)] = seconds * 1000;
    // FrameEnd completes a line. Steps that did not run in this frame show 0, because the values
    // are reset after each line.
    if (step != Phase::FrameEnd) return;
    for (double& milliseconds : m_Milliseconds) {
        m_Lines += engine::Format("{0:F3} ", milliseconds);
        milliseconds = 0;
    }
    m_Lines.back() = '\n';
}

void InternalBehaviour::Frame() {
    if (Clock::RealTime() >= m_EndTime) engine::Destroy(Owner());
}

void InternalBehaviour::Destroyed() {
    // The callback holds a pointer to this object, so it must be removed before the object is
    // gone.
    engine::Loop::SetProfiler({});
    if (!engine::Files::Write(m_File, m_Lines))
        engine::Console::Error("{0} cannot be written.", m_File);
}
