/*
 * Lets screens read a pooled skill without holding it. Reads go through to the bound skill on each
 * call, so nothing here can become stale, and they give neutral values once OnUnInit has cut the
 * link. Related skills and units are handed out as facades too, with null where there is none. The
 * check of the casting condition for aimed skills is implemented in SkillTrigCast.cpp.
 */
#include "battle/core/export/MobaSkillExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/phases/SkillUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/SkillTypes.h"

MobaSkillExport* MobaSkillExport::Of(const MobaSkill* skill) {
    // Methods that return a related skill go through this, so a missing skill becomes a null
    // facade and callers need only one null check.
    return skill ? skill->GetMobaSkillExport() : nullptr;
}

// The cast lets table values that are plain numbers come out as the declared enum. Without a skill
// the result is Type{}: 0, false or the enum value 0, whatever that value means in the enum. A
// type that needs another fallback can't use this macro, as GetSkillDescType shows.
#define FORWARD(Type, Name, value)                                           \
    Type MobaSkillExport::Name() const {                                     \
        return m_MobaSkill ? static_cast<Type>(m_MobaSkill->value) : Type{}; \
    }
// identity
FORWARD(int, GetSkillID, GetSkillID())
FORWARD(int, GetSkillGroupID, GetSkillGroupID())
FORWARD(int, GetSkillLevel, GetSkillLevel())
FORWARD(SkillType, GetSkillType, GetSkillType())
FORWARD(SkillSubType, GetSkillSubType, GetSkillData().GetSkillSubType())
FORWARD(SkillBarType, GetSkillBarType, GetSkillBarType())
FORWARD(RaceSkillType, GetRaceSkillType, GetRaceSkillType())
FORWARD(bool, IsAutoSkill, IsAutoSkill())
FORWARD(bool, IsPassiveSkill, IsPassiveSkill())
FORWARD(bool, IsNormalSkillType, IsNormalSkillType())
FORWARD(bool, IsNormalSkill, IsNormalSkill())
FORWARD(bool, IsNormalAvatarSkill, IsNormalAvatarSkill())
FORWARD(bool, IsTpSkill, IsTpSkill())
// targets and range
FORWARD(SkillTargetType, GetSkillTargetType, GetSkillTargetType())
FORWARD(SkillAtkActorType, GetSkillAtkActorType, GetSkillData().GetSkillAtkActorType())
FORWARD(SkillPointType, GetSkillPointType, GetSkillPointType())
FORWARD(SkillPointAreaType, GetSkillPointAreaType, GetSkillPointAreaType())
FORWARD(SkillAreaType, GetSkillAreaType, GetSkillData().GetSkillAreaType())
FORWARD(SkillTargetType, GetSkillPtAreaChangeColorTagetType,
        GetSkillData().GetSkillPtAreaChangeColorTagetType())
FORWARD(SkillInputOpType, GetSkillInputOpType, GetSkillData().GetSkillInputOpType())
FORWARD(int, GetAttackDistance, GetAttackDistance(nullptr))
FORWARD(int, GetAICastMinDistance, GetSkillData().GetAICastMinDistance())
// casting and cooldown
FORWARD(SkillBattleCastType, GetSkillBattleCastType, GetSkillData().GetSkillBattleCastType())
FORWARD(SkillTrigCastType, GetTrigCastType, GetSkillData().GetTrigCastType())
FORWARD(SkillTrigCastCondType, GetTrigCastCondType, GetSkillData().GetTrigCastCondType())
FORWARD(SkillCastStatus, GeSkillCastCondtion, GeSkillCastCondtion())
FORWARD(SkillRunStatus, GetSkillRunStatus, GetSkillRunStatus())
FORWARD(int, GetActiveTime, GetMobaSkillRunStatus().m_ActiveTime)
FORWARD(int, GetSkillCastCnt, GetMobaSkillRunStatus().m_CastCnt)
FORWARD(bool, GetIsShowSkillCD, GetIsShowSkillCD())
FORWARD(bool, GetSkillIndenpendentCD, GetSkillData().GetSkillIndenpendentCD() > 0)
FORWARD(bool, IsInCDing, IsInCDing())
FORWARD(int, GetSkillCDStartTime, GetSkillCDData().skillCDStartTime)
FORWARD(int, GetSkillCDTime, GetSkillCDData().onceSkillCD)
FORWARD(int, GetSkillRealCDTime, GetSkillCDData().realTimeCD)
// its energy
FORWARD(bool, IsEnergySkill, IsEnergySkill())
FORWARD(bool, CostsEnergy, IsSkillCostType(SkillCostType::SKILLCOSTYPE_ENERGY))
FORWARD(int, GetEnergySkillDisplayType, GetSkillData().GetEnergyPointDisplayType())
FORWARD(int, GetEnergyPoint, GetEnergySkillData().energyPoint)
FORWARD(int, GetMaxEnergyPoint, GetEnergySkillData().maxEnergy)
FORWARD(bool, IsInEnergyCDing, GetEnergySkillData().isInCD)
FORWARD(int, GetEnergyCDStartTime, GetEnergySkillData().lastStartTime)
FORWARD(int, GetEnergyCd, GetEnergyCd())
// skills that replace this one
FORWARD(bool, IsMultiStepSkill, IsMultiStepSkill())
FORWARD(int, GetMultiStayTime, GetSkillData().GetMultiStayTime())
FORWARD(int, GetMultiLockTime, GetSkillData().GetMultiLockTime())
FORWARD(bool, IsAvatarSkill, IsAvatarSkill())
FORWARD(bool, HasContainAvatarSkill, HasContainAvatarSkill())
FORWARD(bool, IsSwitchSkill, IsSwitchSkill())
FORWARD(bool, IsSwitchSkillCanUse, IsSwitchSkillCanUse())
FORWARD(SwitchFlagType, GetSwitchFlagType, GetSkillSwitchData().m_FlagType)
#undef FORWARD

