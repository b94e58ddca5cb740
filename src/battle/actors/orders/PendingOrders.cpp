#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdAFloorRuntime.h"
#include "battle/actors/orders/CmdAttackRuntime.h"
#include "battle/actors/orders/CmdFormation.h"
#include "battle/actors/orders/CmdMoveRuntime.h"
#include "battle/actors/orders/CmdParams.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/orders/CmdRuntimeDriverGroup.h"

// CmdParams.h
void CmdCastSkillParam::Clear() {}
void CmdCastSkillParam::State(StateVisitor&) const {}
void CmdCastNormalSkillParam::Clear() {}
void CmdCastNormalSkillParam::State(StateVisitor&) const {}
void CmdMoveForwardParam::State(StateVisitor&) const {}
void CmdRetreatParam::State(StateVisitor&) const {}
void CmdPickItem::State(StateVisitor&) const {}
void CmdAttackParam::State(StateVisitor&) const {}
void CmdAFloorParam::Clear() {}
void CmdAFloorParam::State(StateVisitor&) const {}

// CmdRuntime.h
void CmdRuntime::OnDestory() {}
void CmdRuntime::Init(BattleTeam*, int, bool, bool) {}
void CmdRuntime::DoCmd(const TList<BattleActor*>&, const LogicVector3&, bool) {}
void CmdRuntime::DoCmd(const TList<BattleActor*>&, BattleActor*) {}
void CmdRuntime::Clear() {}
void CmdRuntime::OnFixedUpdate(int) {}
void CmdRuntime::State(StateVisitor&) const {}
bool CmdRuntime::IsWithUs(const BattleActor*) const {
    return {};
}
void CmdRuntime::RequestPath(BattleActor*, const LogicVector3&, const LogicVector3&) {}
bool CmdRuntime::HasReachedAll() const {
    return {};
}
void CmdRuntime::TellStart() const {}
void CmdRuntime::Take(const TList<BattleActor*>&) {}

// CmdFormation.h
void CmdFormation::Clear() {}
LogicVector3 CmdFormation::GetActorFormationPos(BattleActor*, const TList<BattleActor*>&,
                                                const LogicVector3&) {
    return {};
}
void CmdFormation::State(StateVisitor&) const {}
void CmdFormation::Layer::State(StateVisitor&) const {}
void CmdFormation::Sort(const TList<BattleActor*>&, bool) {}
void CmdFormation::CalcFormationPos(BattleFormationSystem&, LogicVector3, bool) {}
void CmdFormation::PutOnReachableGround(const BattleMap&) {}
void CmdFormation::MapPos2Actor(const TList<LogicVector3>&, TList<BattleActor*>&) {}

// CmdMoveRuntime.h
void CmdMoveRuntime::OnCreate() {}
void CmdMoveRuntime::DoCmd(const TList<BattleActor*>&, const LogicVector3&, bool) {}
void CmdMoveRuntime::Clear() {}
void CmdMoveRuntime::FreeObjectPool() {}
void CmdMoveRuntime::OnFixedUpdate(int) {}
void CmdMoveRuntime::State(StateVisitor&) const {}
void CmdMoveRuntime::SendCmdMove(BattleActor*) {}

// CmdAttackRuntime.h
void CmdAttackRuntime::OnCreate() {}
void CmdAttackRuntime::DoCmd(const TList<BattleActor*>&, BattleActor*) {}
void CmdAttackRuntime::Clear() {}
void CmdAttackRuntime::FreeObjectPool() {}
void CmdAttackRuntime::OnFixedUpdate(int) {}
BattleActor* CmdAttackRuntime::GetAtkTarget() const {
    return {};
}
void CmdAttackRuntime::State(StateVisitor&) const {}
bool CmdAttackRuntime::IsTargetLost() const {
    return {};
}
void CmdAttackRuntime::FollowTarget() {}
void CmdAttackRuntime::CalcFormationPos_Air() {}
void CmdAttackRuntime::GoOnWithoutTarget() {}

