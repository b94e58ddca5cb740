#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/Toggle.h"
#include "player/FirstRechargeDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

/// One of the three Starter packs: its price, and its rewards on three login days.
class FirstRechargeWidget : public UIWidget {
  public:
    using Grade = FirstRechargeGradeType;

    void Bind(UIBinder& ui) override;
    void OnShow(Grade grade);

  private:
    void OnClickBtnBuy();

    engine::Ref<engine::Object> m_BtnBuy;
    engine::Ref<engine::Text> m_TxtBuy;
    std::array<engine::Ref<engine::Object>, 3> m_Days;
    std::array<std::vector<engine::Ref<UICommonRewardItem>>, 3> m_Rewards;
    Grade m_Grade = Grade::One;
};

/// The Starter packs, which can be bought once each.
class UI1stCharge : public UIIWindow {
  public:
    using Grade = FirstRechargeGradeType;

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }  // most taps would close it unread

    /// Returns a pack with a reward to claim, or else the one after a finished pack.
    static Grade FirstGrade(const FirstRechargeDataMgr& packs);

  private:
    struct Tab {
        engine::Ref<engine::Object> button, selected, redPointParent;
        engine::Ref<engine::Text> money;
        UIRedPointEntry redPoint;
    };
    void OnShowGrade(Grade grade);

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit;
    engine::Ref<FirstRechargeWidget> m_Panel;
    std::array<Tab, 3> m_Tabs;
    Grade m_CurGradeType = Grade::One;
};
