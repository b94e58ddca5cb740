/*
 * Records how long named sections take, grouped into one record per frame, and writes the records
 * as text. All state is static: BeginSample stores the name and start time that the following
 * EndSample uses, so the calls must come in pairs.
 */
#include "display/scene/ProfilerBattleHelper.h"

#include "engine_core/Clock.h"
#include "engine_core/Files.h"
#include "foundation/Text.h"

using engine::Clock;

void ProfilerBattleHelper::BeginSample(std::string_view name) {
    if (!enable || !enableCustomData) return;
    m_BegainSampleTime = Clock::RealTime();
    // The first name after a clear marks the start of a frame: the sections A, B, A, B give two
    // records with A and B in each.
    if (m_BeginSampleName.empty()) m_BeginSampleName = name;
    if (name == m_BeginSampleName) m_ProfileData.emplace_back();
    m_CurSampleName = name;
}

void ProfilerBattleHelper::EndSample() {
    constexpr double kMinTime = 0.0001, kMilliseconds = 1000;
    if (!enable || !enableCustomData || m_CurSampleName.empty() || m_ProfileData.empty()) return;
    const double elapsed = Clock::RealTime() - m_BegainSampleTime;
    if (elapsed <= kMinTime) return;
    m_ProfileData.back().oneFrameData.Set(m_CurSampleName,
                                          static_cast<float>(elapsed * kMilliseconds));
}

bool ProfilerBattleHelper::SaveDataToFile() {
    std::string text;
    for (const ProfilePerfData& frame : m_ProfileData) {
        for (const auto [name, milliseconds] : frame.oneFrameData)
            text += Format("{0}: {1}\n", name, milliseconds);
        text += "\n" + std::string(99, '-') + "\n";
    }
    return engine::Files::Write(engine::Files::PersistentFolder() + "/profilerData.txt", text);
}

void ProfilerBattleHelper::ClearData() {
    // Without this, the next run would open no record until the old first section came round
    // again.
    m_BeginSampleName.clear();
    m_CurSampleName.clear();
    m_ProfileData.clear();
}
