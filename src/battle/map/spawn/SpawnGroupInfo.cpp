/*
 * Keeps the members of a spawn group as object IDs and looks each one up in the current battle
 * when it is needed, so no actor pointer is held between calls. Batches are switched on through a
 * flag, either all together or one out of a dragon's batches. For a dragon, the index from
 * GetFreshDragonRandomNum goes to both ActiveDragonBatchByGroupId and
 * GetDragonResIDByGroupIdAndRandomNum, which agree because they number the batches with the same
 * helper. The State methods hand named fields to a visitor.
 */
#include "battle/map/spawn/SpawnGroupInfo.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/PRDMgr.h"
#include "battle/map/SpawnGroups.h"

namespace {

// Null covers four cases at once: no current battle, an unknown ID, an invalid actor and a dead
// one. Callers therefore need a single test.
BattleActor* FindAlive(int objectID) {
    const Battle* battle = BattleCore::CurBattle();
    BattleActor* actor = battle ? battle->GetActorMgr()->GetInst(objectID) : nullptr;
    return actor && actor->IsVaild() && !actor->IsDead() ? actor : nullptr;
}

/// Calls `visit` with each batch of a dragon and its index among them.
template <class Batches, class Visit>
void ForEachDragonBatch(Batches& batches, int batchGroupId, Visit&& visit) {
    // The index counts matching batches, not positions in the list. With group IDs 5, 7, 5 and
    // batchGroupId 5, the first batch gets index 0 and the third gets 1. Batches without a
    // configuration are skipped.
    int index = 0;
    for (auto& batch : batches)
        if (batch.batchOne && batch.batchOne->chBatchGroupID == batchGroupId) visit(batch, index++);
}

}  // namespace

void SpawnGroupInfo::AddBattleActor(BattleActor* actor) {
    if (actor) spawnActorObjIdList.Add(actor->GetObjectID());
}

// Copies the IDs unfiltered, so those of dead members can be among them.
void SpawnGroupInfo::GetSpawnActorObjIds(TList<int>& list) const {
    list.Clear();
    for (const int id : spawnActorObjIdList) list.Add(id);
}

// The loop assigns the output on each try, so it is null again when no member is alive.
bool SpawnGroupInfo::GetOneOfGroupBattleActor(BattleActor*& actor) const {
    actor = nullptr;
    for (const int id : spawnActorObjIdList)
        if ((actor = FindAlive(id))) return true;
    return false;
}

// Forgets every ID afterwards, including those of members that were already dead.
void SpawnGroupInfo::SuicideAllGroupBattleActor() {
    for (const int id : spawnActorObjIdList)
        if (BattleActor* actor = FindAlive(id)) actor->OnSuicide(nullptr, true);
    spawnActorObjIdList.Clear();
}

// Sets hasBrith even if there are no batches; IsValid() is false until that flag is set.
void SpawnGroupInfo::ActiveAllBatch() {
    for (SpawnBatchInfo& batch : batchList) batch.bWillSpawn = true;
    hasBrith = true;
}

// With no batch or just one it returns 0 without drawing, so the random sequence doesn't advance.
// A result of 0 therefore doesn't prove that a batch exists.
int SpawnGroupInfo::GetFreshDragonRandomNum(Battle* battle, int batchGroupId) const {
    int count = 0;
    ForEachDragonBatch(batchList, batchGroupId, [&](const SpawnBatchInfo&, int) { ++count; });
    return count > 1 ? battle->GetRandomMger()->RandomInt(0, count - 1) : 0;
}

// Leaves the flags of the other batches and hasBrith alone; an index without a batch changes
// nothing.
void SpawnGroupInfo::ActiveDragonBatchByGroupId(Battle*, int batchGroupId, int randomIndex) {
    ForEachDragonBatch(batchList, batchGroupId, [&](SpawnBatchInfo& batch, int index) {
        if (index == randomIndex) batch.bWillSpawn = true;
    });
}

bool SpawnGroupInfo::GetDragonResIDByGroupIdAndRandomNum(Battle*, int batchGroupId, int randomIndex,
                                                         int& resId, LogicVector3& pos) const {
    // resId and pos are written only on a match, so on false they still hold what the caller put
    // there.
    bool isFound = false;
    ForEachDragonBatch(batchList, batchGroupId, [&](const SpawnBatchInfo& batch, int index) {
        if (index != randomIndex) return;
        const MobaVector3& batchPos = batch.batchOne->stPosition;
        resId = batch.batchOne->iResID;
        pos = {batchPos.X, batchPos.Y, batchPos.Z};
        isFound = true;
    });
    return isFound;
}

void SpawnBatchInfo::State(StateVisitor& visit) const {
    visit("delayTime", delayTime);
    visit("bWillSpawn", bWillSpawn);
}

// Configuration such as refreshInterval and the groupSpawnOne pointer is not passed to the
// visitor.
void SpawnGroupInfo::State(StateVisitor& visit) const {
    visit("teamType", teamType);
    visit("hasBrith", hasBrith);
    visit("lastRefreshTime", lastRefreshTime);
    visit("curLiveCnt", curLiveCnt);
    visit("allCnt", allCnt);
    visit("extCnt", extCnt);
    visit("extHasBrith", extHasBrith);
    visit("batchList", batchList);
    visit("MonsterId", MonsterId);
    visit("BirthCount", BirthCount);
    visit("birthTime", birthTime);
    visit("DieTime", DieTime);
    visit("maxLiveCnt", maxLiveCnt);
    visit("remainTime", remainTime);
    visit("groupIsValid", groupIsValid);
    visit("lastSpawnInstID", lastSpawnInstID);
    visit("spawnActorObjIdList", spawnActorObjIdList);
    visit("m_LastDragonObjectId", m_LastDragonObjectId);
}

void SpawnWaveInfo::State(StateVisitor& visit) const {
    visit("deadCnt", deadCnt);
    visit("totalCnt", totalCnt);
    visit("goldWaveReward", goldWaveReward);
}
