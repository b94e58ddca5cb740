/*
 * Answers the range, vision and skill queries with fixed values: false, zero, null or a
 * value-initialised status. The function bodies read no arguments and change no state, so the
 * order of calls makes no difference. Lists and other output parameters stay as the caller passed
 * them. A caller therefore has to initialise its outputs and test a returned pointer before using
 * it.
 */
#include "battle/ai/ActorAISkillDecision.h"
#include "battle/ai/ActorAIUtils.h"
#include "battle/ai/ActorAIVision.h"

// ActorAIUtils.h
bool ActorAIUtils::IsActorInTargetPhysRange(const BattleActor*, const BattleActor*) {
    return {};
}
// A range of 0, whichever units are passed.
int ActorAIUtils::GetActorNormalAttackRange(BattleActor*, BattleActor*) {
    return {};
}
bool ActorAIUtils::IsTargetInNormalAttackRange(BattleActor*, BattleActor*) {
    return {};
}
bool ActorAIUtils::IsNormalSkillEmpty(BattleActor*, BattleActor*) {
    return {};
}
bool ActorAIUtils::IsTargetInAttackRange(BattleActor*, BattleActor*) {
    return {};
}
// Returns false without writing `outPos`, so the caller must test the result before it reads the
// point.
bool ActorAIUtils::GetFightEscapePos(BattleActor*, const LogicVector3&, int, LogicVector3&) {
    return {};
}
// Returns 0 for an empty path too, so check that the path has a point before using the index.
int ActorAIUtils::FindNearestPointIndex(const TList<LogicVector3>&, const LogicVector3&) {
    return {};
}
// Leaves `pathNodes` with the same points in the same order.
void ActorAIUtils::CalPathProjectionPosition(const LogicVector3&, TList<LogicVector3>&, int) {}
BattleActor* ActorAIUtils::GetNearstOppBase(const BattleActor*) {
    return {};
}

// ActorAIVision.h
void ActorAIVisionCulled::OnFixedUpdate(int) {}
void ActorAIVisionCulled::AddCurCulledActor(BattleActor*) {}
// False for each target, including one just passed to AddCurCulledActor.
bool ActorAIVisionCulled::IsActorCulled(const BattleActor*) const {
    return {};
}
void ActorAIVisionCulled::State(StateVisitor&) const {}
void ActorAIVisionCulled::CulledTarget::State(StateVisitor&) const {}
void ActorAIVision::OnCreate(BattleActor*) {}
void ActorAIVision::OnDestroy() {}
void ActorAIVision::Init() {}
void ActorAIVision::Clear() {}
void ActorAIVision::OnFixedUpate(int) {}
void ActorAIVision::LockTarget(BattleActor*, AILockTargetType) {}
void ActorAIVision::LockTargetByTime(BattleActor*, int, AILockTargetType) {}
void ActorAIVision::UnLockTarget() {}
void ActorAIVision::OnCheckTargetChange() {}
void ActorAIVision::AddCurCulledActor() {}
// Null gets the same answer as a unit: false.
bool ActorAIVision::IsTargetValid(BattleActor*) const {
    return {};
}
bool ActorAIVision::LastTargetValid(BattleActor*) const {
    return {};
}
bool ActorAIVision::IsTargetIsPriority(BattleActor*) const {
    return {};
}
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
bool ActorAIVision::IsTargetInAttackArea(BattleActor*, int, bool) const {
    return {};
}
// Appends nothing, so what the list held before the call is all it holds afterwards.
void ActorAIVision::GetEnemyActorsByAreaType(FindActorAreaType, TList<BattleActor*>&,
                                             BattleActorType, TeamLegionType, MobaSkill*) const {}
