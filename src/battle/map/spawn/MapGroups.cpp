/*
 * Decides when groups defined by a map, and destructible objects from a table, are due to appear.
 * FillSpawnGroupDesc turns the map's records into groups for each team, with special rules for
 * neutral groups and for teams that share a side. OnUpdateSpawn then walks the groups: UpdateGroup
 * settles whether a group is due, through OnHandleSpawnAction and the group's conditions, and
 * UpdateBatches goes through its batches as their delays pass. Both count from lastRefreshTime, so
 * whoever moves it restarts the waits of the group. Outside events can spawn or kill a group
 * directly.
 */
#include <algorithm>
#include <limits>
#include <span>

#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleStatisticsMgr.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleSpawnExport.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/MapConfig.h"
#include "battle/map/SpawnGroups.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/protocol/BattleCreation.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Stages.h"

// Groups that maps define, and destructible objects. No map of the game has them, so they are
// neither filled nor stepped yet; due batches are marked as done without spawning units.

namespace {

constexpr int kNever = std::numeric_limits<int>::max();
constexpr int kMaxUnitsPerGroup = 30;
// OnHandleSpawnAction lets a group spawn on every tenth frame only, so a spawn may come up to nine
// frames after it is due.
constexpr int kFramesBetweenRefreshes = 10;

/// A map may contain a count below 0, which means none.
template <class T>
std::span<const T> ToSpan(const T* list, int count) {
    // Without the clamp a count of -1 would become the largest size_t, and the span would run past
    // the list.
    return {list, static_cast<size_t>(std::max(count, 0))};
}

std::span<const GroupConfig> GroupsOf(const MobaPvpConfig& config, const BattleTeam& team) {
    if (team.GetTeamType() == BattleTeamType::WHITE)
        return ToSpan(config.stNeutralConfig.astGourpList, config.stNeutralConfig.chGourpCnt);
    // A team without a slot in the map has no groups.
    const int slot = team.GetSpawnIndex();
    if (slot < 0 || slot >= static_cast<int>(std::size(config.astPlayerConfigs))) return {};
    const MapPlayerConfig& player = config.astPlayerConfigs[slot];
    return ToSpan(player.astGourpList, player.chGourpCnt);
}

/// The second team of a side uses what the map defines for the first.
BattleTeamType PartnerOf(BattleTeamType team) {
    if (team == BattleTeamType::GREEN) return BattleTeamType::BLUE;
    if (team == BattleTeamType::PURPLE) return BattleTeamType::RED;
    return team;
}

bool IsMainTeam(BattleTeamType team) {
    return team == BattleTeamType::RED || team == BattleTeamType::BLUE;
}

std::span<const PvpSpawnEventCfg> ConditionsOf(const SpawnGroupInfo& group) {
    if (!group.groupSpawnOne) return {};
    return ToSpan(group.groupSpawnOne->astEventList, group.groupSpawnOne->chEventNum);
}

}  // namespace

SpawnGroupInfo* BattleSpawnMgr::GetGroupInfo(BattleTeamType teamType, int groupID) const {
    const auto team = static_cast<size_t>(teamType);
    // A negative team turns into a huge size_t, so this one comparison rejects both ends of the
    // range.
    if (team >= m_CurGourpList.size()) return nullptr;
    const GroupList& groups = m_CurGourpList[team];
    return groupID >= 0 && groupID < groups.Count() ? groups[groupID].get() : nullptr;
}

void BattleSpawnMgr::OnEventTrigSpawn(BattleTeamType teamType, int groupID) {
    SpawnGroupInfo* group = GetGroupInfo(teamType, groupID);
    if (!group) {
        LogUtils::LogError("OnEventTrigSpawnSpawnGroupInfoisnotfind,{0}", groupID);
        return;
    }
    // Taken first, so that the notification below depends on the state before this call: a first
    // spawn and a refresh are reported differently.
    const bool hadBirth = group->hasBrith;
    group->ActiveAllBatch();
    group->lastRefreshTime = m_Battle->GetBattleAccuTime();
    // Batches without a delay are done at once; those with one stay for UpdateBatches, which
    // counts from the time set above. A delay of 0 is settled here, one of 3000 is due 3000 ms
    // later.
    for (SpawnBatchInfo& batch : group->batchList)
        if (batch.delayTime < 1) batch.bWillSpawn = false;
    if (hadBirth)
        OnGroupRefreshSpawnNotify(group);
    else
        m_BattleSpawnExport->OnGroupSpawn(*group);
}

