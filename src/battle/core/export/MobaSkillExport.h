#pragma once

#include "battle/Names.h"

/// How screens and the display see a skill. Bound to its pooled skill for as long as that exists.
class MobaSkillExport {
  public:
    explicit MobaSkillExport(MobaSkill* skill) : m_MobaSkill(skill) {}

    MobaSkill* GetOwner() const { return m_MobaSkill; }
    void OnUnInit() { m_MobaSkill = nullptr; }

    int GetSkillID() const;
    int GetSkillGroupID() const;
    int GetSkillLevel() const;
    SkillType GetSkillType() const;
    SkillSubType GetSkillSubType() const;
    SkillBarType GetSkillBarType() const;
    SkillPointType GetSkillPointType() const;
    SkillPointAreaType GetSkillPointAreaType() const;
    SkillAreaType GetSkillAreaType() const;
    SkillAtkActorType GetSkillAtkActorType() const;
    SkillTargetType GetSkillTargetType() const;
    SkillBattleCastType GetSkillBattleCastType() const;
    SkillTrigCastType GetTrigCastType() const;
    RaceSkillType GetRaceSkillType() const;
    int GetAttackDistance() const;
    int GetAICastMinDistance() const;
    bool IsAutoSkill() const;
    bool IsPassiveSkill() const;
    bool IsNormalSkillType() const;
    bool IsNormalSkill() const;
    bool IsTpSkill() const;
    bool IsAvatarSkill() const;
    bool IsMultiStepSkill() const;
    bool IsSwitchSkill() const;
    bool IsEnergySkill() const;
    bool CostsEnergy() const;
    bool GetIsShowSkillCD() const;
    // may it be cast, and when: ms of the battle
    SkillCastStatus GeSkillCastCondtion() const;
    SkillRunStatus GetSkillRunStatus() const;
    int GetActiveTime() const;
    int GetSkillCastCnt() const;
    bool IsInCDing() const;
    int GetSkillCDStartTime() const;
    int GetSkillCDTime() const;
    int GetSkillRealCDTime() const;
    bool IsInEnergyCDing() const;
    int GetEnergyCDStartTime() const;
    int GetEnergyCd() const;
    int GetEnergyPoint() const;
    int GetMaxEnergyPoint() const;
    bool HasContainAvatarSkill() const;
    bool IsSwitchSkillCanUse() const;
    SwitchFlagType GetSwitchFlagType() const;
    SkillTargetType GetSkillPtAreaChangeColorTagetType() const;
    SkillTrigCastCondType GetTrigCastCondType() const;
    bool GetSkillIndenpendentCD() const;
    int GetEnergySkillDisplayType() const;
    int GetMultiStayTime() const;
    int GetMultiLockTime() const;
    bool IsNormalAvatarSkill() const;
    /// Whether the player points its direction out.
    SkillInputOpType GetSkillInputOpType() const;
    int GetSkillPointParam(int Index) const;
    /// Whether it can be paid for; otherwise what is missing first.
    bool IsConsumeConditions(SkillCostType& invalidCostType) const;
    int GetSkillAttr(ResSkillAttrType type) const;
    // The second and the third step of one that has several
    MobaSkillExport* GetMutiSkill2BySkillID() const;
    MobaSkillExport* GetMutiSkill3BySkillID() const;
    MobaSkillExport* GetAvatarSkill() const;
    MobaSkillExport* GetSwitchSkill() const;
    SkillDescType GetSkillDescType() const;
    SkillElementType GetSkillElementType() const;
    /// Some skills reach only what their owner's side sees.
    bool IsCanPlaySkillInFog(const BattleActorExport* owner, const LogicVector3& pos) const;
    /// What else must hold for a cast at this place, asked before the player's order is sent.
    SkillCastStatus GetSkillTrigCastCondtion(const LogicVector3& skillPos) const;
    /// Whose side such targets are on, seen from the caster.
    static TeamLegionType GetLegionTypeFromSkillTargetType(SkillTargetType skillTargetType);
    /// Whom the skill strikes when it is cast at `target`; none for nobody.
    static BattleActorExport* GetSkillTargetByTargetType(SkillTargetType skillTargetType,
                                                         const BattleActorExport* owner,
                                                         const BattleActorExport* target);

    // What is shown while the skill is ready
    void PlayCDSkillFlow();
    void StopCDSkillFlow();

  private:
    MobaSkill* m_MobaSkill;
};
