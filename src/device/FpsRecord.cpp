/*
 * Counts frames and, once more than half a second has passed, divides them by the time that really
 * passed. Separately, runs of slow or fast frames switch KeepLowFps, with a higher count required
 * to clear it than to set it.
 */
#include "device/FpsRecord.h"

#include "engine_core/Clock.h"

using engine::Clock;

namespace {

constexpr double kUpdateInterval = 0.5;
/// Frames longer than this many seconds count as slow.
constexpr float kLowFpsTime = 0.04f;
constexpr int kKeepFpsCnt = 3;
constexpr int kRecoverFpsCnt = 10;

}  // namespace

void FpsRecord::OnCreate() {
    instance = this;
    m_LastInterval = Clock::RealTime();
}

void FpsRecord::OnDestory() {
    instance = nullptr;
}

void FpsRecord::Resume() {
    m_isPause = false;
    // Starts a new interval, so that the paused time does not lower the next result.
    m_Frames = 0;
    m_LastInterval = Clock::RealTime();
}

void FpsRecord::OnUpdate() {
    // Runs before the check for a pause, so slow frames are counted during one too.
    UpdateKeepLowFps();
    if (m_isPause) return;
    ++m_Frames;
    const double now = Clock::RealTime(), passed = now - m_LastInterval;
    if (passed <= kUpdateInterval) return;
    // For example, 31 frames in 0.52 seconds give 59.6, which GetFps() cuts to 59.
    m_Fps = static_cast<float>(m_Frames / passed);
    m_Frames = 0;
    m_LastInterval = now;
}

void FpsRecord::UpdateKeepLowFps() {
    const float frameTime = Clock::UnscaledDeltaTime();
    if (KeepLowFps) {
        m_HighFpsFrameTimes = frameTime < kLowFpsTime ? m_HighFpsFrameTimes + 1 : 0;
        KeepLowFps = m_HighFpsFrameTimes < kRecoverFpsCnt;
    } else {
        m_LowFpsFrameTimes = frameTime > kLowFpsTime ? m_LowFpsFrameTimes + 1 : 0;
        KeepLowFps = m_LowFpsFrameTimes >= kKeepFpsCnt;
    }
}