void BattleSpawnMgr::OnEventTrigGroupDead(BattleTeamType teamType, int groupID) {
    SpawnGroupInfo* group = GetGroupInfo(teamType, groupID);
    if (!group) {
        LogUtils::LogError("OnEventTrigGroupDeadSpawnGroupInfoisnotfind,{0}", groupID);
        return;
    }
    // Kills whoever still lives, with no killer given. The group is reported dead even when nobody
    // was left.
    if (BattleTeam* team = m_Battle->GetTeam(teamType))
        for (BattleActor* actor : team->m_BattleActorList)
            if (actor->IsALive() && actor->GetPvcGroupID() == groupID) actor->OnDie(nullptr);
    m_BattleSpawnExport->OnGroupSpawnAllDead(*group);
}

// For repeated spawns only; a first one is reported through OnGroupSpawn instead.
void BattleSpawnMgr::OnGroupRefreshSpawnNotify(SpawnGroupInfo* groupInfo) {
    m_BattleSpawnExport->OnGroupRefreshSpawn(*groupInfo);
    m_Battle->GetGoldMineMgr()->OnSpawnGroupSpawn(groupInfo->teamType, groupInfo->iGroupIndex);
    m_Battle->GetBattleStatisticsMgr()->OnGroupRefreshSpawn(groupInfo);
}

void BattleSpawnMgr::RefreshSpawnGroup(SpawnGroupInfo* groupInfo) {
    // Living members block the refresh. Otherwise the waits start over from now and no batch stays
    // pending.
    if (groupInfo->curLiveCnt > 0) return;
    groupInfo->lastRefreshTime = m_Battle->GetBattleAccuTime();
    for (SpawnBatchInfo& batch : groupInfo->batchList) batch.bWillSpawn = false;
}

void BattleSpawnMgr::SuicideOneGroupActorByGroupByIndex(BattleTeamType teamType, int groupIndex) {
    if (SpawnGroupInfo* group = GetGroupInfo(teamType, groupIndex))
        group->SuicideAllGroupBattleActor();
}

void BattleSpawnMgr::FillSpawnGroupDesc() {
    const MobaPvpConfig* config = m_Battle->GetMobaPvpConfig();
    if (!config) {
        LogUtils::LogError("FillSpawnGroupDesc spawnDesc is null");
        return;
    }
    for (const BattleTeam* team : m_Battle->GetTeamList()) {
        int index = 0;
        for (const GroupConfig& record : GroupsOf(*config, *team)) {
            if (team->GetTeamType() == BattleTeamType::WHITE)
                AddNeutralGroup(index++, record);
            else
                AddTeamGroup(*config, *team, index++, record);
        }
    }
}

/// A neutral group that guards a team's mine does not spawn by itself.
void BattleSpawnMgr::AddNeutralGroup(int index, const GroupConfig& record) {
    // Mine owners are numbered from 1, so spawn index 0 matches iGoldSpawnGroudID 1. A second team
    // counts by the slot of its partner.
    const auto isOwner = [&](const BattleTeam* team) {
        if (team->GetTeamType() == BattleTeamType::WHITE) return false;
        const BattleTeam* slotOwner = m_Battle->GetTeam(PartnerOf(team->GetTeamType()));
        return slotOwner && slotOwner->GetSpawnIndex() + 1 == record.iGoldSpawnGroudID;
    };
    bool isOwned = false;
    for (const BattleTeam* team : m_Battle->GetTeamList()) isOwned = isOwned || isOwner(team);
    AddSpawnGroupData(BattleTeamType::WHITE, index, &record);
    // A number of 0 or less names no owner. An owned group stays in the list, but with a birth
    // time that is not reached and without batches.
    if (record.iGoldSpawnGroudID < 1 || !isOwned) return;
    GroupList& groups = m_CurGourpList[static_cast<size_t>(BattleTeamType::WHITE)];
    groups[groups.Count() - 1]->birthTime = kNever;
    groups[groups.Count() - 1]->batchList.Clear();
}