// CmdAFloorRuntime.h
void CmdAFloorRuntime::OnCreate() {}
void CmdAFloorRuntime::DoCmd(const TList<BattleActor*>&, const LogicVector3&, bool) {}
void CmdAFloorRuntime::Clear() {}
void CmdAFloorRuntime::FreeObjectPool() {}
void CmdAFloorRuntime::OnFixedUpdate(int) {}
bool CmdAFloorRuntime::IsInLongWaponAfloorWaitToMove(int) {
    return {};
}
void CmdAFloorRuntime::State(StateVisitor&) const {}
void CmdAFloorRuntime::FormGroups() {}
void CmdAFloorRuntime::StartGroup(CmdRuntimeDriverGroup&) {}
void CmdAFloorRuntime::SendLongWeaponActors(CmdRuntimeDriverGroup&) {}
void CmdAFloorRuntime::SendThoseInReach(CmdRuntimeDriverGroup&) {}
bool CmdAFloorRuntime::IsAnyGroupWaiting() {
    return {};
}
void CmdAFloorRuntime::SendCmdAFloor(BattleActor*) {}

// CmdRuntimeDriverGroup.h
void CmdRuntimeDriverGroup::Clear(int) {}
void CmdRuntimeDriverGroup::CalCommonPath(TList<LogicVector3>&, const LogicVector3&) {}
bool CmdRuntimeDriverGroup::IsAllShortWeaponActorFinish() const {
    return {};
}
bool CmdRuntimeDriverGroup::IsLongWeaponCanMove() {
    return {};
}
void CmdRuntimeDriverGroup::DropLostActors() {}
void CmdRuntimeDriverGroup::State(StateVisitor&) const {}
BattleActor* CmdRuntimeDriverGroup::FrontActor() const {
    return {};
}
bool CmdRuntimeDriverGroup::IsShortWeaponActorsDiverging() const {
    return {};
}

// BattleFormationSystem.h
void BattleFormationSystem::OnInit(Battle*) {}
void BattleFormationSystem::CalcFormationPos(int, int, bool, BattleFormationRunInfo&) {}
void BattleFormationSystem::CalcFormationPos_Air(const LogicVector3&, BattleActor*,
                                                 const TList<BattleActor*>&,
                                                 const TList<BattleActor*>&, TList<LogicVector3>&,
                                                 TList<LogicVector3>&) {}
bool BattleFormationSystem::CalcFormationPos_Air_Filter(int, int, int64_t, int64_t) const {
    return {};
}
int BattleFormationSystem::GetFormationRowLength(int, int) const {
    return {};
}

// BattleTeamCmdSystem.h
void BattleTeamCmdSystem::OnUnInit() {}
void BattleTeamCmdSystem::ClearCmdRuntime() {}
void BattleTeamCmdSystem::OnFixedUpdate(int) {}
void BattleTeamCmdSystem::OnCmdMove(bool, const LogicVector3&, bool, bool, int8_t,
                                    const TList<int>*, bool, bool) {}
void BattleTeamCmdSystem::OnCmdAttack(bool, int, bool, bool, int8_t, const TList<int>*, bool) {}
void BattleTeamCmdSystem::OnCmdAFloor(bool, const LogicVector3&, bool, bool, int8_t,
                                      const TList<int>*, bool) {}
void BattleTeamCmdSystem::OnCmdMove(const LogicVector3&, const TList<BattleActor*>&, int8_t, bool) {
}
void BattleTeamCmdSystem::OnCmdAttack(int, const TList<BattleActor*>&, int8_t, bool) {}
void BattleTeamCmdSystem::OnCmdAFloor(const LogicVector3&, const TList<BattleActor*>&, int8_t,
                                      bool) {}
