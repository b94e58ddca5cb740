/*
 * Defines the member functions of MobaSkill and of the run status, cooldown, energy, data copy,
 * trigger and roll buff types around it. No body reads an argument or touches a member: the void
 * functions return at once, and the others return a value-initialised result, which is false, 0 or
 * null for bool, int and pointers. A call therefore leaves nothing behind for a later one, and the
 * order of calls does not change a result.
 */
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/MobaSkillAttr.h"
#include "battle/skills/casts/SkillAttkRollBuff.h"
#include "battle/skills/casts/SkillCooldown.h"
#include "battle/skills/casts/SkillDataCopy.h"
#include "battle/skills/casts/SkillTriggerParam.h"

// MobaSkill.h
void MobaSkillRunStatus::State(StateVisitor&) const {}
// Sets no member itself. A plain number or pointer member without an initialiser in its
// declaration would be left indeterminate, so new members need one there.
MobaSkill::MobaSkill() {}
// Calls neither OnDestory nor Clear; the members' own destructors are all that runs.
MobaSkill::~MobaSkill() {}
void MobaSkill::OnCreate() {}
void MobaSkill::OnDestory() {}
void MobaSkill::Init(BattleActor*, const ResSkillDescExport*, int) {}
void MobaSkill::Clear() {}
void MobaSkill::OnFixedUpdate(int) {}
void MobaSkill::CastSkill(const SkillTriggerParam&, SkillInputCastType) {}
void MobaSkill::OnEventTrigCastSkill(SkillTrigCastType, const SkillEventTriggerParam&) {}
void MobaSkill::StopSkill() {}
void MobaSkill::OnSendInputSkillEvent(const BattleActorEventArgs_SkillEvent&) {}
void MobaSkill::OnFinishQianyao() {}
void MobaSkill::OnFinishAtttackTime(bool) {}
// The status is the value-initialised one, whatever was called on the skill before.
SkillCastStatus MobaSkill::GeSkillCastCondtion() {
    return {};
}
SkillCastStatus MobaSkill::GetCurSkillCastStatus(const SkillTriggerParam&) {
    return {};
}
// Returns false and leaves the cost type as the caller passed it, so the caller has to initialise
// that variable before reading it.
bool MobaSkill::IsConsumeConditions(SkillCostType&) {
    return {};
}
bool MobaSkill::IsSkillDistanceConditions(const SkillTriggerParam&) {
    return {};
}
void MobaSkill::OnUpdateSkillCDTime() {}
void MobaSkill::OnStartCD(SkillCDStartType) {}
void MobaSkill::ResetCD(int) {}
// 0 even right after OnStartCD or ResetCD, as neither stores a time.
int MobaSkill::GetSkillCD() const {
    return {};
}
int MobaSkill::RuneEffectSkillCD(int) const {
    return {};
}
int MobaSkill::GetElementCdReduce() const {
    return {};
}
int MobaSkill::GetEnergyCd() const {
    return {};
}
void MobaSkill::OnSkillCDChange(bool) {}
void MobaSkill::UnLockSkillStatus() {}
void MobaSkill::UnLockEquipSkillStatus() {}
void MobaSkill::OnActiveSkillStatus() {}
void MobaSkill::OnSkillLevelUp() {}
void MobaSkill::OnSkillLevelUp(int) {}
void MobaSkill::DoConsume(SkillCDStartType) {}
bool MobaSkill::IsSkillCostType(SkillCostType) const {
    return {};
}
void MobaSkill::OnUpdatePassiveBuff() {}
void MobaSkill::OnAddAvatarSkill(MobaSkill*) {}
void MobaSkill::OnRemoveAvatarSkill() {}
// Does not see the AttrOpe calls below: after AttrOpeAdd with 50 the result is still 0.
int MobaSkill::GetMobaSkillAttrByType(ResSkillAttrType) const {
    return {};
}
void MobaSkill::AttrOpeAdd(ResSkillAttrType, int, ATTRADDTYPE) {}
void MobaSkill::AttrOpeMove(ResSkillAttrType, int, ATTRADDTYPE) {}
void MobaSkill::AttrOpeSet(ResSkillAttrType, int, ATTRADDTYPE) {}
// This and the following kind checks are all false for every skill. One of them being false
// therefore does not imply another: a skill that is not passive is not reported as normal either.
bool MobaSkill::IsNormalSkillType() const {
    return {};
}
bool MobaSkill::IsAutoSkill() const {
    return {};
}
bool MobaSkill::IsPassiveSkill() const {
    return {};
}
bool MobaSkill::IsSwitchSkill() const {
    return {};
}
bool MobaSkill::IsMultiStepSkill() const {
    return {};
}
bool MobaSkill::IsNormalSkill() const {
    return {};
}
bool MobaSkill::IsReHpSkill() const {
    return {};
}
bool MobaSkill::IsTpSkill() const {
    return {};
}
bool MobaSkill::IsAvatarSkill() const {
    return {};
}
bool MobaSkill::IsNormalAvatarSkill() const {
    return {};
}
bool MobaSkill::IsSummonedSkill() const {
    return {};
}
bool MobaSkill::IsTransTpSkill() const {
    return {};
}
bool MobaSkill::IsSelfRevivalSkill() const {
    return {};
}
bool MobaSkill::IsSummonRevivalSkill() const {
    return {};
}
bool MobaSkill::IsEnergySkill() const {
    return {};
}
bool MobaSkill::IsEmptySkill() const {
    return {};
}
bool MobaSkill::IsDynamicSkillRollType() const {
    return {};
}
// 0 for every actor, null included, as the pointer is not read.
int MobaSkill::GetAttackDistance(const BattleActor*) const {
    return {};
}
void MobaSkill::State(StateVisitor&) const {}
void MobaSkill::OnSkillChangeLevel(const ResSkillDescExport*) {}
void MobaSkill::UpdateCooldown(int) {}
void MobaSkill::UpdateEnergy(int) {}
void MobaSkill::UpdateRunStatus(int) {}