void BattleSpawnMgr::AddTeamGroup(const MobaPvpConfig& config, const BattleTeam& team, int index,
                                  const GroupConfig& record) {
    const BattleTeamType type = team.GetTeamType();
    const bool isSecond = type == BattleTeamType::PURPLE || type == BattleTeamType::GREEN;
    // Adds the partner's first record of the same type that also passes matches, under this team
    // and this index. Nothing is added when the partner or such a record is missing.
    const auto addFromPartner = [&](auto&& matches) {
        const BattleTeam* partner = m_Battle->GetTeam(PartnerOf(type));
        if (!partner) return;
        const auto groups = GroupsOf(config, *partner);
        const auto found = std::ranges::find_if(groups, [&](const GroupConfig& one) {
            return one.chGroupType == record.chGroupType && matches(one);
        });
        if (found != groups.end()) AddSpawnGroupData(type, index, &*found);
    };
    // Cases that break use the team's own record; those that return have added what they need, or
    // nothing. Springs exist for red and blue only. Second teams take their resurrection point
    // from the partner.
    switch (GroupDescType{record.chGroupType}) {
        case GroupDescType::GROUPDESCTYPE_RESURRECTION_SPRING:
            if (IsMainTeam(type)) AddSpawnGroupData(type, index, &record);
            return;
        case GroupDescType::GROUPDESCTYPE_RESURRECTION_POINT:
            if (!isSecond) break;
            return addFromPartner([](const GroupConfig&) { return true; });
        // Splits the bases of a side: with base records 1 and 2, blue keeps 1 and leaves out 2,
        // and green, if it has a record 2 of its own, takes blue's first base that is not 1.
        case GroupDescType::GROUPDESCTYPE_BASE:
            if (IsMainTeam(type) && record.iGoldSpawnGroudID >= 2) return;
            if (!isSecond) break;
            if (record.iGoldSpawnGroudID == 2)
                addFromPartner([](const GroupConfig& one) { return one.iGoldSpawnGroudID != 1; });
            return;
        default:
            break;
    }
    AddSpawnGroupData(type, index, &record);
}

void BattleSpawnMgr::AddSpawnGroupData(BattleTeamType teamType, int groupIndex,
                                       const GroupConfig* groupSpawnOne) {
    auto group = std::make_unique<SpawnGroupInfo>();
    group->iGroupIndex = groupIndex;
    group->teamType = teamType;
    group->birthTime = groupSpawnOne->iBrithTime;
    group->refreshInterval = groupSpawnOne->iRefreshInterval;
    group->refreshType = groupSpawnOne->iSpawnType;
    // Kept as a pointer, like batchOne below, so the map configuration must outlive the group.
    group->groupSpawnOne = groupSpawnOne;
    group->maxLiveCnt = kMaxUnitsPerGroup;
    for (int i = 0; i < groupSpawnOne->chBatchCnt; ++i) {
        const BatchConfig& batch = groupSpawnOne->astBatchList[i];
        group->batchList.Add({.delayTime = batch.iDelayTime, .batchOne = &batch});
    }
    m_CurGourpList[static_cast<size_t>(teamType)].Add(std::move(group));
}

void BattleSpawnMgr::OnUpdateSpawn() {
    for (GroupList& groups : m_CurGourpList)
        for (int i = 0; i < groups.Count(); ++i) {
            SpawnGroupInfo& group = *groups[i];
            // Dragons are left out, and types above 2 skip the timing and go straight to their
            // batches. A false from UpdateGroup also holds back batches that are already pending.
            if (group.groupSpawnOne->chGroupType == GroupDescType::GROUPDESCTYPE_DRAGON) continue;
            if (group.refreshType <= 2 && !UpdateGroup(group)) continue;
            UpdateBatches(group);
        }
}

