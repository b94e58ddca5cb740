#pragma once

#include <string>

#include "battle/Fwd.h"
#include "battle/skills/casts/CastTypes.h"

/// A learned skill's access to its table row. Five columns exist twice, for skills that a player
/// casts by hand and for self-casting ones; the cast mode selects between them.
class MobaSkillData {
  public:
    void Init(const ResSkillDescExport* desc);
    /// Keeps the cast mode.
    void Clear();
    void ResetData(const ResSkillDescExport* desc) { Init(desc); }

    void SetSkillRCastMode(SkillRCastMode mode);
    SkillRCastMode GetSkillRCastMode() const { return m_SkillRCastMode; }
    const ResSkillDescExport* GetResSkillDesc() const { return m_ResSkillDesc; }
    /// The path of the skill's graph, in lower case.
    const std::string& GetDataPath() const { return m_SkillflowPath; }
    /// The path of the graph that is shown while the skill is ready.
    const std::string& GetCDdatePath() const;
    bool HasCDdatePath() const { return m_HasCDdatePath; }

    int GetSkillGroupID() const { return m_GroupID; }
    SkillType GetSkillType() const { return m_SkillType; }
    SkillAIControlType GetAIControlType() const;
    SkillTrigCastType GetTrigCastType() const { return m_TrigCastType; }
    SkillTrigCastCondType GetTrigCastCondType() const;
    bool HasTrigCastCond() const { return m_HasTrigCastCond; }
    /// True when the skill has per-frame work besides its cooldown.
    bool HasFrames() const { return m_HasFrames; }
    int GetTrigCastCondParams(int index) const;
    bool IsIgnoreMagicImm() const;

    int GetSkillID() const;
    int GetSkillLevel() const;
    SkillSubType GetSkillSubType() const;
    SkillBarType GetSkillBarType() const;
    RaceSkillType GetRaceSkillType() const;
    SkillInputOpType GetSkillInputOpType() const;
    SkillAttackType GetSkillAttackType() const;
    SkillDmgType GetSkillDamageType() const;
    SkillDistanceType GetDistanceType() const;
    SkillAtkActorType GetSkillAtkActorType() const;
    SkillAreaType GetSkillAreaType() const;
    SkillTargetType GetSkillTargetType() const;
    SkillTargetType GetSkillPtAreaChangeColorTagetType() const;
    SkillPointType GetSkillPointType() const;
    SkillPointAreaType GetSkillPointAreaType() const;
    int GetAttackDistance() const;
    int GetAttackMinDistance() const;
    SkillCooldownType GetCooldownType() const;
    int GetCooldownCD() const;
    int GetInitCDTime() const;
    SkillCDStartType GetCDStartType() const;
    int GetSkillIndenpendentCD() const;
    int GetIsShowSkillCD() const;
    int GetMultiStayTime() const;
    int GetMultiLockTime() const;
    SkillEnergyPointChargingTriggerType GetEnergyPointChargingTriggerType() const;
    SkillEnergyPointChargingDisplayType GetEnergyPointDisplayType() const;
    int GetInitEnergyPoint() const;
    int GetEnergyCd() const;
    int GetEnergyMax() const;
    SkillBeforeRollType GetSkillSkillBeforeRollType() const;
    int GetSkillBeforeRollTime() const;
    int GetSkillAtkTime() const;
    SkillCtrCastType GetSkillCtrCastTypeType() const;
    int GetSkillChatTime() const;
    SkillBeforeRollMoveFaceType GetSkillBeforeRollMoveFaceType() const;
    SkillPassiveBreakType GetPassiveBeakType() const;
    SkillAutoBreakType GetAuoBeakType() const;
    int GetAICastMinDistance() const;
    SkillAICastType GetAICastSkillType() const;
    SkillBattleCastType GetSkillBattleCastType() const;
    SkillCastMutexType GetSkillCastMutexType() const;
    int GetSkillCastMutexTypeTime() const;
    SkillLastTargetCondType GetLastTargetCondType() const;
    int GetSkillByPriority() const;
    bool IsCanCastNotTarget() const;
    bool GetSkillHasAtkRoll() const;
    bool GetSkillHasBeakAtkRoll() const;
    bool HaSkillChat() const;
    bool GetSkillChatCanCmdMove() const;
    bool IsCanBeTpBreak() const;
    // These return 0 or null for an index out of range.
    const ResSkillTargetCullExport* GetTargetCullExport(int index) const;
    const ResSkillTargetFilterExport* GetSkillTargetFilter(int index) const;
    int GetSkillPointParam(int index) const;
    const ResSkillCostExport* GetResSkillCost(int index) const;
    SkillAttkRollBuffType GetSkillAttkRollBuffType(int index) const;
    int GetSkillPhaseID(int index) const;
    int GetPassiveBuffID(int index) const;
    int GetTargetCullExportLen() const { return 2; }
    int GetSkillAttkRollBuffCnt() const { return 4; }
    int GetSkillPhaseID_Length() const { return 20; }

  private:
    bool IsAuto() const { return m_SkillRCastMode == SkillRCastMode::AUTO; }
    void ReadColumnsOfMode();  // and the other cached columns below

    // Cached, as they are read at every event and in every frame.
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
