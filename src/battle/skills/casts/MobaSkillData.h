#pragma once

#include <string>

#include "battle/Names.h"
#include "battle/skills/casts/CastTypes.h"

// What a learned skill reads from its row: the kind of answer, its name, the column.
#define SKILL_VALUES(VALUE)                                                                       \
    VALUE(int, GetSkillID, iSkillID)                                                              \
    VALUE(int, GetSkillLevel, iLevel)                                                             \
    VALUE(SkillSubType, GetSkillSubType, chSubType)                                               \
    VALUE(SkillBarType, GetSkillBarType, chSkillBarType)                                          \
    VALUE(RaceSkillType, GetRaceSkillType, chRaceSkillType)                                       \
    VALUE(SkillInputOpType, GetSkillInputOpType, chSkillInputOpType)                              \
    VALUE(SkillAttackType, GetSkillAttackType, chSkillAttackType)                                 \
    VALUE(SkillDmgType, GetSkillDamageType, chSkillDamageType)                                    \
    VALUE(SkillDistanceType, GetDistanceType, chSkillDistanceType)                                \
    VALUE(SkillAtkActorType, GetSkillAtkActorType, chSkillAtkActorType)                           \
    VALUE(SkillAreaType, GetSkillAreaType, chSkillAreaType)                                       \
    VALUE(SkillTargetType, GetSkillTargetType, chSkillTargetType)                                 \
    VALUE(SkillTargetType, GetSkillPtAreaChangeColorTagetType, chSkillPtAreaChangeColorTagetType) \
    VALUE(SkillPointType, GetSkillPointType, chSkillPointType)                                    \
    VALUE(SkillPointAreaType, GetSkillPointAreaType, chSkillPointAreaType)                        \
    VALUE(int, GetAttackDistance, iAttackDistance)                                                \
    VALUE(int, GetAttackMinDistance, iAttackDistanceMin)                                          \
    VALUE(SkillCooldownType, GetCooldownType, chSkillCooldownType)                                \
    VALUE(int, GetCooldownCD, iCooldownCD)                                                        \
    VALUE(int, GetInitCDTime, iInitCDTime)                                                        \
    VALUE(SkillCDStartType, GetCDStartType, chCDStartType)                                        \
    VALUE(int, GetSkillIndenpendentCD, chSkillInDenpendentCD)                                     \
    VALUE(int, GetIsShowSkillCD, chIsShowSkillCD)                                                 \
    VALUE(int, GetMultiStayTime, iMultiStayTime)                                                  \
    VALUE(int, GetMultiLockTime, iMultiLockTime)                                                  \
    VALUE(SkillEnergyPointChargingTriggerType, GetEnergyPointChargingTriggerType,                 \
          chEnergyChargingTriggerType)                                                            \
    VALUE(SkillEnergyPointChargingDisplayType, GetEnergyPointDisplayType,                         \
          chEnergyChargingDisplayType)                                                            \
    VALUE(int, GetInitEnergyPoint, chInitEnergyPoint)                                             \
    VALUE(int, GetEnergyCd, iEnergyCd)                                                            \
    VALUE(int, GetEnergyMax, iEnergyMax)                                                          \
    VALUE(SkillBeforeRollType, GetSkillSkillBeforeRollType, chSkillBeforeRollType)                \
    VALUE(int, GetSkillBeforeRollTime, iSkillBeforeRollTime)                                      \
    VALUE(int, GetSkillAtkTime, iSkillAtkTime)                                                    \
    VALUE(SkillCtrCastType, GetSkillCtrCastTypeType, chSkillCtrCastType)                          \
    VALUE(int, GetSkillChatTime, iSkillChatTime)                                                  \
    VALUE(SkillBeforeRollMoveFaceType, GetSkillBeforeRollMoveFaceType,                            \
          chSkillBeforeRollMoveFaceType)                                                          \
    VALUE(SkillPassiveBreakType, GetPassiveBeakType, chSkillPassiveBeakType)                      \
    VALUE(SkillAutoBreakType, GetAuoBeakType, chSkillAutoBeakType)                                \
    VALUE(int, GetAICastMinDistance, iAICastMinDistance)                                          \
    VALUE(SkillAICastType, GetAICastSkillType, chAICastSkillType)                                 \
    VALUE(SkillBattleCastType, GetSkillBattleCastType, chSkillBattleCastType)                     \
    VALUE(SkillCastMutexType, GetSkillCastMutexType, chCastMutexType)                             \
    VALUE(int, GetSkillCastMutexTypeTime, iCastMutexTypeTime)                                     \
    VALUE(SkillLastTargetCondType, GetLastTargetCondType, chLastTargetCondType)                   \
    VALUE(int, GetSkillByPriority, chSkillPriority)

