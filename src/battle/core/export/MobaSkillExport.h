#pragma once

#include "battle/Names.h"

/// How screens and the display see a skill. Bound to its pooled skill for as long as that exists.
class MobaSkillExport {
  public:
    explicit MobaSkillExport(MobaSkill* skill) : m_MobaSkill(skill) {}
    /// None for none.
    static MobaSkillExport* Of(const MobaSkill* skill);

    MobaSkill* GetOwner() const { return m_MobaSkill; }
    void OnUnInit() { m_MobaSkill = nullptr; }

    // --- what it is ---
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

    // --- whom it strikes, and from where ---
    SkillTargetType GetSkillTargetType() const;
    SkillAtkActorType GetSkillAtkActorType() const;
    SkillPointType GetSkillPointType() const;
    SkillPointAreaType GetSkillPointAreaType() const;
    int GetSkillPointParam(int Index) const;
    SkillAreaType GetSkillAreaType() const;
    SkillTargetType GetSkillPtAreaChangeColorTagetType() const;
    /// Whether the player points its direction out.
    SkillInputOpType GetSkillInputOpType() const;
    int GetAttackDistance() const;
    int GetAICastMinDistance() const;
    /// Some skills reach only what their owner's side sees.
    bool IsCanPlaySkillInFog(const BattleActorExport* owner, const LogicVector3& pos) const;
    /// Whose side such targets are on, seen from the caster.
    static TeamLegionType GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType);
    /// Whom the skill strikes when it is cast at `target`; none for nobody.
    static BattleActorExport* GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                         const BattleActorExport* owner,
                                                         const BattleActorExport* target);

    // --- whether it may be cast, and when; ms of the battle ---
    SkillBattleCastType GetSkillBattleCastType() const;
    SkillTrigCastType GetTrigCastType() const;
    SkillTrigCastCondType GetTrigCastCondType() const;
    SkillCastStatus GeSkillCastCondtion() const;
    /// What else must hold for a cast at this place, asked before the player's order is sent.
    SkillCastStatus GetSkillTrigCastCondtion(const LogicVector3& skillPos) const;
    /// Whether it can be paid for; otherwise what is missing first.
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
    // What is shown while the skill is ready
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

    // --- skills that take its place ---
    bool IsMultiStepSkill() const;
    int GetMultiStayTime() const;
    int GetMultiLockTime() const;
    // The second and the third step of one that has several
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
