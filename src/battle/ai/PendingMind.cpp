#include "battle/ai/ActorAICmdSystem.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAIParams.h"
#include "battle/ai/ActorAISense.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevComposites.h"
#include "battle/ai/tree/BevNode.h"
#include "battle/ai/tree/BevNodeParams.h"
#include "battle/ai/tree/BevNodePrecondition.h"

// ActorAICmdSystem.h
void ActorAICmdSystem::Clear() {}
void ActorAICmdSystem::PostMessage(Bev_Command) {}
void ActorAICmdSystem::PostMessage(Bev_Command, CmdCastSkillParam*) {}
void ActorAICmdSystem::PostMessage(Bev_Command, CmdCastNormalSkillParam*) {}
void ActorAICmdSystem::SendMessage(Bev_Command, CmdCastSkillParam*) {}
void ActorAICmdSystem::AddCurFrameCmd(Bev_Command) {}
void ActorAICmdSystem::AddDelayFrameCmd(Bev_Command) {}
void ActorAICmdSystem::State(StateVisitor&) const {}

// ActorAIParams.h
void TpParam::State(StateVisitor&) const {}
void EscapeParam::Clear() {}
void EscapeParam::RestHit() {}
void EscapeParam::State(StateVisitor&) const {}
void BackSpwanParam::State(StateVisitor&) const {}
void FollowTargetParam::State(StateVisitor&) const {}
void FollowSelfTeamGroupParam::State(StateVisitor&) const {}
void FollowOneTeamGroupParam::State(StateVisitor&) const {}
void BackFormationParam::State(StateVisitor&) const {}
void SkillSeekTargetParam::State(StateVisitor&) const {}
void SeekTargetPosParam::State(StateVisitor&) const {}
void MoveOutParam::State(StateVisitor&) const {}
void KeepAtkDistanceParam::Clear() {}
void KeepAtkDistanceParam::State(StateVisitor&) const {}
void MoveToBuildingParam::State(StateVisitor&) const {}
void AtkBackFormationParam::State(StateVisitor&) const {}
void AttackObstacleParam::State(StateVisitor&) const {}
void SpawnBackTeam::State(StateVisitor&) const {}
void RefugeToSpring::State(StateVisitor&) const {}
void AINodeInputParam::Clear() {}
void AINodeInputParam::State(StateVisitor&) const {}
void AINodeOutputParam::State(StateVisitor&) const {}

// BevNodeParams.h
AINodeInputParam* BevNodeInputParam::GetAINodeInputParam() const {
    return {};
}
AINodeOutputParam* BevNodeInputParam::GetAINodeOutputParam() const {
    return {};
}

