/*
 * Defines the functions of the gate, watch tower and dead body classes, along with the run states
 * they keep. None of the bodies reads its arguments or changes its object, so no data passes
 * between them and no order of calls matters. Queries return the zero value of their type: false,
 * 0, null or a value-initialised vector. Results passed by reference keep what the caller put in
 * them.
 */
#include "battle/map/GateMgr.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/WatchTowerMgr.h"
#include "battle/map/spawn/BattleDeadBodyMgr.h"
#include "battle/map/spawn/BattleDeadEventMgr.h"
#include "battle/map/spawn/BattleNightDayMgr.h"
#include "battle/map/spawn/BattleRevivalMgr.h"
#include "battle/map/spawn/BattleSpawnEventMgr.h"

// GateMgr.h
void GateRunConfig::State(StateVisitor&) const {}
// The empty body leaves each member to its default initialiser.
GateMgr::GateMgr() {}
GateMgr::~GateMgr() {}
void GateMgr::OnInit(Battle*) {}
void GateMgr::OnUnInit() {}
void GateMgr::OnBattleCreateFinished() {}
void GateMgr::OnFixedUpdate(int) {}
// Null for every config, so the result needs a test before use.
BattleActor* GateMgr::FindSceneGateActor(const GateRunConfig&) const {
    return {};
}
void GateMgr::OnBattleActorGateDie(BattleActor*) {}
// The lookups by index, white config and team type all return null, which callers must treat as
// "no such gate".
GateRunConfig* GateMgr::GetConfigByIndex(int) const {
    return {};
}
GateRunConfig* GateMgr::GetWhiteConfigByIndex(int, int) const {
    return {};
}
GateRunConfig* GateMgr::GetConfigByTeamTypeValue(int) const {
    return {};
}
// The result is a reference to a pointer and is not assigned here. The caller should set it to
// null first, or it tests an indeterminate value afterwards.
void GateMgr::GetNearestBattleActorGate(BattleActor*, BattleActorGate*&) const {}
bool GateMgr::IsInGateArea(BattleActor*) const {
    return {};
}
BattleActorExport* GateMgr::GetSceneBattleActorGateParentExport(const GateRunConfig*) const {
    return {};
}
void GateMgr::State(StateVisitor&) const {}
void GateMgr::SpawnGates() {}

// GoldMineMgr.h
void SkillWatchTowerCD::Init(Battle*, int, int) {}
void SkillWatchTowerCD::Play(int) {}
void SkillWatchTowerCD::Update() {}
// Stays 0 even after Play, as neither Init nor Play stores anything.
int SkillWatchTowerCD::GetLeftCD() const {
    return {};
}
// Passes nothing to the visitor, so the object adds nothing to what the visitor collects.
void SkillWatchTowerCD::State(StateVisitor&) const {}
void WatchTowerRunConfig::State(StateVisitor&) const {}
void CaptureWatchTowerInfo::State(StateVisitor&) const {}
void CaptureSkillWatchTowerInfo::State(StateVisitor&) const {}
WatchTowerMgr::WatchTowerMgr() {}
WatchTowerMgr::~WatchTowerMgr() {}
void WatchTowerMgr::OnInit(Battle*) {}
void WatchTowerMgr::OnUnInit() {}
void WatchTowerMgr::OnBattleCreateFinished() {}
void WatchTowerMgr::OnFixedUpdate(int) {}
// False for every id, so a caller that branches on it takes the path for other towers.
bool WatchTowerMgr::IsSkillWatchTower(int) const {
    return {};
}
bool WatchTowerMgr::IsWatchTowerInCding(const BattleActor*) const {
    return {};
}
// Null for every unit, the same result as for a unit without a tower.
WatchTowerRunConfig* WatchTowerMgr::GetOneWatchTowerRunConfig(const BattleActor*) const {
    return {};
}
int WatchTowerMgr::GetCaptureRemainTime(int, LegionType) const {
    return {};
}
// False, with neither the id nor the position written: read both only after a true result.
bool WatchTowerMgr::GetNormalWatchTowerIDByTargetPosInVisionRadius(const LogicVector3&, int&,
                                                                   LogicVector3&) const {
    return {};
}
// Returns nothing and reports no failure, so the team type and the number keep their incoming
// values. Initialise them before the call.
void WatchTowerMgr::GetOrgData(const WatchTowerRunConfig&, BattleTeamType&, int&) const {}
bool WatchTowerMgr::isBeValidArea(const BattleTeamGroup*, const LogicVector3&, int) const {
    return {};
}
void WatchTowerMgr::State(StateVisitor&) const {}
void WatchTowerMgr::SpawnTowers() {}
void WatchTowerMgr::ShowSkillTower(const WatchTowerRunConfig&) const {}
// Returns 0 for every state and team, and records none of them.
int WatchTowerMgr::UpdateCaptureState(const BattleActor*, WatchTowerState, BattleTeamType) {
    return {};
}
void WatchTowerMgr::StartCapture(const WatchTowerRunConfig&) {}
void WatchTowerMgr::Capture(CaptureWatchTowerInfo&, int) {}
void WatchTowerMgr::Take(CaptureWatchTowerInfo&, LegionType, int) {}
void WatchTowerMgr::RunBack(CaptureWatchTowerInfo&, int) {}
void WatchTowerMgr::StartSkillCapture(const WatchTowerRunConfig&) {}
void WatchTowerMgr::CaptureSkill(CaptureSkillWatchTowerInfo&, int) {}
void WatchTowerMgr::TakeSkillTower(CaptureSkillWatchTowerInfo&) {}