/// True when batches of the group may spawn in this frame.
bool BattleSpawnMgr::UpdateGroup(SpawnGroupInfo& group) {
    const int now = m_Battle->GetBattleAccuTime();
    // OnHandleSpawnAction returns false also when the group is not due yet, so pending batches of
    // its last spawn go on between refreshes.
    if (group.hasBrith) return !OnHandleSpawnAction(now, group, group.refreshInterval);
    if (ConditionsOf(group).empty()) {
        group.remainTime = group.birthTime - now;
        // The birth time must have passed: with 5000, a frame at exactly 5000 still waits.
        if (group.birthTime >= now) return false;
        group.lastRefreshTime = now;
        group.ActiveAllBatch();
        m_BattleSpawnExport->OnGroupSpawn(group);
        return true;
    }
    // A group with conditions counts its birth time from the later of its own refresh time and
    // that of the dead groups it waits for, so this must come before the test.
    group.lastRefreshTime = GetGroupSpawnStartTime(group);
    if (OnHandleSpawnAction(now, group, group.birthTime)) return false;
    OnHandleChangeConditionSpawnGroupValid(group);
    // The call above returns false either after a first spawn or because the group is not due yet;
    // hasBrith tells the two apart.
    return group.hasBrith;
}

void BattleSpawnMgr::UpdateBatches(SpawnGroupInfo& group) {
    const int now = m_Battle->GetBattleAccuTime();
    bool isFirst = true;
    for (SpawnBatchInfo& batch : group.batchList) {
        // After a refresh at 10000, batches with delays 0, 2000 and 4000 are due from 10000, 12000
        // and 14000. Clearing bWillSpawn keeps each from being handled again before the next
        // spawn.
        if (!batch.bWillSpawn || now - group.lastRefreshTime < batch.delayTime) continue;
        batch.bWillSpawn = false;
        if (isFirst) ReplaceOtherGroup(group);
        isFirst = false;
    }
}

void BattleSpawnMgr::ReplaceOtherGroup(const SpawnGroupInfo& group) {
    // Only the first condition of this kind counts, and the group index it names must be above 0.
    for (const PvpSpawnEventCfg& condition : ConditionsOf(group)) {
        if (condition.iEventID != PvpSpawnEventType::PVP_SPAWN_GROUP_DIE_OTHERGROUP ||
            condition.iParam1 <= 0)
            continue;
        SuicideOneGroupActorByGroupByIndex(group.teamType, condition.iParam1);
        m_Battle->GetGoldMineMgr()->ReplaceGoldMineMonsterCaptureState(group.teamType,
                                                                       group.iGroupIndex);
        return;
    }
}

/// True when there is nothing more to do for the group in this frame.
bool BattleSpawnMgr::OnHandleSpawnAction(int curTime, SpawnGroupInfo& group, int interval) {
    // With interval 5000, a last refresh at 20000 and now at 22000, 3000 remain; the value drops
    // below 0 when a spawn is overdue.
    group.remainTime = interval >= 1 ? interval + group.lastRefreshTime - curTime : kNever;
    if (!CheckGroupSpawnCondtion(group, curTime) || !CheckSpawnGoldMineState(group)) return true;

    const bool isDue = curTime - group.lastRefreshTime >= interval &&
                       m_Battle->GetCurrentFrame() % kFramesBetweenRefreshes == 0;
    const bool isByDeath = group.refreshType == MobaSpawnType::SPAWN_TYPE_DEAD;
    const bool isByTime = group.refreshType == MobaSpawnType::SPAWN_TYPE_TIME;
    // By death, the group must also be empty; by time, living members do not matter. Other types
    // do not become due here.
    const bool shouldSpawn = isByDeath  ? group.curLiveCnt <= 0 && interval >= 1 && isDue
                             : isByTime ? group.refreshInterval >= 1 && isDue
                                        : false;
    if (!shouldSpawn) return false;
    // Restarted before the building test, so a building nearby costs a group by time a whole
    // interval, while a group by death is tested again ten frames later.
    if (isByTime) group.lastRefreshTime = curTime;
    if (IsBuildingNear(group)) return true;

    const bool hadBirth = group.hasBrith;
    group.ActiveAllBatch();
    if (hadBirth) {
        OnGroupRefreshSpawnNotify(&group);
        return false;
    }
    m_BattleSpawnExport->OnGroupSpawn(group);
    if (!ConditionsOf(group).empty())
        m_Battle->GetGoldMineMgr()->RefreshGoldMineMonsterCaptureState(group.teamType,
                                                                       group.iGroupIndex);
    return false;
}

