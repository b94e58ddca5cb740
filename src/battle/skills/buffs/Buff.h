#pragma once

#include <climits>
#include <memory>

#include "base/ILogic.h"
#include "battle/Names.h"
#include "battle/skills/buffs/BuffAttrRecord.h"
#include "battle/skills/buffs/BuffParams.h"

/// All times in ms, counted by the buff itself.
struct BuffRunTimeInfo {
    int m_iContinueTime = 0;  ///< from m_iStartTime on, delay included
    int m_iStartTime = 0;     ///< the first start, or the last merge
    int m_iStepTime = 0;      ///< since the first start
    int m_LastTrigEffectTime = 0;
    int m_iTotalEffectTrigerCnt = 0;  ///< triggers whose effects have not been taken back
    int m_iStackAmount = 0;           ///< layers

    void State(StateVisitor& visit) const;
};

/// What effects of the buff leave for others to read.
struct BuffOutParam {
    int soulfetter_RangeMax = 250000;
    int soulfetter_DmgRatio = 5000;
    int lightGirlRSkillDmgImm = 5000;
    int dmgTransfer_RangeMax = 250000;
    int dmgTransfer_SummonResID = 0;
    int dmgTransfer_Ratio = 5000;
    int damgNumb_redDmg = 5000;
    int damgNumb_totalDmg = 0;
    BattleTeamType initTeamType{};  ///< where a mind-controlled unit goes back to
    bool bIsNullTeamGroup = true;
    BattleTeamGroupType initTeamGroupType{};
    bool isHomeKnown = false;  ///< the three above say where
    int fears = 0;             ///< applied; without a giver there is nobody to be afraid of

    void State(StateVisitor& visit) const;
};

/// A shield. It takes damage of its own type only, unless it takes all.
struct BuffEffectDmgAbsorb {
    SkillDmgType damageType{};
    int remainDmgAbsorbValue = 0;

    BuffEffectDmgAbsorb();
};

/// A state that somebody put on a unit for a time. Each trigger applies the row's effects; whatever
/// ends the buff takes back every application once.
///
/// A pooled object: OnStart begins a life, OnStop ends it. The manager keeps an ended buff to the
/// end of the frame, so whoever walks a unit's buffs passes over those with IsBuffEnd().
class Buff : public ILogic {
  public:
    static constexpr int m_MaxBuffVal = INT_MAX;  ///< a time that never passes

    Buff();
    void OnCreate() override;
    void OnDestory() override;
    /// For the pool, without taking effects back.
    void OnClear();

    void OnStart(BattleActor* owner, const ResBuffDescExport* resBuffDesc,
                 const BuffInParam& buffInParam);
    void OnFixedUpdate(int escapeTime);
    void OnStop(BuffEndType type);

    /// One layer more, and the time anew.
    void StackBuff(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura);
    void ReplaceBuff(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura);
    void MergeBuffTime(const ResBuffDescExport* resBuffDesc);
    /// One layer more, the time running on.
    void StackBuffBySelf();
    void RemoveBuffOneLayer();
    /// Below 1 the buff ends.
    void ChangeBuffLayer(int curLayer);

    void OnTrigBuffEffect(BuffEffectTrigType type, int param1 = 0, int param2 = 0);
    void OnBuffEvent(BuffEventTrigType type, const BuffEventInParam& param);

    /// None when it has gone back to its pool.
    BattleActor* GetGiver() const;
    LegionType GetGiverLegionType() const { return m_GiverLegionType; }  ///< at the first start
    BattleActor* GetOwner() const { return m_Owner; }
    bool IsBuffEnd() const;
    BUFFSTATUS GetBuffStatus() const { return m_iStatus; }

    int GetContinueTime() const { return m_BuffRunTimeInfo.m_iContinueTime; }
    int GetRemainContinueTime() const;
    int GetInterTime() const;
    int GetStackAmount() const { return m_BuffRunTimeInfo.m_iStackAmount; }
    int GetRemainDoAmount() const;

    /// The row; one full of zeros while the buff is pooled.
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
    /// A merge: takes the effects back and lets the time begin anew.
    void Renew(BattleActor* giver, const ResBuffDescExport* resBuffDesc, int dura);
    /// Another count of layers: the effects are reckoned anew.
    void ChangeLayers(int layers);
    int CalContinueTime(int delay, int dura) const;
    int CalBattleEffectToBuffTime(int continueTime) const;

    bool IsTimeTriggered() const;
    /// -1 while the delay lasts.
    int CountDueTriggers();
    bool IsTriggeredBy(BuffEffectTrigType type, int param1, int param2) const;

    void TrigerBuffEffect();
    void Apply(BUFFACTION action);
    void TakeBackOnce(bool tellDisplay);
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

    // An effect can end its own buff or change its layers, while those after it are not applied.
    int m_AppliedSlots;      // of the newest trigger
    int m_Applications = 0;  // begun or taken back
    bool m_IsEnding = false;
};
