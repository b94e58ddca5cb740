/*
 * Copies the air crash positions from the battle's configuration into a list of its own; without a
 * configuration nothing is copied.
 */
#include "battle/map/BattleMapPathSystem.h"

#include "battle/core/Battle.h"
#include "battle/map/MapConfig.h"

void BattleMapPathSystem::OnInit(Battle* battle) {
    m_Battle = battle;
    if (const MobaPvpConfig* config = battle->GetMobaPvpConfig()) InitMobaConfig(*config);
}

void BattleMapPathSystem::InitMobaConfig(const MobaPvpConfig& config) {
    // A second call replaces the positions instead of adding to them.
    m_AirCrashPosList.Clear();
    const MapNeutralConfig& neutral = config.stNeutralConfig;
    for (int i = 0; i < neutral.chAirCrashPosCnt; ++i) {
        const MobaVector3& pos = neutral.astAirCrashPosList[i];
        m_AirCrashPosList.Add({pos.X, pos.Y, pos.Z});
    }
}

void BattleMapPathSystem::OnUnInit() {
    m_AirCrashPosList.Release();
    m_Battle = nullptr;
}
