#include "battle/core/export/BattleSpawnExport.h"

#include "battle/map/spawn/BattleSpawnMgr.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "tables/battle/BattleTypes.h"

namespace {

bool IsNeutral(const SpawnGroupInfo& group) {
    return group.teamType == BattleTeamType::WHITE;
}

}  // namespace

void BattleSpawnExport::OnGroupSpawn(const SpawnGroupInfo& group) const {
    if (!IsNeutral(group)) return;
    m_Battle->GetMapMgr()->m_MapFogMgr->OnMonsterGroupSpawn(group.iGroupIndex);
    BattleDisplayUtils::GetBattleDispayEvent().OnMonsterGroupSpawn(group.iGroupIndex);
}

void BattleSpawnExport::OnGroupRefreshSpawn(const SpawnGroupInfo& group) const {
    if (!IsNeutral(group)) return;
    m_Battle->GetMapMgr()->m_MapFogMgr->OnMonsterGroupRefresh(group.iGroupIndex);
    BattleDisplayUtils::GetBattleDispayEvent().OnMonsterGroupRefresh(group.iGroupIndex);
}

void BattleSpawnExport::OnGroupSpawnAllDead(const SpawnGroupInfo& group) const {
    if (!IsNeutral(group)) return;
    m_Battle->GetMapMgr()->m_MapFogMgr->OnMonsterGroupAllDead(group.iGroupIndex);
    BattleDisplayUtils::GetBattleDispayEvent().OnMonsterGroupAllDead(group.iGroupIndex);
}

#define FORWARD(Name)                                           \
    int BattleSpawnExport::Name() const {                       \
        return m_BattleSpawnMgr ? m_BattleSpawnMgr->Name() : 0; \
    }
FORWARD(GetLevel)
FORWARD(GetMaxLevel)
FORWARD(GetExp)
FORWARD(GetMaxExp)
FORWARD(GetWaveRewardGold)
FORWARD(GetNextWaveRewardGold)
FORWARD(GetTotleWaveDeadCnt)
#undef FORWARD