bool BattleSpawnMgr::IsBuildingNear(const SpawnGroupInfo& group) const {
    const MobaVector3& center = group.groupSpawnOne->stCenterPos;
    const LogicVector3 centerPos{center.X, center.Y, center.Z};
    for (const BattleTeam* team : m_Battle->GetTeamList()) {
        // Neutral buildings do not block a spawn. At exactly the set distance a team's building
        // still does.
        if (team->GetTeamType() == BattleTeamType::WHITE) continue;
        for (const BattleActor* actor : team->m_BattleActorList)
            if (actor->IsBuilding() &&
                BattleUtils::GetPositionDistanceSq(actor->GetPosition(), centerPos, false) <=
                    m_MonsterRefreshBuildSqr)
                return true;
    }
    return false;
}

bool BattleSpawnMgr::CheckGroupSpawnCondtion(const SpawnGroupInfo& group, int curTime) const {
    const int wait = group.hasBrith ? group.refreshInterval : group.birthTime;
    // A negative wait is over at once. With a wait of 10000 and a last refresh at 40000 it ends at
    // 50000.
    const bool hasWaited = wait < 0 || curTime - group.lastRefreshTime >= wait;
    const auto isMet = [&](const PvpSpawnEventCfg& condition) {
        const SpawnGroupInfo* other = GetGroupInfo(group.teamType, condition.iParam1);
        const bool isOtherAlive = other && other->hasBrith && other->curLiveCnt > 0;
        // In the first case a group that has not spawned yet does not count as dead. In the fourth
        // the other group must exist, and while alive it stands in the way only as long as it
        // fights, since ReplaceOtherGroup removes it afterwards. Other event ids do not block.
        switch (PvpSpawnEventType{condition.iEventID}) {
            case PvpSpawnEventType::PVP_SPAWN_ONE_GROUP_DIE:
                return other && other->hasBrith && !isOtherAlive && hasWaited;
            case PvpSpawnEventType::PVP_SPAWN_SELF_GROUP_DIE:
                return group.curLiveCnt <= 0 && hasWaited;
            case PvpSpawnEventType::PVP_SPAWN_ONE_GROUP_NOTDIE:
                return isOtherAlive;
            case PvpSpawnEventType::PVP_SPAWN_GROUP_DIE_OTHERGROUP:
                return hasWaited && other && !(isOtherAlive && IsFighting(*other));
            default:
                return true;
        }
    };
    const auto conditions = ConditionsOf(group);
    return std::ranges::all_of(conditions, isMet);
}

bool BattleSpawnMgr::IsFighting(const SpawnGroupInfo& group) const {
    for (const int id : group.spawnActorObjIdList) {
        const BattleActor* actor = m_Battle->GetActorMgr()->GetInst(id);
        if (actor && actor->IsVaild() && actor->IsALive() && actor->GetAISystem()->IsInBattle())
            return true;
    }
    return false;
}

// Takes the latest time among the group's own and those of the dead groups it waits for. With 0 of
// its own and 40000 for a dead group the result is 40000, so a birth time of 10000 ends at 50000.
int BattleSpawnMgr::GetGroupSpawnStartTime(const SpawnGroupInfo& group) const {
    int start = std::max(group.lastRefreshTime, 0);
    for (const PvpSpawnEventCfg& condition : ConditionsOf(group)) {
        if (condition.iEventID != PvpSpawnEventType::PVP_SPAWN_ONE_GROUP_DIE) continue;
        const SpawnGroupInfo* other = GetGroupInfo(group.teamType, condition.iParam1);
        if (other && other->hasBrith && other->curLiveCnt <= 0)
            start = std::max(start, other->lastRefreshTime);
    }
    return start;
}