int MobaSkillExport::GetSkillPointParam(int Index) const {
    // The index goes to the skill data as it is, so the caller must keep it within the range of
    // the table.
    return m_MobaSkill ? m_MobaSkill->GetSkillData().GetSkillPointParam(Index) : 0;
}

bool MobaSkillExport::IsConsumeConditions(SkillCostType& invalidCostType) const {
    // Without a skill this gives false and leaves invalidCostType as the caller set it. Callers
    // should therefore initialize it before they show a reason.
    return m_MobaSkill && m_MobaSkill->IsConsumeConditions(invalidCostType);
}

int MobaSkillExport::GetSkillAttr(ResSkillAttrType type) const {
    return m_MobaSkill ? m_MobaSkill->GetMobaSkillAttrByType(type) : 0;
}

MobaSkillExport* MobaSkillExport::GetMutiSkill2BySkillID() const {
    // The steps are looked up in the owner's skill manager, with this skill as the key. A skill
    // without an owner has no manager to ask, so the result is null, just as for a step that isn't
    // found.
    const BattleActor* owner = m_MobaSkill ? m_MobaSkill->GetOwner() : nullptr;
    return owner ? Of(owner->GetActorSkillMgr()->GetMutiSkill2BySkillID(m_MobaSkill)) : nullptr;
}

MobaSkillExport* MobaSkillExport::GetMutiSkill3BySkillID() const {
    // Takes the same path as the second step, with the same null results.
    const BattleActor* owner = m_MobaSkill ? m_MobaSkill->GetOwner() : nullptr;
    return owner ? Of(owner->GetActorSkillMgr()->GetMutiSkill3BySkillID(m_MobaSkill)) : nullptr;
}

TeamLegionType MobaSkillExport::GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType) {
    // Needs no bound skill, so screens can ask about a target type on its own.
    return SkillUtils::GetLegionTypeFromSkillTargetType(skillTargetType);
}

BattleActorExport* MobaSkillExport::GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                               const BattleActorExport* owner,
                                                               const BattleActorExport* target) {
    // The skill rules work on units and not on facades. Both arguments are unwrapped, the rule
    // picks a unit, and that unit is wrapped again. A null facade reaches the rule as a null unit.
    const auto unitOf = [](const BattleActorExport* actor) {
        return actor ? actor->GetBattleActor() : nullptr;
    };
    return BattleActorExport::Of(
        SkillUtils::GetSkillTargetByTargetType(skillTargetType, unitOf(owner), unitOf(target)));
}

void MobaSkillExport::PlayCDSkillFlow() {
    // Does nothing once the skill is unbound, so a late call from a screen can't reach a skill
    // that went back to the pool.
    if (m_MobaSkill) m_MobaSkill->PlayCDSkillFlow();
}

void MobaSkillExport::StopCDSkillFlow() {
    if (m_MobaSkill) m_MobaSkill->StopCDSkillFlow();
}

MobaSkillExport* MobaSkillExport::GetAvatarSkill() const {
    return m_MobaSkill ? Of(m_MobaSkill->GetAvatarSkill()) : nullptr;
}

MobaSkillExport* MobaSkillExport::GetSwitchSkill() const {
    // The switch data holds a plain skill pointer, which may be null; Of turns that into a null
    // facade.
    return m_MobaSkill ? Of(m_MobaSkill->GetSkillSwitchData().switchSkill) : nullptr;
}

SkillDescType MobaSkillExport::GetSkillDescType() const {
    // Written out because an unbound skill must give the MAX marker here. FORWARD would give the
    // enum value 0, which a screen could take for a real kind.
    return m_MobaSkill ? m_MobaSkill->GetSkillDescType() : SkillDescType::SKILL_DESCATTRTYPE_MAX;
}

SkillElementType MobaSkillExport::GetSkillElementType() const {
    // Uses the MAX marker for an unbound skill, for the same reason as GetSkillDescType.
    return m_MobaSkill ? m_MobaSkill->GetSkillElementType() : SkillElementType::EN_SKILLELE_MAX;
}

bool MobaSkillExport::IsCanPlaySkillInFog(const BattleActorExport* owner,
                                          const LogicVector3& pos) const {
    // Other area types pass before the owner is looked at, so for them a null owner is fine.
    if (GetSkillAreaType() != SkillAreaType::SKILLAREA_VISIBLE) return true;
    const BattleActor* actor = owner ? owner->GetBattleActor() : nullptr;
    // When sight is needed, a missing owner, unit or legion counts as not seeing the position and
    // gives false.
    return actor && actor->GetBattleLegion() &&
           BattleUtils::IsPosInLegionVisual(actor->GetBattleLegion(), pos);
}