void ActorAIVision::GetEnemyActorList(TList<BattleActor*>&, BattleActorType, TeamLegionType) const {
}
bool ActorAIVision::IsLockTargetConditional(BattleActor*, BattleActor*, BattleActorType,
                                            TeamLegionType) const {
    return {};
}
// Null means that no friend was found, as for a search without a match.
BattleActor* ActorAIVision::GetHPNotFullFriend() {
    return {};
}
bool ActorAIVision::IsExistUnitReleseSpecificSkill(SkillCostType) {
    return {};
}
// `gate` is not even set to null, so a caller that reads it after a false result must have
// initialised it.
bool ActorAIVision::GetAroundGate(BattleActor*&) const {
    return {};
}
void ActorAIVision::FilterStealthTarget(TList<BattleActor*>&) const {}
// The flag keeps the value that the caller gave it.
void ActorAIVision::ResetAiTargetData(bool&) {}
// Each target gets level 0, so comparing levels always gives a tie.
int ActorAIVision::GetAiTargetLevel(BattleActor*) {
    return {};
}
void ActorAIVision::State(StateVisitor&) const {}
void ActorAIVision::CheckCurrentTarget(int) {}
void ActorAIVision::UpdateAroundActor() {}
void ActorAIHeroVision::OnCreate(BattleActor*) {}
BattleActor* ActorAIHeroVision::GetSuitableTarget() {
    return {};
}
BattleActor* ActorAIDogfaceVision::GetSuitableTarget() {
    return {};
}

// ActorAISkillDecision.h
void ActorAISkillFilter::Clear() {}
void ActorAISkillFilter::OnFixedUpdate(int) {}
// Returns null even when a target is passed in.
BattleActor* ActorAISkillFilter::DoFilterSkillTarget(MobaSkill*, bool, BattleActor*) {
    return {};
}
bool ActorAISkillFilter::IsLastTargetValid(MobaSkill*) const {
    return {};
}
// This and the filters below remove nothing, so each candidate stays in the list.
void ActorAISkillFilter::DoSkillDistanceCull(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::DoSkillSeekTargetMaxDistanceCull(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::DoSkillTargetMinDistanceCull(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::DoSkillTargetFilter(MobaSkill*, TList<BattleActor*>&) const {}
void ActorAISkillFilter::AddSkillMutexFilter(int, int) {}
// False for each ID, whatever AddSkillMutexFilter was given before.
bool ActorAISkillFilter::HasSkillMutexFilter(int) const {
    return {};
}
void ActorAISkillFilter::UpdateSkillMutexFilter() {}
void ActorAISkillFilter::State(StateVisitor&) const {}
void ActorAISkillFilter::ActorSkillMutexFilter::State(StateVisitor&) const {}
void ActorAISkillFilter::_DoSkillTargetFilterType(MobaSkill*, const ResSkillTargetFilterExport*,
                                                  TList<BattleActor*>&) const {}
// With an empty body and no initialiser list, members start with the defaults from their class.
ActorAISkillDecision::ActorAISkillDecision() {}
ActorAISkillDecision::~ActorAISkillDecision() {}
void ActorAISkillDecision::OnCreate(BattleActor*) {}
void ActorAISkillDecision::Clear() {}
void ActorAISkillDecision::OnFixedUpdate(int) {}
// Null stands for no skill to cast, so callers must check it before using the skill.
MobaSkill* ActorAISkillDecision::DecisionSkill(bool, BattleActor*, int) {
    return {};
}
bool ActorAISkillDecision::DecisionSkillSeekTarget() {
    return {};
}
MobaSkill* ActorAISkillDecision::DecisionSkillNormalSkill(BattleActor*) {
    return {};
}
// For an enum, `{}` is the value 0, whether or not an enumerator has that value.
SkillCastStatus ActorAISkillDecision::IsSkillCanUseEx(BattleActor*, int, const LogicVector3&,
                                                      SkillCastInputMode) {
    return {};
}
bool ActorAISkillDecision::IsSkillCanUse(BattleActor*, int, const LogicVector3&,
                                         SkillCastInputMode) {
    return {};
}
bool ActorAISkillDecision::HasBattleAllCastSkill() const {
    return {};
}
MobaSkill* ActorAISkillDecision::GetGroupSkillInfo(int) const {
    return {};
}
// Bans nothing, and keeps no record of the request.
void ActorAISkillDecision::BanAutoCastSkill(SkillBarType, bool) {}
void ActorAISkillDecision::State(StateVisitor&) const {}
