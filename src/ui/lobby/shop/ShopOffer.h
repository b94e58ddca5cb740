#pragma once

#include <limits>
#include <optional>
#include <string>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/controls/TapPause.h"
#include "player/ShopDataMgr.h"
#include "ui_framework/dialogs/UICommonAwardTipsParam.h"

/// An offer on a screen, and how the player can pay for it.
class ShopOffer {
  public:
    /// Returns false when the offer is null, has no table row or cannot be paid for.
    bool Set(const ShopDataMgr::Offer& offer);
    /// Also hides the offer's entry in a list if the result is false. An offer that is added while
    /// the client runs has no table row until the client restarts.
    bool SetOrHide(const ShopDataMgr::Offer& offer, engine::Object& entry);

    explicit operator bool() const { return m_Offer && m_BuyWay >= 0; }
    const ShopData& Data() const { return *m_Offer; }
    const ShopBuyWayData& BuyWay() const { return m_Offer->shopBuyWay[m_BuyWay]; }
    const ResShopDescExport& Row() const { return *m_Row; }
    /// Uses the limit of the server, which may differ from the table.
    bool IsLimited() const { return m_Offer->limitCount < std::numeric_limits<int>::max(); }
    int Left() const;
    bool IsSoldOut() const { return Left() == 0; }
    /// Shows the price and its currency, or that the offer is free.
    void ShowPrice(engine::Image* money, engine::Text* price) const;
    /// The discount as shops write it, such as "-20%".
    std::string DiscountText() const;
    /// Seconds until it can be bought again; 0 when it can.
    int WaitingTime() const;
    std::vector<UICommonAwardTipsData> Awards() const;

    /// False for a moment after the offer or its price has changed by itself: the player may have
    /// meant what was shown before.
    bool AcceptsTaps() const;
    /// Buys the offer, or tells the player why it is not possible and returns false. `bSaveCount`
    /// uses purchases saved from earlier days. Does nothing if the offer does not accept taps.
    bool Buy(int num = 1, bool bSaveCount = false) const;

  private:
    /// What the player sees of the offer. All 0 while there is none.
    struct Shown {
        int id = 0, buyCount = 0, saveCount = 0;
        MobaResDBMeta::MoneyType money{};
        int price = 0;
        bool operator==(const Shown&) const = default;
    };
    void IgnoreTapsAfterChange();

    ShopDataMgr::Offer m_Offer;
    const ResShopDescExport* m_Row = nullptr;
    int m_BuyWay = -1;
    std::optional<Shown> m_Shown;
    engine::TapPause m_TapPause;
};
