#pragma once

#include <string>

#include "battle/Fwd.h"

/// Facade of a buff for screens and the display. Bound to its pooled buff while that exists.
class BuffExport {
  public:
    /// Called for each use of the pooled buff, so that nothing of the last one stays on display.
    void OnInit(Buff* buff);
    void OnUnInit();

    BattleActorExport* GetGiver() const;
    int GetBuffID() const;
    int GetBuffGroupID() const;
    int GetRemainContinueTime() const;  ///< in ms, like all times here
    int GetContinueTime() const;
    int GetStackAmount() const;
    int GetQualityType() const;
    BuffMergeType GetBuffMergeType() const;
    BuffPropertySubType GetBuffSubType() const;
    /// True when there is nothing to read.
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

    // Effects while the buff lasts, and each time it triggers
    void PlayAttachSkillFlow();
    void PlayTrigEffectSkillFlow();
    void StopAttachSkillFlow();
    void StopTrigEffectFlow();
    void StopAllSkillFlow();

  private:
    /// True when the buff has a giver and the display has room for its effect.
    bool IsShown() const;
    int Play(const std::string& flow) const;

    Buff* m_Buff = nullptr;
    int m_AttachSkillFlow = 0;  // the display's id of the effect; 0 while none runs
    int m_TrigEffectSkillFlow = 0;
    std::string m_TrigEffectFlowName;
    bool m_bShowTips = true;
};
