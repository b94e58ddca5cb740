/*
 * Builds the month card window from three levels: the window holds two cards, and a card holds a
 * list of privileges. Drawing runs down the same path, as each OnShow() calls that of the level
 * below with a card type or an authority number.
 */
#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "player/MonthCardDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// A privilege of a card.
class UIMonthlyCardPowerWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int authority);

  private:
    engine::Ref<engine::Text> m_TxtName;
};

/// One of the two month cards: its rewards, its privileges and its price.
class UIMonthlyCardWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(MonthCardDataMgr::MonthCardType type);

  private:
    engine::Ref<engine::Object> m_TransQuicklyRewardContent, m_TransDayRewardContent, m_EachDay,
        m_TransPowerItemParent, m_PowerTemplate, m_BtnRecharge;
    engine::Ref<engine::Text> m_TxtTime, m_TxtRecharge;
    std::vector<engine::Ref<UICommonRewardItem>> m_Quickly, m_Day;
    std::vector<engine::Ref<UIMonthlyCardPowerWidget>> m_Powers;
    // Points into the card data and is not owned. Null until OnShow() finds a row; the recharge
    // button reads it later, so the row must outlive the drawing.
    const ResMonthCardDescExport* m_Row = nullptr;
};

class UIMonthlyCardMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit;
    engine::Ref<UIMonthlyCardWidget> m_Super, m_Welfare;
};
