#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "player/PassCardDataMgr.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/controls/UIRedPoint.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

/// A level of a pass: its reward in each column that has one.
class UIBPAwardItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(MobaResDBMeta::PassCardType type, const PassCardTypeRunTimeData& pass,
                const PassCardLvRunTimeData& level);

  private:
    engine::Ref<engine::Text> m_TxtSubLv;
    engine::Ref<engine::Object> m_GoMask;
    std::array<engine::Ref<UICommonRewardItem>, 3> m_UICommonRewardItems;  // by column
};

/// The passes, one on each tab: the rewards of their levels, and two more columns for sale.
class UIBPMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;
    void Frame() override;

  private:
    using PassCardType = MobaResDBMeta::PassCardType;
    struct Tab {
        engine::Ref<engine::Object> button, selected, redPointParent;
        UIRedPointEntry redPoint;
    };

    void Choose(PassCardType type);
    void OnShowProgress(const PassCardTypeRunTimeData& pass);
    void OnShowLeftTime();
    void ScrollToFirstReward(const PassCardTypeRunTimeData& pass);
    void OnClickBtnClose();

    std::array<Tab, 3> m_Tabs;  // by PassCardType
    engine::Ref<engine::Text> m_TxtLeftTime, m_TxtBpLevel, m_TxtProgress;
    engine::Ref<engine::Slider> m_SliderBp;
    engine::Ref<engine::ScrollView> m_ScrollRect;
    engine::Ref<InfinityGridLayoutGroupNew> m_Infinity;
    engine::Ref<engine::Object> m_BtnClose, m_BtnOnKey;
    struct Offer {
        engine::Ref<engine::Object> lock, button;
        engine::Ref<engine::Text> price;
    };
    std::array<Offer, 2> m_Offers;  // for the second and the third column
    PassCardType m_CurPassCardType{};
    std::vector<PassCardDataMgr::Level> m_PassCardLvRunTimeDataList;
    int64_t m_ShownLeftTime = -1;
    bool m_IsNew = false;  // the player has not scrolled this page yet
};