void BattleTeamCmdSystem::OnCmdDoLastExeCmd(const TList<BattleActor*>&, int8_t, bool) {}
void BattleTeamCmdSystem::OnCmdForceAttackTarget(const BattleEventArgs_AFloor&) {}
void BattleTeamCmdSystem::OnCmdCancleForceAttackTarget(const TList<int>*) {}
void BattleTeamCmdSystem::OnCmdAttackCallBack(const BattleEventArgs_Attack&) {}
int BattleTeamCmdSystem::GetGenerateCmdUID() {
    return {};
}
CmdRuntime* BattleTeamCmdSystem::GetCmdRunTimeByActorId(int) const {
    return {};
}
CmdRuntime* BattleTeamCmdSystem::GetCmdRuntimeByCmdID(int) const {
    return {};
}
bool BattleTeamCmdSystem::HasInCmdRunTimeByActorId(const CmdRuntime*, int) const {
    return {};
}
bool BattleTeamCmdSystem::IsInLongWaponAfloorWaitToMove(int) const {
    return {};
}
ActorCaculatePathState BattleTeamCmdSystem::GetActorCaculatePath(BattleActor*,
                                                                 TList<LogicVector3>&) const {
    return {};
}
void BattleTeamCmdSystem::SetActorListEnterTransferDoorState(BattleActor*, const LogicVector3&,
                                                             LogicVector3&) {}
void BattleTeamCmdSystem::State(StateVisitor&) const {}
bool BattleTeamCmdSystem::SetCtrlFlags(const Order&) {
    return {};
}
bool BattleTeamCmdSystem::SteerFor(const Order&) {
    return {};
}
bool BattleTeamCmdSystem::Steer(const TList<BattleActor*>&) {
    return {};
}
void BattleTeamCmdSystem::Record(CmdRuntime*, const Order&) {}
void BattleTeamCmdSystem::RecordOnGroup(CmdRuntime*, int8_t, bool) {}
void BattleTeamCmdSystem::Release(int) {}
BattleActor* BattleTeamCmdSystem::FindLiving(int) const {
    return {};
}
void BattleTeamCmdSystem::SetForceLockActor(const TList<int>&, bool, BattleActor*) {}

// BattleActorEventMgr.h
void BattleActorEventMgr::Clear() {}
void BattleActorEventMgr::OnActorRevival() {}
void BattleActorEventMgr::OnFixedUpdate(int) {}
void BattleActorEventMgr::AddAsynEventCmd(const BattleActorEventInput&) {}
void BattleActorEventMgr::AddSyncEventCmd(BattleActorEventInput) {}
void BattleActorEventMgr::RemoveEventCmd(BattleActorEventCmd) {}
void BattleActorEventMgr::State(StateVisitor&) const {}
void BattleActorEventMgr::Run(const BattleActorEventArgs_MoveForward&) {}
void BattleActorEventMgr::Run(const BattleActorEventArgs_Attack&) {}
void BattleActorEventMgr::Run(const BattleActorEventArgs_AFloor&) {}
void BattleActorEventMgr::Run(const BattleActorEventArgs_CastSkill&) {}
void BattleActorEventMgr::Run(const BattleActorEventArgs_SkillEvent&) {}
void BattleActorEventMgr::Run(const BattleActorEventArgs_SkillModtify&) {}
MobaSkill* BattleActorEventMgr::FindSkill(int, const char*) const {
    return {};
}
void BattleActorEventMgr::DropFormerOrders() {}
void BattleActorEventMgr::BreakCast() {}
void BattleActorEventMgr::CheckFlashBeforeMove(const LogicVector3&) {}
void BattleActorEventMgr::DoCmdCastSkill(MobaSkill*, BattleActorEventArgs_CastSkill) {}
void BattleActorEventMgr::DoCmdCastNormalSkill(MobaSkill*, const BattleActorEventArgs_CastSkill&) {}
ErrCodeDefine BattleActorEventMgr::CheckCastSkillCond(MobaSkill*,
                                                      const BattleActorEventArgs_CastSkill&) {
    return {};
}
bool BattleActorEventMgr::IsNextCastRefused(MobaSkill*) const {
    return {};
}
void BattleActorEventAuxSystem::OnTriggerCreatedSummorEvent(ResActorTrigEvent, BattleActor*, int) {}
