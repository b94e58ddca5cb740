/*
 * Gives the BattleSpawnMgr methods bodies without effects: the void ones return at once, and the
 * others return `{}`, which is 0 for int, false for bool and null for a pointer. No body here
 * reads a member, writes one or looks at its arguments, so the order of calls makes no difference
 * to these bodies and a null argument is never dereferenced. The parameters have no names because
 * nothing uses them.
 */
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"

// SpawnGroupInfo.h
BattleSpawnMgr::BattleSpawnMgr() {}
// The members are still destroyed after the empty body, in reverse order of declaration.
BattleSpawnMgr::~BattleSpawnMgr() {}
void BattleSpawnMgr::OnInit(Battle*) {}
void BattleSpawnMgr::OnReadyLoadBatle() {}
void BattleSpawnMgr::OnBattleCreateFinished() {}
void BattleSpawnMgr::OnFixedUpdate(int) {}
void BattleSpawnMgr::RestartBattle() {}
void BattleSpawnMgr::OnUnInit() {}
void BattleSpawnMgr::OnBattleActorDead(BattleActor*, BattleActor*) {}
void BattleSpawnMgr::ChangeAddition(int, int) {}
// `{}` value-initialises the int, so the result is 0; a caller that divides by it must handle zero
// first.
int BattleSpawnMgr::GetMaxExp() const {
    return {};
}
int BattleSpawnMgr::GetMaxLevel() const {
    return {};
}
int BattleSpawnMgr::GetNextWaveRewardGold() const {
    return {};
}
int BattleSpawnMgr::GetCurWaveTotalCnt() const {
    return {};
}
int BattleSpawnMgr::GetCurWaveDeadCnt() const {
    return {};
}
int BattleSpawnMgr::GetTotleWaveDeadCnt() const {
    return {};
}
// Null for every team and index, so the result has to be tested before it is dereferenced.
SpawnGroupInfo* BattleSpawnMgr::GetGroupInfo(BattleTeamType, int) const {
    return {};
}
void BattleSpawnMgr::OnEventTrigSpawn(BattleTeamType, int) {}
void BattleSpawnMgr::OnEventTrigGroupDead(BattleTeamType, int) {}
void BattleSpawnMgr::RefreshSpawnGroup(SpawnGroupInfo*) {}
void BattleSpawnMgr::SuicideOneGroupActorByGroupByIndex(BattleTeamType, int) {}
void BattleSpawnMgr::FillSpawnGroupDesc() {}
void BattleSpawnMgr::OnUpdateSpawn() {}
void BattleSpawnMgr::FillDestructibleObjectDesc() {}
void BattleSpawnMgr::OnRefreshDestructibleObject() {}
void BattleSpawnMgr::State(StateVisitor&) const {}
void BattleSpawnMgr::FillMonsterDesc() {}
void BattleSpawnMgr::FillWaves() {}
void BattleSpawnMgr::OnRefreshMonster() {}
void BattleSpawnMgr::SpawnOneBattleActor(SpawnGroupInfo&, int, bool, int) {}
int BattleSpawnMgr::TakeColumn(bool) {
    return {};
}
void BattleSpawnMgr::PlayTalkAudio(HeroTalkAudioType) const {}
// The reference requires an existing actor, but the null result doesn't depend on which one is
// passed.
SpawnGroupInfo* BattleSpawnMgr::RefreshGroupOf(const BattleActor&) const {
    return {};
}
bool BattleSpawnMgr::IsLastWaveCleared() const {
    return {};
}
void BattleSpawnMgr::AddExp() {}
void BattleSpawnMgr::OnGroupMemberDead(SpawnGroupInfo&, const BattleActor&, BattleActor*) {}
void BattleSpawnMgr::EnlargeWave(int, int) {}
void BattleSpawnMgr::AddNeutralGroup(int, const GroupConfig&) {}
void BattleSpawnMgr::AddTeamGroup(const MobaPvpConfig&, const BattleTeam&, int,
                                  const GroupConfig&) {}
void BattleSpawnMgr::AddSpawnGroupData(BattleTeamType, int, const GroupConfig*) {}
void BattleSpawnMgr::OnGroupRefreshSpawnNotify(SpawnGroupInfo*) {}
// Returns false and leaves the counters and times of the group as they were, although the
// reference would allow changes.
bool BattleSpawnMgr::UpdateGroup(SpawnGroupInfo&) {
    return {};
}
void BattleSpawnMgr::UpdateBatches(SpawnGroupInfo&) {}
void BattleSpawnMgr::ReplaceOtherGroup(const SpawnGroupInfo&) {}
bool BattleSpawnMgr::OnHandleSpawnAction(int, SpawnGroupInfo&, int) {
    return {};
}
bool BattleSpawnMgr::IsBuildingNear(const SpawnGroupInfo&) const {
    return {};
}
bool BattleSpawnMgr::CheckGroupSpawnCondtion(const SpawnGroupInfo&, int) const {
    return {};
}
bool BattleSpawnMgr::IsFighting(const SpawnGroupInfo&) const {
    return {};
}
// Yields 0 for every group, which as a battle time in ms is the start of the battle.
int BattleSpawnMgr::GetGroupSpawnStartTime(const SpawnGroupInfo&) const {
    return {};
}
void BattleSpawnMgr::OnHandleChangeConditionSpawnGroupValid(const SpawnGroupInfo&) {}
bool BattleSpawnMgr::CheckSpawnGoldMineState(const SpawnGroupInfo&) const {
    return {};
}
