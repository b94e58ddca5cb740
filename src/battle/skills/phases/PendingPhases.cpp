/*
 * Supplies bodies that do nothing for the phase search and effect methods, the SkillUtils helpers
 * and the skill field classes. The void methods leave their arguments untouched, and the others
 * return a value-initialised result: false, 0, a null pointer, a default vector or the enumerator
 * with value 0. SkillDamagePhaseMgr.cpp also defines the four search and effect methods, and
 * SkillCastConditions.cpp the two cast checks. A program can link only one definition of each.
 */
#include "battle/skills/phases/PhaseSearch.h"
#include "battle/skills/phases/SkillDamagePhaseMgr.h"
#include "battle/skills/phases/SkillField.h"
#include "battle/skills/phases/SkillUtils.h"

// SkillDamagePhaseMgr.h
void SkillDamagePhaseMgr::DoSearchTarget(const SkillDataCopy*, const ResSkillPhaseDescExport&,
                                         BattleActor*, const PhaseSearch&, TList<BattleActor*>&) {}
void SkillDamagePhaseMgr::DoSearchSkillField(const ResSkillPhaseDescExport&, BattleActor*,
                                             const PhaseSearch&, TList<SkillField*>&) {}
// The result is false and the out parameter keeps what the caller put in it.
bool SkillDamagePhaseMgr::DoEffect(const SkillEffectInParam&, SkillEffectOutParam&) {
    return {};
}
void SkillDamagePhaseMgr::DoEffect_DeadBody(const SkillDataCopy*, const ResSkillPhaseDescExport&,
                                            BattleActor*, int) {}

// SkillUtils.h
bool SkillUtils::IsSkillTargetConditions(SkillTargetType, const BattleActor*, const BattleActor*) {
    // Refuses each candidate without reading it, so the pointers may be null.
    return {};
}
BattleActor* SkillUtils::GetSkillTargetOwner(SkillTargetType, BattleActor*, BattleActor*) {
    // The result is null. The filter in DoSearchTarget tests IsSkillTargetConditions first, and
    // with that returning false it stops before using this pointer.
    return {};
}
TeamLegionType SkillUtils::GetLegionTypeFromSkillTargetType(SkillTargetType) {
    return {};
}
BattleActor* SkillUtils::GetSkillTargetByTargetType(SkillTargetType, BattleActor*, BattleActor*) {
    return {};
}
bool SkillUtils::IsTargetInSkillAtkRange(const MobaSkill*, const BattleActor*) {
    return {};
}
bool SkillUtils::IsAttackTargetMoveType(const MobaSkill*, const BattleActor*) {
    return {};
}
bool SkillUtils::IsIgnorePositionX(const MobaSkill*) {
    return {};
}
// Nothing is culled: the list keeps the actors it came with.
void SkillUtils::DoSkillTargetStatusCull(MobaSkill*, TList<BattleActor*>&, SkillCastMutexType) {}
void SkillUtils::DoSkillPhaseTargetStatusCull(BattleActor*, const SkillDataCopy*,
                                              TList<BattleActor*>&, SkillCastMutexType) {}
// The parameter is neither cleaned nor aimed, so it keeps the caller's target and position.
SkillCastStatus SkillUtils::CheckSkillCastStatus(MobaSkill*, SkillTriggerParam&, SkillTrigCastType,
                                                 const SkillEventTriggerParam&) {
    return {};
}
SkillCastStatus SkillUtils::CheckAutoSkillCastStatus(MobaSkill*, SkillTriggerParam&) {
    return {};
}

// SkillField.h
void SkillFieldShapeControl::Start(const ResMobaSkillFieldExport*) {}
// The reference arguments keep their earlier values, so a caller that reads them afterwards must
// have set them first.
void SkillFieldShapeControl::GetRectShapeParam(LogicVector3&, const LogicVector3&, int&,
                                               int&) const {}
void SkillFieldShapeControl::GetCrileShapeRadisu(int&) const {}
void SkillFieldShapeControl::State(StateVisitor&) const {}
// Only the default initialisers of the members and bases run here.
SkillField::SkillField() {}
SkillField::~SkillField() {}
void SkillField::OnCreate() {}
void SkillField::OnDestory() {}
void SkillField::Start(const ResMobaSkillFieldExport*, const SkillFieldCastParam&) {}
void SkillField::Stop() {}
void SkillField::OnFixedUpdate(int) {}
// Hands nothing to the visitor, so a field adds nothing to what the visitor gathers.
void SkillField::State(StateVisitor&) const {}
void SkillField::OnBeRemoveEvent(BattleActor*, SkillFieldRemoveEventType) {}
LogicVector3 SkillField::CalSkillFieldCenterPos(const LogicVector3&) const {
    return {};
}
int SkillField::GetSkillFieldID() const {
    return {};
}
int SkillField::GetSkillFieldGroupID() const {
    return {};
}
// Neither frees the object nor hands it back, so its lifetime stays with whoever holds it.
void SkillField_TirggerOnce::ReleaseNode() {}
void SkillField_TirggerOnce::Start(const ResMobaSkillFieldExport*, const SkillFieldCastParam&) {}
void SkillField_TirggerOnce::Stop() {}
void SkillField_TirggerOnce::DoFrame() {}
void SkillField_TiggerHP::ReleaseNode() {}
bool SkillField_TiggerHP::IsActorVaild(const BattleActor*) const {
    return {};
}
void SkillField_TriggerOnce_DelayEffect::ReleaseNode() {}
void SkillField_TriggerOnce_DelayEffect::Start(const ResMobaSkillFieldExport*,
                                               const SkillFieldCastParam&) {}
void SkillField_TriggerOnce_DelayEffect::Stop() {}
void SkillField_TriggerOnce_DelayEffect::DoFrame() {}
void SkillField_TriggerOnce_DelayEffect::State(StateVisitor&) const {}
void SkillField_Common::ReleaseNode() {}
void SkillField_Common::Start(const ResMobaSkillFieldExport*, const SkillFieldCastParam&) {}
void SkillField_Common::Stop() {}
void SkillField_Common::DoFrame() {}
// Reports no actor as hit, whatever was passed to OnEnter before, since that keeps no record.
bool SkillField_Common::IsHitContainActor(const BattleActor*) const {
    return {};
}
void SkillField_Common::State(StateVisitor&) const {}
void SkillField_Common::OnEnter(TList<BattleActor*>&) {}
void SkillField_Common::OnExit(TList<BattleActor*>&) {}
void SkillField_Common::OnFrame(TList<BattleActor*>&) {}
void SkillField_OnlyAdd::ReleaseNode() {}
