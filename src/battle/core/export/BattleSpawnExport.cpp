/*
 * Lets screens read a map's waves and monster groups and, where direct changes are allowed, spawn,
 * remove or stop them. Reads go to the spawn manager and fill plain structs, so a filled struct
 * does not follow later changes of the group. In the other direction, events of neutral groups go
 * to the fog manager first and then to the display events. OnInit supplies the battle and the
 * manager together. The reads cope with a missing manager, but the event methods use the battle
 * unchecked, so they must run between OnInit and OnUnInit.
 */
#include "battle/core/export/BattleSpawnExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleSpawnUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/SpawnGroups.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"
#include "tables/battle/BattleTypes.h"

namespace {

bool IsNeutral(const SpawnGroupInfo& group) {
    return group.teamType == BattleTeamType::WHITE;
}

LogicVector3 ToVector(const MobaVector3& value) {
    return {value.X, value.Y, value.Z};
}

}  // namespace

void BattleSpawnExport::OnGroupSpawn(const SpawnGroupInfo& group) const {
    if (!IsNeutral(group)) return;
    // The fog manager is told first, so whatever the display event triggers already finds the fog
    // informed of this group.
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

// Each forwarded getter has the same name here and in the manager, and yields 0 without a manager.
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
FORWARD(GetCurWave)
FORWARD(GetTotalWave)
FORWARD(GetCurWaveTotalCnt)
FORWARD(GetCurWaveDeadCnt)
#undef FORWARD

bool BattleSpawnExport::GetSpawnGroupInfo(BattleTeamType teamType, int goldMineGroupID,
                                          BattleSpawnGroupExport& view) const {
    // Reset first, so a reused view keeps nothing from an earlier group when this one is missing
    // or has no config.
    view = {};
    const SpawnGroupInfo* group =
        m_BattleSpawnMgr ? m_BattleSpawnMgr->GetGroupInfo(teamType, goldMineGroupID) : nullptr;
    if (!group) return false;
    view.iGroupIndex = group->iGroupIndex;
    view.hasBrith = group->hasBrith;
    view.curLiveCnt = group->curLiveCnt;
    // A group without a config still counts as found: the result is true, with a batch count of 0
    // and a hard level of -1.
    if (const GroupConfig* config = group->groupSpawnOne) {
        view.iGroupBatchCnt = config->chBatchCnt;
        view.stCenterPos = ToVector(config->stCenterPos);
        view.chMonsterHardLevel = config->chMonsterHardLevel;
    }
    return true;
}

bool BattleSpawnExport::ConvertSpawnBatchExport(BattleSpawnBatchExport& view,
                                                const SpawnBatchInfo* spawnBatchInfo) {
    view = {};
    const BatchConfig* config = spawnBatchInfo ? spawnBatchInfo->batchOne : nullptr;
    if (!config) return false;
    // Filled by position, so the order must match the fields of BattleSpawnBatchExport; swapping
    // the two vectors would still compile.
    view = {config->iResID, config->chBatchGroupID, ToVector(config->stPosition),
            ToVector(config->stTagPos)};
    return true;
}

void BattleSpawnExport::GetBattleSpawnMonsterExport(
    TList<BattleSpawnMonsterExport>& spawnMonsterExportList) const {
    // Cleared before the manager is checked, so the caller gets an empty list rather than old
    // entries when there is none.
    spawnMonsterExportList.Clear();
    if (m_BattleSpawnMgr)
        for (const auto& group : m_BattleSpawnMgr->GetSpawnMonsterList())
            spawnMonsterExportList.Add({group->MonsterId, group->StartBirthTime});
}

BattleActorExport* BattleSpawnExport::MapSpawnHeroBattleActor(int iResID, BattleTeamType teamType,
                                                              BattleTeamGroupType teamGroupType,
                                                              const LogicVector3& spawnPos,
                                                              const LogicVector3& spawnDir) {
    if (!m_Battle || !BattleExport::AllowsDirectChanges(*m_Battle)) return nullptr;
    return BattleActorExport::Of(BattleSpawnUtils::BuildingSpawnOneBattleHero(
        m_Battle, iResID, teamType, teamGroupType, spawnPos, spawnDir));
}

void BattleSpawnExport::DoOpSpawnMapGroup(BattleTeamType teamType, int spawnGroupId, int opMode) {
    if (!m_Battle || !BattleExport::AllowsDirectChanges(*m_Battle)) return;
    // Only 0 spawns; 1, -1 or any other value takes the removal branch. The manager is used
    // unchecked here, relying on OnInit having set it along with the battle.
    if (opMode == 0)
        m_BattleSpawnMgr->OnEventTrigSpawn(teamType, spawnGroupId);
    else
        m_BattleSpawnMgr->OnEventTrigGroupDead(teamType, spawnGroupId);
}

void BattleSpawnExport::OnStopSpawnMonster(bool val) {
    if (m_Battle && BattleExport::AllowsDirectChanges(*m_Battle))
        m_BattleSpawnMgr->bStopSpawn = val;
}
