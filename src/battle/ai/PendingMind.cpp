#include "battle/actors/moves/ActorMoveAgent.h"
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
void ActorAISystem::WakeUp() {}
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
void ActorAISystem::SetBevAFloorLastChaseEndTime() {}
void ActorAISystem::SetInputParamCmdSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                          BattleActor*) {}
void ActorAISystem::SetInputParamCmdSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                          BattleActor*, const LogicVector3&) {}
void ActorAISystem::SetInputParamCmdNormalSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                                BattleActor*) {}
void ActorAISystem::State(StateVisitor&) const {}
void ActorAISystem::RunTree() {}
void ActorAISystem::CheckKeepAtkDistance() {}
MobaSkill* ActorAISystem::SkillOfGroup(int) const {
    return {};
}
void ActorAISystem::UpdateInBattle() {}
void ActorAISystem::UpdateForceLockActor() {}

// ActorAIConfig.h
void ActorAIMonsterSense::OnBroadCast(Actor_BroadCastType, BattleActor*) {}
void ActorAIMonsterSense::OnReceiver(Actor_BroadCastType, BattleActor*, BattleActor*) {}
void ActorDogfaceAISense::OnBroadCast(Actor_BroadCastType, BattleActor*) {}
void ActorDogfaceAISense::OnReceiver(Actor_BroadCastType, BattleActor*, BattleActor*) {}