// BattleDeadBodyMgr.h
void DeadBodyInfo::State(StateVisitor&) const {}
BattleDeadBodyMgr::BattleDeadBodyMgr() {}
BattleDeadBodyMgr::~BattleDeadBodyMgr() {}
void BattleDeadBodyMgr::OnInit(Battle*) {}
void BattleDeadBodyMgr::OnUnInit() {}
void BattleDeadBodyMgr::OnFixedUpdate(int) {}
void BattleDeadBodyMgr::OnBattleActorDead(BattleActor*) {}
void BattleDeadBodyMgr::AddCarryDeadBody(BattleActor*, int, int) {}
void BattleDeadBodyMgr::ModifyCarryDeadBody(BattleActor*) {}
void BattleDeadBodyMgr::AddUIDeadBody(const LogicVector3&, int) {}
void BattleDeadBodyMgr::OnRevivalActor(int, int) {}
void BattleDeadBodyMgr::OnOpDeadBody(int) {}
// The first argument selects the overload: a position picks this one, an int the next. Both answer
// false.
bool BattleDeadBodyMgr::IsExitActorDeadBodyInRange(const LogicVector3&, int, LegionType,
                                                   BattleTeamType, SkillDeadbodyTargetType) const {
    return {};
}
bool BattleDeadBodyMgr::IsExitActorDeadBodyInRange(int, const LogicVector3&, int, LegionType,
                                                   TeamLegionType) const {
    return {};
}
// The three overloads differ only in their last arguments: an int followed by an int variable
// picks this one, a single int variable the second, and a LogicVector3 variable the third. Each
// returns false and leaves its output as it was.
bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetType(const LogicVector3&, int, LegionType,
                                                            BattleTeamType, SkillDeadbodyTargetType,
                                                            int, int&) const {
    return {};
}
bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetType(const LogicVector3&, int, LegionType,
                                                            BattleTeamType, SkillDeadbodyTargetType,
                                                            int&) const {
    return {};
}
bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetType(const LogicVector3&, int, LegionType,
                                                            BattleTeamType, SkillDeadbodyTargetType,
                                                            LogicVector3&) const {
    return {};
}
// Has its own name because its parameters equal those of the second overload above. It also
// returns false without writing the output.
bool BattleDeadBodyMgr::GeActorDeadBodyByDeadBodyTargetTypeSortLevel(const LogicVector3&, int,
                                                                     LegionType, BattleTeamType,
                                                                     SkillDeadbodyTargetType,
                                                                     int&) const {
    return {};
}
// The return type has no value for "not found", so the vector alone does not tell a caller whether
// the id exists.
LogicVector3 BattleDeadBodyMgr::GetGetDeadBodyCenterByObjectID(int) const {
    return {};
}
// A count of 0 for every area and legion, so loops bounded by it do not run.
int BattleDeadBodyMgr::GetRegionActorDeadBodyCount(const LogicVector3&, int, LegionType) const {
    return {};
}
int BattleDeadBodyMgr::GetCarrayDeadBodyCntByActorObjectID(int) const {
    return {};
}
// False whatever the id, consistent with the carried count of 0 above.
bool BattleDeadBodyMgr::IsCarryDeadBodyCntFull(int) const {
    return {};
}
// Adds nothing to the visitor, like the other State functions here.
void BattleDeadBodyMgr::State(StateVisitor&) const {}
void BattleDeadBodyMgr::Remove(int) {}
int BattleDeadBodyMgr::NewID() const {
    return {};
}
// Null for every id, so the result cannot be dereferenced without a test.
DeadBodyInfo* BattleDeadBodyMgr::LoadOf(int) const {
    return {};
}