// SkillCooldown.h
void SkillCDData::Init(SkillCooldownType, SkillCDStartType) {}
void SkillCDData::Clear() {}
void SkillCDData::OnEventStartCD(MobaSkill&, int, SkillCDStartType) {}
void SkillCDData::OnChangeCd(int) {}
void SkillCDData::OnStartInitCD(MobaSkill&, int) {}
// Copies nothing from the other cooldown, and neither does FullCpyCData, so this object keeps its
// own values.
void SkillCDData::SyncCdData(MobaSkill&, const SkillCDData&) {}
void SkillCDData::FullCpyCData(MobaSkill&, const SkillCDData&) {}
// False also directly after OnEventStartCD or OnChangeCd.
bool SkillCDData::IsNeedCD() const {
    return {};
}
void SkillCDData::State(StateVisitor&) const {}
void EnergySkillData::OnStartInitCD(const MobaSkill&, int) {}
void EnergySkillData::OnStartCD(int) {}
void EnergySkillData::State(StateVisitor&) const {}

// SkillDataCopy.h
void SkillDataCopy::Init(const MobaSkill&) {}
// Init takes nothing from the skill and keeps no reference to it, so there is nothing to release
// here.
void SkillDataCopy::Clear() {}
int SkillDataCopy::GetAttackDistance(const BattleActor*) const {
    return {};
}
int SkillDataCopy::GetSkillLv() const {
    return {};
}
int SkillDataCopy::GetSkillBeforeRollTime() const {
    return {};
}
int SkillDataCopy::GetSkillAtkTime() const {
    return {};
}
int SkillDataCopy::GetSkillPointParam(int) const {
    return {};
}
int SkillDataCopy::GetCostMp() const {
    return {};
}
SkillDescType SkillDataCopy::GetSkillDescType() const {
    return {};
}
SkillElementType SkillDataCopy::GetSkillElementType() const {
    return {};
}
// Null for every index, as GetSkillPhaseDescById is for every ID, so callers have to check before
// they read the phase.
const ResSkillPhaseDescExport* SkillDataCopy::GetSkillPhaseDescByIndex(int) const {
    return {};
}
const ResSkillPhaseDescExport* SkillDataCopy::GetSkillPhaseDescById(int) const {
    return {};
}
void SkillDataCopy::State(StateVisitor&) const {}

// SkillTriggerParam.h
void SkillTriggerParam::State(StateVisitor&) const {}

// SkillAttkRollBuff.h
void SkillAttkRollBuff::Clear() {}
void SkillAttkRollBuff::OnSetBuffStatus(const MobaSkillData&) {}
void SkillAttkRollBuff::AddBuffStatus(SkillAttkRollBuffType, bool) {}
// Does not reflect AddBuffStatus: after adding a type with true, asking for that same type still
// gives false.
bool SkillAttkRollBuff::GetBuffStatus(SkillAttkRollBuffType) const {
    return {};
}
void SkillAttkRollBuff::State(StateVisitor&) const {}
