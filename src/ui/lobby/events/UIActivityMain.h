#pragma once

#include <array>

#include "ui/lobby/events/UIPreferentialGiftWidget.h"
#include "ui/lobby/events/UIRechargeWidgets.h"
#include "ui/lobby/events/UISevenDayWidget.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"

/// Rewards for topping up (by day and in total), gifts and the check-in, with a tab for each. It
/// fills the screen, and shows the lobby again when it closes.
class UIActivityMain : public UIIWindow {
  public:
    enum UIActivityLabelType { UIDayRecharge, UITotleRecharge, UIPreferentialGift, UISevenDay };

    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_curUIActivityLabelType = UIDayRecharge; }
    void OnShow() override;

  private:
    struct Tab {
        engine::Ref<engine::Object> button, selected, redPointParent;
        UIRedPointEntry redPoint;
    };
    void OnShowUIActivity(UIActivityLabelType type);
    void OnShowActivityRedPoint();
    void OnShowCurrencyBar();
    void OnClickBtnClose();

    engine::Ref<UIDayRechargeWidget> m_UIDayRechargeWidget;
    engine::Ref<UITotleRechargeWidget> m_UITotleRechargeWidget;
    engine::Ref<UIPreferentialGiftWidget> m_UIPreferentialGiftWidget;
    engine::Ref<UISevenDayWidget> m_UISevenDayWidget;
    UIActivityLabelType m_curUIActivityLabelType = UIDayRecharge;
    std::array<Tab, 4> m_Tabs;  // by UIActivityLabelType
    std::array<engine::Ref<UICurrencyBarWidget>, 3> m_UICurrencyBarWidgets;
    engine::Ref<engine::Object> m_GoCommonBg, m_GoSevenDayBg, m_BtnClose;
};
