#pragma once

#include "battle/Names.h"

// What it reads from its skill without more ado, and what it says once that is gone.
#define SKILL_READS(READ)                                                                      \
    READ(int, GetSkillID, GetSkillID())                                                        \
    READ(int, GetSkillGroupID, GetSkillGroupID())                                              \
    READ(int, GetSkillLevel, GetSkillLevel())                                                  \
    READ(SkillType, GetSkillType, GetSkillType())                                              \
    READ(SkillSubType, GetSkillSubType, GetSkillData().GetSkillSubType())                      \
    READ(SkillBarType, GetSkillBarType, GetSkillBarType())                                     \
    READ(SkillPointType, GetSkillPointType, GetSkillPointType())                               \
    READ(SkillPointAreaType, GetSkillPointAreaType, GetSkillPointAreaType())                   \
    READ(SkillAreaType, GetSkillAreaType, GetSkillData().GetSkillAreaType())                   \
    READ(SkillAtkActorType, GetSkillAtkActorType, GetSkillData().GetSkillAtkActorType())       \
    READ(SkillTargetType, GetSkillTargetType, GetSkillTargetType())                            \
    READ(SkillBattleCastType, GetSkillBattleCastType, GetSkillData().GetSkillBattleCastType()) \
    READ(SkillTrigCastType, GetTrigCastType, GetSkillData().GetTrigCastType())                 \
    READ(RaceSkillType, GetRaceSkillType, GetRaceSkillType())                                  \
    READ(int, GetAttackDistance, GetAttackDistance(nullptr))                                   \
    READ(int, GetAICastMinDistance, GetSkillData().GetAICastMinDistance())                     \
    READ(bool, IsAutoSkill, IsAutoSkill())                                                     \
    READ(bool, IsPassiveSkill, IsPassiveSkill())                                               \
    READ(bool, IsNormalSkillType, IsNormalSkillType())                                         \
    READ(bool, IsNormalSkill, IsNormalSkill())                                                 \
    READ(bool, IsTpSkill, IsTpSkill())                                                         \
    READ(bool, IsAvatarSkill, IsAvatarSkill())                                                 \
    READ(bool, IsMultiStepSkill, IsMultiStepSkill())                                           \
    READ(bool, IsSwitchSkill, IsSwitchSkill())                                                 \
    READ(bool, IsEnergySkill, IsEnergySkill())                                                 \
    READ(bool, CostsEnergy, IsSkillCostType(SkillCostType::SKILLCOSTYPE_ENERGY))               \
    READ(bool, GetIsShowSkillCD, GetIsShowSkillCD())                                           \
    /* may it be cast, and when: ms of the battle */                                           \
    READ(SkillCastStatus, GeSkillCastCondtion, GeSkillCastCondtion())                          \
    READ(SkillRunStatus, GetSkillRunStatus, GetSkillRunStatus())                               \
    READ(int, GetActiveTime, GetMobaSkillRunStatus().m_ActiveTime)                             \
    READ(int, GetSkillCastCnt, GetMobaSkillRunStatus().m_CastCnt)                              \
    READ(bool, IsInCDing, IsInCDing())                                                         \
    READ(int, GetSkillCDStartTime, GetSkillCDData().skillCDStartTime)                          \
    READ(int, GetSkillCDTime, GetSkillCDData().onceSkillCD)                                    \
    READ(int, GetSkillRealCDTime, GetSkillCDData().realTimeCD)                                 \
    READ(bool, IsInEnergyCDing, GetEnergySkillData().isInCD)                                   \
    READ(int, GetEnergyCDStartTime, GetEnergySkillData().lastStartTime)                        \
    READ(int, GetEnergyCd, GetEnergyCd())                                                      \
    READ(int, GetEnergyPoint, GetEnergySkillData().energyPoint)                                \
    READ(int, GetMaxEnergyPoint, GetEnergySkillData().maxEnergy)                               \
    READ(bool, HasContainAvatarSkill, HasContainAvatarSkill())                                 \
    READ(bool, IsSwitchSkillCanUse, IsSwitchSkillCanUse())                                     \
    READ(SwitchFlagType, GetSwitchFlagType, GetSkillSwitchData().m_FlagType)                   \
    READ(SkillTargetType, GetSkillPtAreaChangeColorTagetType,                                  \
         GetSkillData().GetSkillPtAreaChangeColorTagetType())                                  \
    READ(SkillTrigCastCondType, GetTrigCastCondType, GetSkillData().GetTrigCastCondType())     \
    READ(bool, GetSkillIndenpendentCD, GetSkillData().GetSkillIndenpendentCD() > 0)            \
    READ(int, GetEnergySkillDisplayType, GetSkillData().GetEnergyPointDisplayType())           \
    READ(int, GetMultiStayTime, GetSkillData().GetMultiStayTime())                             \
    READ(int, GetMultiLockTime, GetSkillData().GetMultiLockTime())                             \
    READ(bool, IsNormalAvatarSkill, IsNormalAvatarSkill())

/// How screens and the display see a skill. Bound to its pooled skill for as long as that exists.
class MobaSkillExport {
  public:
    explicit MobaSkillExport(MobaSkill* skill) : m_MobaSkill(skill) {}

    MobaSkill* GetOwner() const { return m_MobaSkill; }
    void OnUnInit() { m_MobaSkill = nullptr; }

#define READ(Type, Name, value) Type Name() const;
    SKILL_READS(READ)
#undef READ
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
