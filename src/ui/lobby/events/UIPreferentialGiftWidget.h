#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "ui/lobby/events/ActivityPage.h"
#include "ui/lobby/shop/ShopOffer.h"
#include "ui/widgets/UICommonRewardItem.h"

/// A pack, for sale or free.
class UIPreferentialGiftItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offer& offer);

  private:
    ShopOffer m_Offer;
    engine::Ref<engine::Text> m_TxtTitle, m_TxtDiscount, m_TxtLimitBuy, m_TxtResume;
    engine::Ref<engine::Image> m_ImgResume, m_BtnReward, m_BtnAdvBuy, m_BtnBuyFree;
    engine::Ref<engine::Object> m_GoDiscount, m_TransRewardParent;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItems;
};

/// Daily, weekly and monthly packs, with a tab for each.
class UIPreferentialGiftWidget : public ActivityPage {
  public:
    UIPreferentialGiftWidget();
    void Bind(UIBinder& ui) override;
    void OnShow() override;
    /// Called when the server has sent the offers or confirmed a purchase.
    void OnFreshShopSheetData();

  private:
    struct Tab {
        engine::Ref<engine::Object> button, selected;
    };
    void OnShowShopSheet(MobaResDBMeta::ShopSheet sheet);

    std::array<Tab, 3> m_Tabs;
    engine::Ref<engine::Object> m_TransParent;
    MobaResDBMeta::ShopSheet m_CurShopSheet;
    std::vector<engine::Ref<UIPreferentialGiftItem>> m_UIPreferentialGiftItemList;
};
