/*
 * Works out how long the player has been away and whether developer access is open, and passes the
 * return to login on to the derived class. The time away rests on three time fields that this code
 * only reads.
 */
#include "session/LogicCoreBehavior.h"

#include "device/FpsRecord.h"
#include "engine/device/Application.h"
#include "engine/objects/Classes.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "session/BuildFlags.h"

using engine::Application;
using engine::Clock;

const engine::EnumNames& NamesOf(LogicCoreBehavior::GmMode) {
    // Built once, on the first call. The numbers must match the values of GmMode.
    static const engine::EnumNames names{
        {{"OFF", 0}, {"ON", 1}, {"PHONE_OFF", 2}, {"RELEASE_OFF", 3}}};
    return names;
}

void LogicCoreBehavior::Describe(engine::Fields& f) {
    f("m_GmMode", &LogicCoreBehavior::m_GmMode);
    f("m_HallGmMode", &LogicCoreBehavior::m_HallGmMode);
}

void LogicCoreBehavior::ReBackSceneToLogin() {
    LogUtils::Log("ReBackSceneToLogin start", true);
    DoBackToLogin();
}

int LogicCoreBehavior::GetFps() const {
    return FpsRecord::instance->GetFps();
}

double LogicCoreBehavior::GetTimeAway() const {
    // After this time the pings have shown whether the connection survived the absence.
    constexpr double kGracePeriod = 35;
    const double now = Clock::RealTime();
    // Paused at 100 after a return at 80, the result at 130 is 30. Once back at 130 with a last
    // pause of 30, it stays 30 until 165, then becomes 0.
    if (m_ApplicationPauseTime > m_ApplicationBackTime) return now - m_ApplicationPauseTime;
    return now - m_ApplicationBackTime < kGracePeriod ? m_ApplicationLastPauseTime : 0;
}

// --- developer access ---

bool LogicCoreBehavior::IsOpen(GmMode mode) {
    switch (mode) {
        case GmMode::PHONE_OFF:
            return Application::Platform() == engine::PlatformKind::Desktop;
        case GmMode::RELEASE_OFF:
            return !BuildFlags::bRelease;
        default:
            // OFF ends up here too and gives false, as does any value outside the enum.
            return mode == GmMode::ON;
    }
}
