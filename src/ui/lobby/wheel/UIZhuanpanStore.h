#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui/lobby/shop/ShopOffer.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// An item that is exchanged for Charts.
class UIZhuanpanStoreItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offer& offer);

  private:
    std::array<engine::Ref<UICommonRewardItem>, 1> m_Reward;
    engine::Ref<engine::Text> m_TxtName, m_TxtLimit, m_TxtResume;
    engine::Ref<engine::Image> m_ImgResume;
    engine::Ref<engine::Object> m_BtnGetReward;
    ShopOffer m_Offer;
};

/// Exchanges the Charts that are won at the wheel.
class UIZhuanpanStore : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;

  private:
    void OnShowMoney();

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_TransItemParent, m_Template;
    engine::Ref<UICurrencyBarWidget> currencyBarWidget;
    std::vector<engine::Ref<UIZhuanpanStoreItemWidget>> m_Items;
};

/// Sells Spin Tokens, any number at once.
class UIZhuanpanCoinStore : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override;
    void OnShow() override;

  private:
    /// The most that the player can buy, but at least one: the shop then says why not.
    int MaxCount() const;
    void Choose(int64_t count);

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnQuit, m_BtnBuy, m_BtnSub, m_BtnAdd, m_BtnAddMax;
    engine::Ref<engine::Text> m_TxtItemName, m_TxtLeftLimitNum, m_TxtBuyValue, m_TxtBuyNum;
    engine::Ref<engine::Image> m_ImgItemIcon, m_ImgBuyIcon;
    ShopOffer m_Offer;
    int m_CurCnt = 1;
};
