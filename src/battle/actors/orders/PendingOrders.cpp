#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/BattleTeamCmdSystem.h"
#include "battle/actors/orders/CmdAFloorRuntime.h"
#include "battle/actors/orders/CmdAttackRuntime.h"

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
