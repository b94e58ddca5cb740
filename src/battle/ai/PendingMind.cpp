/*
 * Defines methods of a unit's skill filter, AI system and vision, with empty bodies or empty
 * results. Queries return null, false or zero whatever their arguments are, and commands change
 * neither the object nor what is passed by reference. No state passes from one call to another, so
 * their order has no effect here. Callers such as the actions and AIContext must therefore cope
 * with null pointers and negative answers.
 */
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/ai/ActorAICmdSystem.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAIParams.h"
#include "battle/ai/ActorAISense.h"
#include "battle/ai/ActorAISkillDecision.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/ai/tree/BevComposites.h"
#include "battle/ai/tree/BevNode.h"
#include "battle/ai/tree/BevNodeParams.h"
#include "battle/ai/tree/BevNodePrecondition.h"

// ActorAICmdSystem.h
void ActorAISkillFilter::Clear() {}
void ActorAISkillFilter::OnFixedUpdate(int) {}
// Null stands for no target, so callers must test the result before they dereference it.
BattleActor* ActorAISkillFilter::DoFilterSkillTarget(MobaSkill*, bool, BattleActor*) {
    return {};
}
bool ActorAISkillFilter::IsLastTargetValid(MobaSkill*) {
    return {};
}
// The candidate list is passed by reference through these steps. It keeps its entries and their
// order, so a caller sees the same candidates after the step as before it.
void ActorAISkillFilter::DoSkillDistanceCull(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::DoSkillSeekTargetMaxDistanceCull(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::DoSkillTargetMinDistanceCull(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::DoSkillTargetFilter(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::AddSkillMutexFilter(int, int) {}
// False even for a number just passed to AddSkillMutexFilter(), since that call records nothing.
bool ActorAISkillFilter::HasSkillMutexFilter(int) const {
    return {};
}
void ActorAISkillFilter::UpdateSkillMutexFilter() {}
// Passes no field to the visitor, in contrast to Action::ActionState(), which hands over its
// fields by name.
void ActorAISkillFilter::State(StateVisitor&) const {}
void ActorAISkillFilter::ActorSkillMutexFilter::State(StateVisitor&) const {}
void ActorAISkillFilter::_DoSkillTargetFilterType(MobaSkill*, const ResSkillTargetFilterExport*,
                                                  TList<BattleActor*>&) const {}
// Members are still set up by their own initialisers and constructors before this empty body runs.
ActorAISystem::ActorAISystem() {}
// Members are destroyed after this body, in reverse order of declaration; raw pointers among them
// are not deleted by that.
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
// False for each control type, even after SetAutoFlag() with true. MarchOn::Run() reads
// BEV_AUTO_SEEKPATH here and finishes the march when it is false.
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
// BackSpawn::Exit() calls this first and then resets the trigger, the distance and the last target
// with calls of its own, so that cleanup does not depend on this body.
void ActorAISystem::OnBackSpawnFinished() {}
// AIContext::EnterBattleNear() calls this once a target is in reach, and FollowTarget passes false
// when it starts.
void ActorAISystem::SetEnterBattle(bool) {}
ActorCaculatePathRequest* ActorAISystem::GetActorCaculatePathRequest() const {
    return {};
}
bool ActorAISystem::HasBevNodeRun() const {
    return {};
}
void ActorAISystem::SetBevOutputCastSkill(MobaSkill*, int) {}
// Null even after SetBevOutputCastSkill(), which stores nothing.
MobaSkill* ActorAISystem::GetBevOutputCastSkill() const {
    return {};
}
MobaSkill* ActorAISystem::GetBevChatCastSkill() const {
    return {};
}
void ActorAISystem::SetBevAFloorLastChaseEndTime() {}
// AIContext::PrepareSkill() returns true after this call without asking for an outcome. Its result
// therefore says that a skill was chosen, not that the command was recorded.
void ActorAISystem::SetInputParamCmdSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                          BattleActor*) {}
void ActorAISystem::SetInputParamCmdSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                          BattleActor*, const LogicVector3&) {}
// Receives a default position from AIContext::PrepareNormalSkill(), which aims by actor instead.
void ActorAISystem::SetInputParamCmdNormalSkill(MobaSkill*, SkillCastInputMode, const LogicVector3&,
                                                BattleActor*) {}
void ActorAISystem::State(StateVisitor&) const {}
void ActorAISystem::RunTree() {}
void ActorAISystem::CheckKeepAtkDistance() {}
// Null for any group number, so the result needs a check before use.
MobaSkill* ActorAISystem::SkillOfGroup(int) const {
    return {};
}
void ActorAISystem::UpdateInBattle() {}
void ActorAISystem::UpdateForceLockActor() {}

// ActorAIVision.h
void ActorAIVisionCulled::OnFixedUpdate(int) {}
void ActorAIVisionCulled::AddCurCulledActor(BattleActor*) {}
// False even for an actor just passed to AddCurCulledActor().
bool ActorAIVisionCulled::IsActorCulled(const BattleActor*) const {
    return {};
}
void ActorAIVisionCulled::State(StateVisitor&) const {}
void ActorAIVisionCulled::CulledTarget::State(StateVisitor&) const {}
void ActorAIVision::OnCreate(BattleActor*) {}
void ActorAIVision::Init() {}
void ActorAIVision::Clear() {}
void ActorAIVision::OnFixedUpate(int) {}
void ActorAIVision::LockTarget(BattleActor*, AILockTargetType) {}
void ActorAIVision::LockTargetByTime(BattleActor*, int, AILockTargetType) {}
void ActorAIVision::UnLockTarget() {}
void ActorAIVision::OnCheckTargetChange() {}
void ActorAIVision::AddCurCulledActor() {}
// BackMotherShip::IsEnemyNear() asks this before it measures distances, and a false answer makes
// it report no enemy.
bool ActorAIVision::IsTargetValid(BattleActor*) const {
    return {};
}
bool ActorAIVision::LastTargetValid(BattleActor*) const {
    return {};
}
bool ActorAIVision::IsTargetIsPriority(BattleActor*) const {
    return {};
}
// The visual and range tests from here on dereference none of their arguments, so a null target
// gives false as well.
bool ActorAIVision::IsTargetInVisual(BattleActor*) const {
    return {};
}
bool ActorAIVision::IsTargetInVisualMax(BattleActor*) const {
    return {};
}
bool ActorAIVision::IsTargetPosInVisual(const LogicVector3&) const {
    return {};
}
bool ActorAIVision::IsTargetInWarning(BattleActor*, MobaSkill*) const {
    return {};
}
bool ActorAIVision::IsTargetInNormalAttackRange(BattleActor*) const {
    return {};
}
bool ActorAIVision::IsTargetInAttackArea(BattleActor*, MobaSkill*) const {
    return {};
}
// Overload that takes a number in place of the skill pointer; a literal 0 as second argument
// selects this one.
bool ActorAIVision::IsTargetInAttackArea(BattleActor*, int, bool) const {
    return {};
}
// Appends nothing and clears nothing: a list that already has entries comes back with them.
void ActorAIVision::GetEnemyActorsByAreaType(FindActorAreaType, TList<BattleActor*>&,
                                             BattleActorType, TeamLegionType, MobaSkill*) const {}
void ActorAIVision::GetEnemyActorList(TList<BattleActor*>&, BattleActorType, TeamLegionType) const {
}
bool ActorAIVision::IsLockTargetConditional(BattleActor*, BattleActor*, BattleActorType,
                                            TeamLegionType) const {
    return {};
}
BattleActor* ActorAIVision::GetHPNotFullFriend() {
    return {};
}
bool ActorAIVision::IsExistUnitReleseSpecificSkill(SkillCostType) {
    return {};
}
// The pointer is not written, so the caller must initialise it and may use it only after a true
// result.
bool ActorAIVision::GetAroundGate(BattleActor*&) const {
    return {};
}
void ActorAIVision::FilterStealthTarget(TList<BattleActor*>&) const {}
// Leaves the flag as the caller set it, so it needs a value before the call.
void ActorAIVision::ResetAiTargetData(bool&) {}
// Zero for any actor, null included, so two targets compared by level come out equal.
int ActorAIVision::GetAiTargetLevel(BattleActor*) {
    return {};
}
void ActorAIVision::State(StateVisitor&) const {}
void ActorAIVision::CheckCurrentTarget(int) {}
bool ActorAIVision::HoldsLock(int) const {
    return {};
}
bool ActorAIVision::CanLock(const BattleActor*) const {
    return {};
}
void ActorAIVision::UpdateAroundActor() {}
// Does not forward to ActorAIVision::OnCreate(); code added there would not run for heroes through
// this method.
void ActorAIHeroVision::OnCreate(BattleActor*) {}
BattleActor* ActorAIHeroVision::GetSuitableTarget() {
    return {};
}
BattleActor* ActorAIDogfaceVision::GetSuitableTarget() {
    return {};
}
