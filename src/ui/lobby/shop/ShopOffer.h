#pragma once

#include <limits>
#include <string>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "player/ShopDataMgr.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

/// An offer that a screen shows, and how the player would pay for it.
class ShopOffer {
  public:
    /// False when there is no such offer, no row for it, or no way to pay.
    bool Set(const ShopDataMgr::Offer& offer);

    explicit operator bool() const { return m_Offer && m_Way >= 0; }
    const ShopData& Data() const { return *m_Offer; }
    const ShopBuyWayData& Way() const { return m_Offer->shopBuyWay[m_Way]; }
    const ResShopDescExport& Row() const { return *m_Row; }
    /// By what the server allows, which need not be what the row says.
    bool IsLimited() const { return m_Offer->limitCount < std::numeric_limits<int>::max(); }
    int Left() const;
    bool IsSoldOut() const { return Left() == 0; }
    /// The price with the picture of its money, or that it is free.
    void ShowPrice(engine::Image* money, engine::Text* price) const;
    /// What its price has lost, as shops write it.
    std::string DiscountText() const;
    /// Seconds until it can be bought again; 0 when it can.
    int WaitingTime() const;
    std::vector<UICommonAwardTipsData> Awards() const;

    /// Asks for it, or the player reads why not.
    void Buy(int num = 1, bool bSaveCount = false) const;

  private:
    ShopDataMgr::Offer m_Offer;
    const ResShopDescExport* m_Row = nullptr;
    int m_Way = -1;
};
