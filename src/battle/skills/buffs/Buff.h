#pragma once

#include <climits>
#include <memory>

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/skills/buffs/BuffAttrRecord.h"
#include "battle/skills/buffs/BuffParams.h"

/// All times are in ms, counted by the buff itself.
struct BuffRunTimeInfo {
    int m_iContinueTime = 0;  ///< from m_iStartTime on, including the delay
    int m_iStartTime = 0;     ///< time of the first start or the last merge
    int m_iStepTime = 0;      ///< since the first start
    int m_LastTrigEffectTime = 0;
    int m_iTotalEffectTrigerCnt = 0;  ///< triggers whose effects are still applied
    int m_iStackAmount = 0;           ///< layers

    void State(StateVisitor& visit) const;
};

/// Values that the buff's effects provide to other code.
struct BuffOutParam {
    int soulfetter_RangeMax = 250000;
    int soulfetter_DmgRatio = 5000;
    int lightGirlRSkillDmgImm = 5000;
    int dmgTransfer_RangeMax = 250000;
    int dmgTransfer_SummonResID = 0;
    int dmgTransfer_Ratio = 5000;
    int damgNumb_redDmg = 5000;
    int damgNumb_totalDmg = 0;
    BattleTeamType initTeamType{};  ///< the team to which a mind-controlled unit returns
    bool bIsNullTeamGroup = true;
    BattleTeamGroupType initTeamGroupType{};
    bool hasInitTeam = false;  ///< whether the three members above are set
    int fears = 0;             ///< number of applied fears; a buff without a giver applies none

    void State(StateVisitor& visit) const;
};

/// A shield. It absorbs damage of one type, or of all types.
struct BuffEffectDmgAbsorb {
    SkillDmgType damageType{};
    int remainDmgAbsorbValue = 0;

    BuffEffectDmgAbsorb();
};

/// A temporary state of a unit. Each trigger applies the effects of the buff's row; when the buff
/// ends, every application is undone once.
///
/// A pooled object, used from OnStart() to OnStop(). The manager keeps an ended buff until the end
/// of the frame, so loops over a unit's buffs must skip those with IsBuffEnd().
class Buff : public ILogic {
  public:
    static constexpr int m_MaxBuffVal = INT_MAX;  ///< an unlimited time

    Buff();
    void OnCreate() override;
    void OnDestory() override;
    /// Resets the object for its pool, without undoing effects.
    void OnClear();

    void OnStart(BattleActor* owner, const ResBuffDescExport* resBuffDesc,
                 const BuffInParam& buffInParam);
    void OnFixedUpdate(int escapeTime);
    void OnStop(BuffEndType type);

    /// Adds a layer and restarts the time.
    void StackBuff(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura);
    void ReplaceBuff(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura);
    void MergeBuffTime(const ResBuffDescExport* resBuffDesc);
    /// Adds a layer without restarting the time.
    void StackBuffBySelf();
    void RemoveBuffOneLayer();
    /// Sets the number of layers; below 1, ends the buff.
    void ChangeBuffLayer(int curLayer);

    void OnTrigBuffEffect(BuffEffectTrigType type, int param1 = 0, int param2 = 0);
    void OnBuffEvent(BuffEventTrigType type, const BuffEventInParam& param);

    /// Null when the buff has no giver, or the giver has returned to its pool.
    BattleActor* GetGiver() const;
    LegionType GetGiverLegionType() const { return m_GiverLegionType; }  ///< legion at first start
    BattleActor* GetOwner() const { return m_Owner; }
    bool IsBuffEnd() const;
    BUFFSTATUS GetBuffStatus() const { return m_iStatus; }

    int GetContinueTime() const { return m_BuffRunTimeInfo.m_iContinueTime; }
    int GetRemainContinueTime() const;
    int GetInterTime() const;
    int GetStackAmount() const { return m_BuffRunTimeInfo.m_iStackAmount; }
    int GetRemainDoAmount() const;

    /// The buff's row; an empty row before the first use and after OnClear().
    const ResBuffDescExport& GetBuffResData() const { return *m_BuffResData; }
    int GetBuffID() const;
    int GetBuffGroupID() const;
    BuffPropertyType GetBuffType() const;
    BuffPropertySubType GetBuffSubType() const;
    int GetQualityType() const;
    SkillDescType GetSkillDescType() const;

    const BuffRunTimeInfo& GetBuffRunTimeInfo() const { return m_BuffRunTimeInfo; }
    const BuffInParam& GetBuffInParam() const { return m_BuffInParam; }
    BuffOutParam& GetBuffOutParam() { return m_BuffOutParam; }
    BuffAttrRecord& GetBuffAttrRecord() { return m_BuffAttrRecord; }
    BuffEffectDmgAbsorb& GetBuffEffectDmgAbsorb() { return m_BuffEffectDmgAbsorb; }
    const BuffEffectDmgAbsorb& GetBuffEffectDmgAbsorb() const { return m_BuffEffectDmgAbsorb; }
    BuffExport* GetBuffExport() const { return m_BuffExport.get(); }

    void State(StateVisitor& visit) const;

  private:
    void DoAddBuff(int dura);
    void OnReset();
    /// Merges: undoes the effects and restarts the time.
    void Renew(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura);
    /// Changes the number of layers and reapplies the effects.
    void ChangeLayers(int layers);
    int CalContinueTime(int delay, int dura) const;
    int CalBattleEffectToBuffTime(int continueTime) const;

    bool IsTimeTriggered() const;
    /// Returns the number of due triggers; -1 during the delay.
    int CountDueTriggers();
    bool IsTriggeredBy(BuffEffectTrigType type, int param1, int param2) const;

    void TrigerBuffEffect();
    void Apply(BUFFACTION action);
    void RevertOnce(bool notifyDisplay);
    void EndAllBuffEffect();
    void ClearBuffEffect();
    void ReSetBuffEffect();
    void ReCalBuffEffect();
    void ApplyAtOnce();

    InstHandle<BattleActor> m_Giver;
    LegionType m_GiverLegionType{};
    BattleActor* m_Owner = nullptr;
    BuffInParam m_BuffInParam;
    BuffOutParam m_BuffOutParam;
    const ResBuffDescExport* m_BuffResData;
    std::shared_ptr<BuffExport> m_BuffExport;
    BuffRunTimeInfo m_BuffRunTimeInfo;
    BUFFSTATUS m_iStatus{};
    BuffAttrRecord m_BuffAttrRecord;
    BuffEffectDmgAbsorb m_BuffEffectDmgAbsorb;

    // An effect can end its own buff or change its layers before the effects after it are applied.
    int m_AppliedSlots;      // effects applied by the latest trigger
    int m_Applications = 0;  // number of times that effects were applied or undone
    bool m_IsEnding = false;
};