// Marks the groups that this one waited for as no longer valid, except those that have not spawned
// or are of the type that spawns once.
void BattleSpawnMgr::OnHandleChangeConditionSpawnGroupValid(const SpawnGroupInfo& group) {
    for (const PvpSpawnEventCfg& condition : ConditionsOf(group)) {
        if (condition.iEventID != PvpSpawnEventType::PVP_SPAWN_ONE_GROUP_DIE) continue;
        SpawnGroupInfo* other = GetGroupInfo(group.teamType, condition.iParam1);
        if (other && other->hasBrith &&
            other->groupSpawnOne->iSpawnType != MobaSpawnType::SPAWN_TYPE_ONCE)
            other->groupIsValid = false;
    }
}

/// Monsters do not respawn at a mine that a team owns or that is in ruins.
bool BattleSpawnMgr::CheckSpawnGoldMineState(const SpawnGroupInfo& group) const {
    if (group.teamType != BattleTeamType::WHITE) return true;
    const GoldMineRunConfig* mine =
        m_Battle->GetGoldMineMgr()->GetConfigByGuardGroupID(group.iGroupIndex);
    // A neutral group that guards no mine is not held back.
    return !mine || (mine->captureState != GoldMineState::egmsOneTeamOnw &&
                     mine->miningState != GoldMineMiningState::Ruins);
}

void BattleSpawnMgr::FillDestructibleObjectDesc() {
    const BattleCreateParams* params = m_Battle->GetCreateParams();
    if (!params) return;
    std::vector<const SceneDestructibleObjectDescExport*> rows;
    for (const SceneDestructibleObjectDescExport* row :
         GameCoreDataMgr::Instance()->GetGameDataList<SceneDestructibleObjectDescExport>())
        if (row->iMapID() == params->stSceneParams.iSceneID) rows.push_back(row);
    // OnRefreshDestructibleObject returns at the first row that has not started, so the order
    // matters.
    std::ranges::stable_sort(rows, {}, &SceneDestructibleObjectDescExport::iStartTime);
    for (const SceneDestructibleObjectDescExport* row : rows) {
        auto group = std::make_unique<SpawnGroupInfo>();
        group->iGroupIndex = group->BatchId = _destructibleObjectList.Count();
        group->teamType = BattleTeamType::RED;
        group->MonsterId = row->iMonsterId();
        group->refreshInterval = row->GetRefreshTypeParam(0);
        // remainTime begins as the start time and later marks the first spawn as done.
        group->StartBirthTime = group->remainTime = row->iStartTime();
        group->BirthCount = row->iRefreshNumber();
        group->refreshType = 3;
        group->maxLiveCnt = row->iNumberLimit();
        group->PosX = row->GetRefreshCoordinate(0);
        group->PosY = row->GetRefreshCoordinate(1);
        group->iDropID = row->iDropID();
        _destructibleObjectList.Add(std::move(group));
    }
}

void BattleSpawnMgr::OnRefreshDestructibleObject() {
    const int now = m_Battle->GetBattleAccuTime();
    for (int i = 0; i < _destructibleObjectList.Count(); ++i) {
        SpawnGroupInfo& group = *_destructibleObjectList[i];
        const auto spawn = [&] {
            group.birthTime = now;
            for (int n = 0; n < group.BirthCount; ++n)
                SpawnOneBattleActor(group, group.iGroupIndex, false, 0);
        };
        // With a start time of 3000 and now at 3033, remainTime becomes -33, so this branch does
        // not run again.
        if (group.remainTime > 0 && now > group.remainTime) {
            group.remainTime -= now;  // below 0 from now on: once only
            spawn();
        }
        if (now < group.StartBirthTime) return;
        // The living are compared here, not the total as for monsters, and the interval runs from
        // DieTime rather than from the last spawn.
        if (group.curLiveCnt < group.maxLiveCnt && now - group.DieTime >= group.refreshInterval)
            spawn();
    }
}