#define SKILL_FLAGS(FLAG)                               \
    FLAG(IsCanCastNotTarget, chIsCanCastNotTarget)      \
    FLAG(GetSkillHasAtkRoll, chHasAtkRoll)              \
    FLAG(GetSkillHasBeakAtkRoll, chHasBeakAtkRoll)      \
    FLAG(HaSkillChat, chHasChat)                        \
    FLAG(GetSkillChatCanCmdMove, chSkillChatCanCmdMove) \
    FLAG(IsCanBeTpBreak, chTpBreakSkill)

#define SKILL_ENTRIES(ENTRY)                                                         \
    ENTRY(const ResSkillTargetCullExport*, GetTargetCullExport, GetTargetCull)       \
    ENTRY(const ResSkillTargetFilterExport*, GetSkillTargetFilter, GetTargetFilter)  \
    ENTRY(int, GetSkillPointParam, GetSkillPointAreaParam)                           \
    ENTRY(const ResSkillCostExport*, GetResSkillCost, GetSkillCosts)                 \
    ENTRY(SkillAttkRollBuffType, GetSkillAttkRollBuffType, GetSkillAttkRollBuffType) \
    ENTRY(int, GetSkillPhaseID, GetSkillPhaseID)                                     \
    ENTRY(int, GetPassiveBuffID, GetPassiveBuffID)

/// A learned skill's view of its row. Four columns exist twice, for skills that a player casts
/// himself and for those that cast themselves; the mode says which ones count.
class MobaSkillData {
  public:
    void Init(const ResSkillDescExport* desc);
    /// The mode stays.
    void Clear();
    void ResetData(const ResSkillDescExport* desc) { Init(desc); }

    void SetSkillRCastMode(SkillRCastMode mode);
    SkillRCastMode GetSkillRCastMode() const { return m_SkillRCastMode; }
    const ResSkillDescExport* GetResSkillDesc() const { return m_ResSkillDesc; }
    /// The path of the skill's graph, in small letters.
    const std::string& GetDataPath() const { return m_SkillflowPath; }
    /// The path of what is shown while the skill is ready.
    const std::string& GetCDdatePath() const;
    bool HasCDdatePath() const { return m_HasCDdatePath; }

    int GetSkillGroupID() const { return m_GroupID; }
    SkillType GetSkillType() const { return m_SkillType; }
    SkillAIControlType GetAIControlType() const;
    SkillTrigCastType GetTrigCastType() const { return m_TrigCastType; }
    SkillTrigCastCondType GetTrigCastCondType() const;
    bool HasTrigCastCond() const { return m_HasTrigCastCond; }
    /// Whether a frame can do more to the skill than to end its cooldown.
    bool HasFrames() const { return m_HasFrames; }
    int GetTrigCastCondParams(int index) const;
    bool IsIgnoreMagicImm() const;

#define VALUE(Type, Name, column) Type Name() const;
    SKILL_VALUES(VALUE)
#undef VALUE
#define FLAG(Name, column) bool Name() const;
    SKILL_FLAGS(FLAG)
#undef FLAG
    /// 0 or null for an index outside.
#define ENTRY(Type, Name, Column) Type Name(int index) const;
    SKILL_ENTRIES(ENTRY)
#undef ENTRY
    int GetTargetCullExportLen() const {
        return 2;
    }
    int GetSkillAttkRollBuffCnt() const {
        return 4;
    }
    int GetSkillPhaseID_Length() const {
        return 20;
    }

  private:
    bool IsAuto() const {
        return m_SkillRCastMode == SkillRCastMode::AUTO;
    }
    void ReadColumnsOfMode();  // and the others that stand first below

    // Every event asks for these, and so does each frame.
    int m_GroupID = 0;
    SkillType m_SkillType{};
    SkillTrigCastType m_TrigCastType{};
    bool m_HasTrigCastCond = false;
    bool m_HasFrames = false;
    bool m_HasCDdatePath = false;

    SkillRCastMode m_SkillRCastMode = SkillRCastMode::HANDLER;
    const ResSkillDescExport* m_ResSkillDesc = nullptr;
    std::string m_SkillflowPath;
};
