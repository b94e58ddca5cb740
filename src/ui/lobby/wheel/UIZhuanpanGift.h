/*
 * Declares the window that sells packs for the wheel and the widget for one pack. A widget is
 * reused for either kind of pack, so its two OnShow methods must each reset what the other has
 * set.
 */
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

class ResZhuanpanGiftDescExport;

/// A pack for the game's currency, for a video or for real money.
class UIZhuanpanGiftItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offer& offer);
    void OnShow(const ResZhuanpanGiftDescExport& gift);

  private:
    // Shows how many of `limit` packs are bought; a limit of 0 means there is none.
    void OnShowLimit(int bought, int limit);
    void OnClickBuy();

    engine::Ref<engine::Text> m_TxtTitle, m_TxtLimit, m_TxtResume;
    engine::Ref<engine::Image> m_ImgResume;
    engine::Ref<engine::Object> m_BtnGetReward, m_BtnGoForward, m_TransAwardParent;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItemList;
    ShopOffer m_Offer;
    // Points into the table and is null while the widget shows a shop offer; OnClickBuy picks the
    // way to pay by it.
    const ResZhuanpanGiftDescExport* m_GiftDesc = nullptr;  // for real money
    // Read only while m_GiftDesc is set; 0 if the pack has no recharge row.
    int m_RechargeID = 0;
};

/// Sells packs that contain Spin Tokens.
class UIZhuanpanGift : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;
    void Frame() override;

  private:
    void OnShowMoney();
    void OnShowGifts();

    engine::Ref<engine::Object> m_BtnCloseBg, m_BtnClose, m_TransTaskItemParent, m_Template;
    engine::Ref<engine::Text> m_TxtTime;
    std::array<engine::Ref<UICurrencyBarWidget>, 2> m_UICurrencyBarWidgets;
    std::vector<engine::Ref<UIZhuanpanGiftItemWidget>> m_UIZhuanpanGiftItemWidgets;
};
