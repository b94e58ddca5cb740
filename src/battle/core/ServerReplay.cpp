/*
 * Drives a replayed battle frame by frame for a checker and watches for frames that stop coming.
 * The link to the servers is a process-wide pointer that falls back to a do-nothing object, so
 * Instance() has something to return even before Install().
 */
#include "battle/core/ServerReplay.h"

#include "battle/core/BattleClock.h"
#include "battle/core/PVPMobaBattle.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"

namespace {

ServerReplayNetInterface g_NoServers;
ServerReplayNetInterface* g_Servers = &g_NoServers;

}  // namespace

void ServerReplayNetInterface::Install(ServerReplayNetInterface* link) {
    g_Servers = link ? link : &g_NoServers;
}
ServerReplayNetInterface& ServerReplayNetInterface::Instance() {
    return *g_Servers;
}

void ServerReplayBattleCore::ServerReplayUpdate(int nGcRoomID, CSBattleFrameEventNotify* notify,
                                                int now) {
    auto* battle = dynamic_cast<PVPMobaServerReplayBattle*>(m_Battle.get());
    if (!battle) return;
    battle->SetFrameEventNotify(notify);
    try {
        battle->OnFixedUpdate(BattleClock::m_PFrameDelayTime);
        // Set only when the update returned normally, so a frame that throws does not count as
        // progress for CheckFrameTimeout().
        battle->m_nLastFrameTime = now;
        if (battle->IsBattleFinished()) LogUtils::Log("Battle:{0}finished!", nGcRoomID);
    } catch (const std::exception& error) {
        LogUtils::Log(Format("Mainupdateexception:{0}", error.what()), true);
        LogUtils::Log("Battle:{0}abort!", nGcRoomID);
    }
    battle->SetFrameEventNotify(nullptr);  // owned by the checker
}

bool ServerReplayBattleCore::CheckFrameTimeout(int now) {
    constexpr int kCheckInterval = 599, kFrameTimeout = 60;
    // With a last check at 1000, a call at 1599 returns false without looking, and one at 1600
    // checks.
    if (now - m_nLastCheckTime <= kCheckInterval) return false;
    m_nLastCheckTime = now;
    const auto* battle = dynamic_cast<const PVPMobaServerReplayBattle*>(m_Battle.get());
    // A last frame time of 0 means that no frame has completed yet, which is not a timeout.
    return battle && battle->m_nLastFrameTime > 0 && now - battle->m_nLastFrameTime > kFrameTimeout;
}

BattleExport* ServerReplayBattleCore::GetBattle() const {
    return m_Battle ? m_Battle->GetBattleExport().get() : nullptr;
}

void ServerReplayBattleCore::DelBattle(int nGcRoomID) {
    // DeInit() has to run while the battle still exists, so before the reset.
    if (m_Battle) m_Battle->DeInit();
    m_Battle.reset();
    LogUtils::Log("Battle:{0}deleted!", nGcRoomID);
}
