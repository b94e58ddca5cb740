/*
 * Keeps the start time, length and state of a skill's cooldown, and the same for the charges of
 * skills that use them. Nothing here counts time down: the methods only record when something
 * started and tell the skill when its cooldown state changes. The length must be set with
 * SetRealSkillCD() before a start, which copies it.
 */
#include "battle/skills/casts/SkillCooldown.h"

#include "base/StateVisitor.h"
#include "battle/skills/casts/MobaSkill.h"
#include "tables/battle/SkillTypes.h"

void SkillCDData::Init(SkillCooldownType type, SkillCDStartType startType) {
    coolDownType = type;
    cdStartType = startType;
}

void SkillCDData::Clear() {
    skillCDStartTime = realTimeCD = onceSkillCD = 0;
    isInCD = false;
}

bool SkillCDData::IsNeedCD() const {
    return m_GMHasCd && coolDownType != SkillCooldownType::SKILLCOOLDOWNTYPE_NONE;
}

void SkillCDData::OnEventStartCD(MobaSkill& skill, int now, SkillCDStartType startType) {
    if (startType != cdStartType) return;
    OnChangeCd(now);
    if (IsNeedCD()) skill.OnSkillCDChange(true);
}

void SkillCDData::OnChangeCd(int now) {
    // The start time moves even when no cooldown is needed; isInCD and onceSkillCD then keep their
    // values.
    skillCDStartTime = now;
    if (!IsNeedCD()) return;
    isInCD = true;
    // A later SetRealSkillCD() affects only the next cooldown: one started with 8000 ms keeps 8000
    // when realTimeCD drops to 6000.
    onceSkillCD = realTimeCD;
}

void SkillCDData::OnStartInitCD(MobaSkill& skill, int now) {
    const int first = skill.GetSkillData().GetInitCDTime();
    isInCD = first > 0;
    onceSkillCD = isInCD ? first : skill.GetSkillData().GetCooldownCD();
    if (isInCD) skillCDStartTime = now;
    // Unlike OnEventStartCD(), this also reports false, when the skill has no initial cooldown.
    skill.OnSkillCDChange(isInCD);
}

void SkillCDData::SyncCdData(MobaSkill& skill, const SkillCDData& other) {
    // Must be read before isInCD is overwritten, or a change would never be noticed.
    const bool changes = isInCD != other.isInCD;
    skillCDStartTime = other.skillCDStartTime;
    isInCD = other.isInCD;
    if (changes) skill.OnSkillCDChange(isInCD);
}

void SkillCDData::State(StateVisitor& visit) const {
    visit("realTimeCD", realTimeCD);
    visit("onceSkillCD", onceSkillCD);
    visit("isInCD", isInCD);
    visit("skillCDStartTime", skillCDStartTime);
}

void EnergySkillData::OnStartInitCD(const MobaSkill& skill, int now) {
    bInitLockCd = skill.GetSkillData().GetInitCDTime() > 0;
    // Charging starts at once only without an initial delay and below the maximum: 2 of 3 charges
    // starts it, 3 of 3 does not.
    isInCD = !bInitLockCd && maxEnergy >= 1 && maxEnergy != energyPoint;
    (bInitLockCd ? lockStartTime : lastStartTime) = now;
}

void EnergySkillData::OnStartCD(int now) {
    lastStartTime = now;
    isInCD = true;
}

void EnergySkillData::State(StateVisitor& visit) const {
    visit("energyPoint", energyPoint);
    visit("bInitLockCd", bInitLockCd);
    visit("lockStartTime", lockStartTime);
    visit("isInCD", isInCD);
    visit("lastStartTime", lastStartTime);
}
