#include "battle/map/spawn/BattleSpawnMgr.h"
#include "battle/map/spawn/SpawnGroupInfo.h"

// SpawnGroupInfo.h
void SpawnGroupInfo::AddBattleActor(BattleActor*) {}
void SpawnGroupInfo::GetSpawnActorObjIds(TList<int>&) const {}
bool SpawnGroupInfo::GetOneOfGroupBattleActor(BattleActor*&) const {
    return {};
}
void SpawnGroupInfo::SuicideAllGroupBattleActor() {}
void SpawnGroupInfo::ActiveAllBatch() {}
int SpawnGroupInfo::GetFreshDragonRandomNum(Battle*, int) const {
    return {};
}
void SpawnGroupInfo::ActiveDragonBatchByGroupId(Battle*, int, int) {}
bool SpawnGroupInfo::GetDragonResIDByGroupIdAndRandomNum(Battle*, int, int, int&,
                                                         LogicVector3&) const {
    return {};
}
void SpawnGroupInfo::State(StateVisitor&) const {}
void SpawnWaveInfo::State(StateVisitor&) const {}

// BattleSpawnMgr.h
BattleSpawnMgr::BattleSpawnMgr() {}
BattleSpawnMgr::~BattleSpawnMgr() {}
void BattleSpawnMgr::OnInit(Battle*) {}
void BattleSpawnMgr::OnReadyLoadBatle() {}
void BattleSpawnMgr::OnBattleCreateFinished() {}
void BattleSpawnMgr::OnFixedUpdate(int) {}
void BattleSpawnMgr::RestartBattle() {}
void BattleSpawnMgr::OnUnInit() {}
void BattleSpawnMgr::OnBattleActorDead(BattleActor*, BattleActor*) {}
void BattleSpawnMgr::ChangeAddition(int, int) {}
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
