#pragma once

#include "battle/Fwd.h"

/// Facade of a skill for screens and the display. Bound to its pooled skill while that exists.
class MobaSkillExport {
  public:
    explicit MobaSkillExport(MobaSkill* skill) : m_MobaSkill(skill) {}
    /// Null for null.
    static MobaSkillExport* Of(const MobaSkill* skill);

    MobaSkill* GetOwner() const { return m_MobaSkill; }
    void OnUnInit() { m_MobaSkill = nullptr; }

    // --- identity ---
    int GetSkillID() const;
    int GetSkillGroupID() const;
    int GetSkillLevel() const;
    SkillType GetSkillType() const;
    SkillSubType GetSkillSubType() const;
    SkillBarType GetSkillBarType() const;
    RaceSkillType GetRaceSkillType() const;
    SkillDescType GetSkillDescType() const;
    SkillElementType GetSkillElementType() const;
    int GetSkillAttr(ResSkillAttrType type) const;
    bool IsAutoSkill() const;
    bool IsPassiveSkill() const;
    bool IsNormalSkillType() const;
    bool IsNormalSkill() const;
    bool IsNormalAvatarSkill() const;
    bool IsTpSkill() const;

    // --- targets and range ---
    SkillTargetType GetSkillTargetType() const;
    SkillAtkActorType GetSkillAtkActorType() const;
    SkillPointType GetSkillPointType() const;
    SkillPointAreaType GetSkillPointAreaType() const;
    int GetSkillPointParam(int Index) const;
    SkillAreaType GetSkillAreaType() const;
    SkillTargetType GetSkillPtAreaChangeColorTagetType() const;
    /// Tells whether the player aims the skill in a direction.
    SkillInputOpType GetSkillInputOpType() const;
    int GetAttackDistance() const;
    int GetAICastMinDistance() const;
    /// False for skills that need sight, where the owner's legion does not see `pos`.
    bool IsCanPlaySkillInFog(const BattleActorExport* owner, const LogicVector3& pos) const;
    /// Returns the side of such targets, as seen from the caster.
    static TeamLegionType GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType);
    /// Returns the unit that the skill hits when it is cast at `target`; null for none.
    static BattleActorExport* GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                         const BattleActorExport* owner,
                                                         const BattleActorExport* target);

    // --- casting and cooldown; battle times in ms ---
    SkillBattleCastType GetSkillBattleCastType() const;
    SkillTrigCastType GetTrigCastType() const;
    SkillTrigCastCondType GetTrigCastCondType() const;
    SkillCastStatus GeSkillCastCondtion() const;
    /// Checks the skill's own condition for a cast at this position, before the order is sent.
    SkillCastStatus GetSkillTrigCastCondtion(const LogicVector3& skillPos) const;
    /// True when the costs can be paid. Otherwise `invalidCostType` is the first that cannot.
    bool IsConsumeConditions(SkillCostType& invalidCostType) const;
    SkillRunStatus GetSkillRunStatus() const;
    int GetActiveTime() const;
    int GetSkillCastCnt() const;
    bool GetIsShowSkillCD() const;
    bool GetSkillIndenpendentCD() const;
    bool IsInCDing() const;
    int GetSkillCDStartTime() const;
    int GetSkillCDTime() const;
    int GetSkillRealCDTime() const;
    // Effect while the skill is ready
    void PlayCDSkillFlow();
    void StopCDSkillFlow();

    // --- its energy ---
    bool IsEnergySkill() const;
    bool CostsEnergy() const;
    int GetEnergySkillDisplayType() const;
    int GetEnergyPoint() const;
    int GetMaxEnergyPoint() const;
    bool IsInEnergyCDing() const;
    int GetEnergyCDStartTime() const;
    int GetEnergyCd() const;

    // --- skills that replace this one ---
    bool IsMultiStepSkill() const;
    int GetMultiStayTime() const;
    int GetMultiLockTime() const;
    // The second and third step of a multi-step skill
    MobaSkillExport* GetMutiSkill2BySkillID() const;
    MobaSkillExport* GetMutiSkill3BySkillID() const;
    bool IsAvatarSkill() const;
    bool HasContainAvatarSkill() const;
    MobaSkillExport* GetAvatarSkill() const;
    bool IsSwitchSkill() const;
    bool IsSwitchSkillCanUse() const;
    SwitchFlagType GetSwitchFlagType() const;
    MobaSkillExport* GetSwitchSkill() const;

  private:
    MobaSkill* m_MobaSkill;
};
