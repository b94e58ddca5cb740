/*
 * Declares the window that closes a battle, with its widgets, the battle record and the rows it
 * has made. OnOpen sets the record, and the private methods build on it.
 */
#pragma once

#include <vector>

#include "display/scene/BattleSettleParam.h"
#include "engine/controls/Controls.h"
#include "ui/battle/UIBattleResultRows.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"

/// Shows the result and the rewards of a battle. The player returns to the lobby from here.
class UIBattleResult : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }  // one button uses an attempt

  private:
    void ShowAdviceAfterDefeat();
    void OnClickBtnBackHall();
    void OnClickBtnDouble();
    void OnClickBtnAbyssAgain();
    // Needs the record in m_resultParam to be set.
    bool IsWon() const;

    engine::Ref<engine::Object> m_GoWinTitle, m_GoFailTitle, m_GoLost, m_TransResoultSkillContent,
        m_TransResoultRewardContent, m_GoNormalLevel, m_GoAbyssLevel;
    engine::Ref<engine::Button> m_BtnBackHall, m_BtnDouble, m_BtnAbyssBackHall, m_BtnAbyssAgain;
    engine::Ref<engine::Text> m_TxtDoubleLeftCnt, m_TxtAbyssAgain, m_TxtReached, m_TxtBroken,
        m_TxtBest, m_TxtStronger;
    // Filled in OnOpen, either whole from the parameter or with just the record.
    BattleResultParam m_resultParam;
    std::vector<engine::Ref<UIBattleResultSkillItem>> m_autoSkillItemList;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
    // Becomes true when the doubling is confirmed and from then on blocks a second request from
    // this window.
    bool bDoubleReward = false;
};
