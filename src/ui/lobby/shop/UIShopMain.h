#pragma once

#include <array>
#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Toggle.h"
#include "ui/lobby/GuideNodeEntry.h"
#include "ui/lobby/shop/ShopOffer.h"
#include "ui/widgets/UICommonRewardItem.h"
#include "ui/widgets/UICurrencyBarWidget.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

class ResRechargeDescExport;

/// Packs that are unlocked by winning stages, shown one at a time.
class UIShopMainLevelGiftWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offers* offers);

  private:
    void OnShowLevelGift();
    void MoveSelection(int steps);

    engine::Ref<engine::Object> m_TransRewardContent, m_BtnLeft, m_BtnRight, m_BtnBuy, m_GoBuyLimit;
    engine::Ref<engine::Text> m_TxtLevelGiftTitle, m_TxtRebate, m_TxtBuyPrice;
    engine::Ref<engine::Image> m_ImgBuy;
    std::vector<engine::Ref<UICommonRewardItem>> m_UICommonRewardItems;
    ShopDataMgr::Offers m_DataList;
    int m_curIndex = 0;
    ShopOffer m_Offer;
};

/// One kind of box, with buttons for a free one, for one and for ten.
class UIShopBoxWidget : public UIWidget {
  public:
    using ShopSheet = MobaResDBMeta::ShopSheet;

    void Bind(UIBinder& ui) override;
    void OnShow(ShopSheet sheet);

  private:
    struct Button {
        engine::Ref<engine::Object> button;
        engine::Ref<engine::Image> money;
        engine::Ref<engine::Text> price;
        ShopOffer offer;
    };
    void OnShowHeader();
    void OnClickBuy(size_t index);

    engine::Ref<engine::Text> m_TxtBoxTips, m_TxtBoxTip2, m_TxtNextFree;
    engine::Ref<engine::Object> m_BtnTips;
    std::array<Button, 3> m_Buttons;
    ShopSheet m_Sheet{};
    GuideNodeEntry m_ShopGuideEntry;
};

/// An amount of Pearls for real money.
class UIShopMainDiamondItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ResRechargeDescExport& row);

  private:
    engine::Ref<engine::Text> m_TxtName, m_TxtNum, m_TxtMoney, m_TxtFirstExtAdd;
    engine::Ref<engine::Image> m_ImgIcon;
    engine::Ref<engine::Object> m_BtnBuy, m_GoFirstPayFlag;
    const ResRechargeDescExport* m_data = nullptr;
};

/// Goods for the game's currencies.
class UIShopMainCommonItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offer& offer);
    void Frame() override;

  private:
    void UpdateBtnState();

    engine::Ref<engine::Text> m_TxtName, m_TxtLimitBuyNum, m_TxtNum, m_TxtMoney, m_TxtHasReward,
        m_TxtDiscount;
    engine::Ref<engine::Image> m_ImgIcon, m_ImgMoney;
    engine::Ref<engine::Object> m_BtnBuy, m_BtnBuyGray, m_BtnAdvBuy, m_GoDiscount;
    ShopOffer m_Offer;
    int m_ShownWait = -1;
};

/// A list of goods for the game's currencies; hidden while it is empty.
class UIShopGoodsWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offers* offers);

  private:
    engine::Ref<engine::Object> m_TransContent;
    std::vector<engine::Ref<UIShopMainCommonItemWidget>> m_Items;
};

/// The shop page of the lobby: boxes, packs, materials, Pearls and Gold in one list.
class UIShopMain : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    using ShopSheet = MobaResDBMeta::ShopSheet;

    void OnShowAll();
    void OnOffersChanged(ShopSheet sheet);
    void OnShowSheet(ShopSheet sheet);
    void OnShowBoxes();
    void OnShowDiamonds();

    std::array<engine::Ref<UICurrencyBarWidget>, 5> m_UICurrencyBarWidgets;
    engine::Ref<UIShopMainLevelGiftWidget> m_UIShopMainLevelGiftWidget;
    engine::Ref<UIShopBoxWidget> m_UIShopMainNormalBoxWidget, m_UIShopMainPrefectBoxWidget,
        m_UIShopMainCangpinBoxWidget;
    engine::Ref<engine::Object> m_TransItemConent;
    engine::Ref<UIShopGoodsWidget> m_UIShopMainMaterialWidget, m_UIShopMainGoldWidget;
    std::vector<engine::Ref<UIShopMainDiamondItem>> m_UIShopMainDiamondItems;
};

/// A line about the contents of a box.
class UIShopBoxTipsItem : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(int languageID);

  private:
    engine::Ref<engine::Text> m_TxtDesc, m_TxtDescParam;
};

/// The contents of a kind of box and their odds. The parameter is its ShopSheet.
class UIShopBoxTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void OnOpen() override;

  private:
    void OnShowShopSheetTips(MobaResDBMeta::ShopSheet sheet);

    engine::Ref<engine::Object> m_BtnBack, m_BtnQuit, m_TransItemContent;
    engine::Ref<engine::Toggle> m_TogNormalBox, m_TogPerfectBox;
    std::vector<engine::Ref<UIShopBoxTipsItem>> m_UIShopBoxTipsItems;
};
