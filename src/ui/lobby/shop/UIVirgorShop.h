#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "ui/lobby/shop/ShopOffer.h"
#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIWidget.h"

/// One offer of Lamp Oil.
class UIVirgorShopItemWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    void OnShow(const ShopDataMgr::Offer& offer);

  private:
    engine::Ref<engine::Text> m_TxtName, m_TxtLimitNum, m_TxtPrice, m_TxtHasReward;
    engine::Ref<engine::Image> m_ImgIcon, m_ImgMoney;
    engine::Ref<engine::Object> m_BtnBuy, m_BtnBuyGray, m_BtnAdvBuy;
    ShopOffer m_Offer;
};

/// Sells Lamp Oil. Purchases missed on other days can be made later, in a separate view.
class UIVirgorShop : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;
    void Created() override;
    void OnOpen() override { m_bOpenSubViewFlag = false; }
    void OnShow() override;
    bool IgnoresEarlyTaps() const override { return true; }

  private:
    void OnShowVirgorShopView();
    void OnShowMissVirgorShopView(bool open);
    void OnShowBuyMissVirgorResume();
    void Choose(int count);

    engine::Ref<engine::Object> m_BtnClose, m_BtnQuit, m_BtnForward, m_TransVirgorItemParent,
        m_Template, m_GoView2, m_BtnQuitSubView, m_BtnBuyMissVirgor, m_BtnBuyMissVirgorGray,
        m_BtnMissVirgorSub, m_BtnMissVirgorAdd;
    engine::Ref<engine::Text> m_TxtSaveBuyCnt, m_TxtMissVirgorName, m_TxtMissVirgorLeftNum,
        m_TxtBuyMissVirgorMoneyValue, m_TxtBuyMissVirgorNum;
    engine::Ref<engine::Image> m_ImgMissVirgorIcon, m_ImgBuyMissVirgorMoneyType;
    std::vector<engine::Ref<UIVirgorShopItemWidget>> m_UIVirgorShopItemWidgets;
    ShopOffer m_SaveVirgorShopData;  // the offer whose missed purchases are saved
    int m_MaxSaveCnt = 0;            // missed purchases that can still be made
    int m_CurUseSaveCnt = 0;         // how many of them the player has chosen
    bool m_bOpenSubViewFlag = false;
};