// ActorAISystem.h
ActorAISystem::ActorAISystem() {}
ActorAISystem::~ActorAISystem() {}
void ActorAISystem::OnCreate(BattleActor*) {}
void ActorAISystem::OnDestroy() {}
void ActorAISystem::Init(int) {}
void ActorAISystem::Clear() {}
void ActorAISystem::Reset() {}
void ActorAISystem::CreateBevTree() {}
void ActorAISystem::DeleteBevTree() {}
void ActorAISystem::OnFixedUpdate(int) {}
void ActorAISystem::EnableAI(bool) {}
bool ActorAISystem::GetAutoFlag(Bev_AIAutoControlType) const {
    return {};
}
void ActorAISystem::SetAutoFlag(Bev_AIAutoControlType, bool) {}
void ActorAISystem::ChangeAIAutoStatus(MobaSkill*) {}
void ActorAISystem::SetForceLockActor(bool, BattleActor*) {}
void ActorAISystem::OnPreCastSkill(MobaSkill*, bool, SkillInputCastType, BattleActor*, int) {}
void ActorAISystem::OnSkillBerforeAttkRoll(int, int) {}
void ActorAISystem::OnSkillAtttackTimeEnd(int, int) {}
void ActorAISystem::OnSkillBeBreak(MobaSkill*, bool, int) {}
void ActorAISystem::OnSkillChatStart(MobaSkill*) {}
void ActorAISystem::OnSkillChatEnd(MobaSkill*, bool) {}
void ActorAISystem::OnBeAttacked(BattleActor*, const SkillDataCopy*, int) {}
void ActorAISystem::OnAttack(BattleActor*) {}
void ActorAISystem::OnAITargetChange(BattleActor*, BattleActor*) {}
void ActorAISystem::OnBattleStatusChange(bool) {}
void ActorAISystem::OnBackSpawnFinished() {}
void ActorAISystem::SetEnterBattle(bool) {}
ActorCaculatePathRequest* ActorAISystem::GetActorCaculatePathRequest() const {
    return {};
}
bool ActorAISystem::HasBevNodeRun() const {
    return {};
}
void ActorAISystem::SetBevOutputCastSkill(MobaSkill*, int) {}
MobaSkill* ActorAISystem::GetBevOutputCastSkill() const {
    return {};
}
MobaSkill* ActorAISystem::GetBevChatCastSkill() const {
    return {};
}
bool ActorAISystem::IsSkillBeforeRoll() const {
    return {};
}
bool ActorAISystem::IsSkillAfterRoll() const {
    return {};
}
void ActorAISystem::SetBevMoveForwardParam(const LogicVector3&) {}
void ActorAISystem::SetBevMoveForwardTrigger(bool) {}
bool ActorAISystem::IsBevMoveForwardTrigger() const {
    return {};
}
void ActorAISystem::SetBevAttackParam(BattleActor*) {}
void ActorAISystem::SetBevAttackTrigger(bool) {}
bool ActorAISystem::IsBevAttackTrigger() const {
    return {};
}
BattleActor* ActorAISystem::GetAttackTarget() const {
    return {};
}
void ActorAISystem::SetBevAFloorParam(const LogicVector3&, bool) {}
void ActorAISystem::SetBevAFloorTrigger(bool) {}
bool ActorAISystem::IsBevAFloorTrigger() const {
    return {};
}
bool ActorAISystem::IsPlayerOpBevAFloor() const {
    return {};
}
LogicVector3 ActorAISystem::GetBevAFloorTargetPos() const {
    return {};
}
void ActorAISystem::SetBevAFloorFreeTarget(BattleActor*) {}
BattleActor* ActorAISystem::GetBevAFloorFreeTarget() const {
    return {};
}
void ActorAISystem::SetBevAFloorLockTarget(BattleActor*) {}
BattleActor* ActorAISystem::GetBevAFloorLockTarget() const {
    return {};
}
void ActorAISystem::SetBevAFloorSearchTargetTime(int) {}
int ActorAISystem::GetBevAFloorSearchTargetTime() const {
    return {};
}
void ActorAISystem::SetBevAFloorLastChaseEndTime() {}
int ActorAISystem::GetBevAFloorLastChaseEndTime() const {
    return {};
}
void ActorAISystem::SetBevAFloorChaseStartPos(const LogicVector3&) {}
LogicVector3 ActorAISystem::GetBevAFloorChaseStartPos() const {
    return {};
}
void ActorAISystem::SetBevAFloorStartChase(bool) {}
bool ActorAISystem::GetBevAFloorIsStartChase() const {
    return {};
}
void ActorAISystem::SetBevCmdCastSkillParam(CmdCastSkillParam*) {}
CmdCastSkillParam* ActorAISystem::GetBevCmdCastSkillParam() const {
    return {};
}
void ActorAISystem::SetInputParamCmdSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                          BattleActor*) {}
void ActorAISystem::SetInputParamCmdSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                          BattleActor*, const LogicVector3&) {}
void ActorAISystem::SetBevCmdCastNormalSkillParam(CmdCastNormalSkillParam*) {}
void ActorAISystem::SetInputParamCmdNormalSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                                BattleActor*) {}
void ActorAISystem::SetBevCmdRetreatTrigger(const LogicVector3&) {}
void ActorAISystem::SetBevCmdRetreatFinished() {}
void ActorAISystem::SetCmdPickItemTrigger(bool) {}
bool ActorAISystem::GetCmdPickItemTrigger() const {
    return {};
}
void ActorAISystem::SetCmdPickItemDropsInfo(const BattleItemDropsInfo&) {}
BattleItemDropsInfo ActorAISystem::GetCmdPickItemDropsInfo() const {
    return {};
}
void ActorAISystem::State(StateVisitor&) const {}
void ActorAISystem::UpdateInBattle() {}
void ActorAISystem::UpdateForceLockActor() {}

// ActorAIConfig.h
void ActorAIConfig::OnInit(BattleTeam*, int) {}
void ActorAIConfig::OnUnInit() {}
void ActorAIConfig::SetTeamGroupRegionMax(int) {}
void ActorAIConfig::SetRefudeMinHpValue(int, int) {}
int ActorAIConfig::GetRefudeMinHpValue(int) const {
    return {};
}
void ActorAIConfig::State(StateVisitor&) const {}

// ActorAISense.h
void ActorAIMonsterSense::OnBroadCast(Actor_BroadCastType, BattleActor*) {}
void ActorAIMonsterSense::OnReceiver(Actor_BroadCastType, BattleActor*, BattleActor*) {}
void ActorDogfaceAISense::OnBroadCast(Actor_BroadCastType, BattleActor*) {}
void ActorDogfaceAISense::OnReceiver(Actor_BroadCastType, BattleActor*, BattleActor*) {}

// BevNodePrecondition.h
bool BevNodePrecondition::CheckBevBuffControl(BattleActor*, Bev_AIAutoControlType) {
    return {};
}
