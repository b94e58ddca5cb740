#pragma once

#include <string>

#include "battle/Names.h"

/// How screens and the display see a buff. Bound to its pooled buff for as long as that exists.
class BuffExport {
  public:
    /// Anew for each buff that the object becomes: nothing stays of what was shown of the last one.
    void OnInit(Buff* buff);
    void OnUnInit();

    BattleActorExport* GetGiver() const;
    int GetBuffID() const;
    int GetBuffGroupID() const;
    int GetRemainContinueTime() const;  ///< ms, as all times here
    int GetContinueTime() const;
    int GetStackAmount() const;
    int GetQualityType() const;
    BuffMergeType GetBuffMergeType() const;
    BuffPropertySubType GetBuffSubType() const;
    /// There is nothing to read.
    bool IsDataNull() const;
    bool IsShowContinueTime() const;
    int GetStepTime() const;
    int GetTotalEffectTrigerCnt() const;
    int GetRemainDmgAbsorbValue() const;
    SkillDmgType GetDmgAbsorbDamageType() const;
    BUFFSTATUS GetBuffStatus() const;
    LegionType GetGiverLegionType() const;
    void SetShowTips(bool val) { m_bShowTips = val; }
    bool GetShowTips() const { return m_bShowTips; }

    // What is shown while the buff lasts, and at each of its triggers
    void PlayAttachSkillFlow();
    void PlayTrigEffectSkillFlow();
    void StopAttachSkillFlow();
    void StopTrigEffectFlow();
    void StopAllSkillFlow();

  private:
    /// Somebody gave it, and the display has room for it.
    bool IsShown() const;
    int Play(const std::string& flow) const;

    Buff* m_Buff = nullptr;
    int m_AttachSkillFlow = 0;  // the display's number for it; 0 while none runs
    int m_TrigEffectSkillFlow = 0;
    std::string m_TrigEffectFlowName;
    bool m_bShowTips = true;
};
