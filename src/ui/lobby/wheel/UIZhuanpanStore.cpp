/*
 * Runs two shop windows on top of ShopDataMgr's offer lists and ShopOffer. The first lists the
 * offers of the exchange sheet, one widget per offer, and each widget buys its own offer. The
 * second sells only the first offer of the token sheet, in a quantity that the player picks. Both
 * redraw when the shop list arrives or a purchase succeeds, so their OnShow must cope with being
 * called repeatedly and with a list that is not there yet.
 */
#include "ui/lobby/wheel/UIZhuanpanStore.h"

#include <algorithm>
#include <limits>

#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/Ids.h"
#include "texts/Wheel.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/texts/TextOf.h"

using enum MobaResDBMeta::ShopSheet;

namespace {

// May return null, so callers check the result before they use it.
const ShopDataMgr::Offers* OffersOf(MobaResDBMeta::ShopSheet sheet) {
    return PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetShopDataByShopType(sheet);
}

}  // namespace

void UIZhuanpanStore::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", [this] { Close(); });
    ui(m_TransItemParent, "chuangkou/sc/Viewport/m_TransItemParent");
    ui(m_Template, "chuangkou/sc/Viewport/m_TransItemParent/UIZhuanpanStoreItemWidget");
    ui(currencyBarWidget, "chuangkou/UICurrencyBarWidget");
}

void UIZhuanpanStore::Created() {
    using namespace UIMsgIDDef;
    // A change of money redraws only the currency bar and leaves the item list alone.
    RedrawOn(&UIZhuanpanStore::OnShowMoney, SyncMoneyNotify);
    RedrawOn(&UIZhuanpanStore::OnShow, ON_FETCHSHOPDATALIST_RSP, ON_SHOPBUYITEMSUCCESS_RSP,
             ON_PAYRECHARGEINGO_NOTIFY);
}

void UIZhuanpanStore::OnShow() {
    // Without a list an empty one is shown, so the window opens with no entries and fills when the
    // list is fetched.
    const auto* offers = OffersOf(SHOPSHEET_ZHUANPANEXCHANGE);
    ShowEntries(m_TransItemParent, m_Template, m_Items, offers ? *offers : ShopDataMgr::Offers(),
                [](UIZhuanpanStoreItemWidget& item, const auto& offer) { item.OnShow(offer); });
    OnShowMoney();
}

void UIZhuanpanStore::OnShowMoney() {
    currencyBarWidget->OnShow(Ids::Items::Chart);
}

void UIZhuanpanStoreItemWidget::Bind(UIBinder& ui) {
    ui(m_Reward, "m_TransRewardParent");
    ui(m_TxtName, "m_TxtName");
    ui(m_TxtLimit, "m_TxtLimit");
    ui(m_BtnGetReward, "m_BtnGetReward", [this] { m_Offer.Buy(); });
    ui(m_ImgResume, "m_BtnGetReward/m_ImgResume");
    ui(m_TxtResume, "m_BtnGetReward/m_TxtResume");
}

void UIZhuanpanStoreItemWidget::OnShow(const ShopDataMgr::Offer& offer) {
    // The row and the price are read only after the offer has been accepted. The offer itself may
    // be null, in which case the log gives 0 as its ID.
    if (!m_Offer.SetOrHide(offer, *Owner()))
        return LogUtils::LogError("The wheel's store cannot sell {0}", offer ? offer->id : 0);
    m_TxtName->SetText(m_Offer.Row().GetName());
    EngineUtils::SetActive(m_TxtLimit.Get(), m_Offer.IsLimited());
    m_TxtLimit->SetText(TextOf(Texts::WheelLimit, offer->buyCount, offer->limitCount));
    UISpriteUtils::SetMontySprite(m_ImgResume, m_Offer.BuyWay().moneyType);
    m_TxtResume->SetText(std::to_string(m_Offer.BuyWay().discountPrice));
    EngineUtils::SetGray(m_BtnGetReward->Get<engine::Image>(), m_Offer.IsSoldOut());
    // Only the first item of an offer is pictured. An offer without items leaves the reward widget
    // untouched.
    if (!offer->shopItems.empty()) {
        const ShopDataItem& item = offer->shopItems.front();
        m_Reward[0]->OnShow({.awardID = item.tid, .awardNum = item.num}, 1);
    }
}

// --- Spin Tokens ---

void UIZhuanpanCoinStore::Bind(UIBinder& ui) {
    const std::string window = "chuangkou/";
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnQuit, window + "m_BtnQuit", [this] { Close(); });
    ui(m_TxtItemName, window + "m_TxtItemName");
    ui(m_ImgItemIcon, window + "m_ImgItemIcon");
    ui(m_TxtLeftLimitNum, window + "m_TxtLeftLimitNum");
    ui(m_BtnBuy, window + "m_BtnBuy", [this] {
        // The quantity falls back to 1 only if Buy returns true; otherwise the player's choice
        // stays.
        if (m_Offer.Buy(m_CurCnt)) Choose(1);
    });
    ui(m_ImgBuyIcon, window + "m_BtnBuy/m_ImgBuyIcon");
    ui(m_TxtBuyValue, window + "m_BtnBuy/m_TxtBuyValue");
    ui(m_TxtBuyNum, window + "m_TxtBuyNum");
    ui(m_BtnSub, window + "m_BtnSub", [this] { Choose(m_CurCnt - 1); });
    // Widened before adding, because the quantity can reach the largest int when the offer has
    // neither a limit nor a price, and one more would overflow.
    ui(m_BtnAdd, window + "m_BtnAdd", [this] { Choose(int64_t{m_CurCnt} + 1); });
    // Asks for more than can be had and relies on Choose to cut it down to MaxCount.
    ui(m_BtnAddMax, window + "m_BtnAddMax", [this] { Choose(std::numeric_limits<int>::max()); });
}

void UIZhuanpanCoinStore::Created() {
    // The list may arrive after the window has opened.
    RedrawOn(&UIZhuanpanCoinStore::OnShow, UIMsgIDDef::ON_FETCHSHOPDATALIST_RSP,
             UIMsgIDDef::ON_SHOPBUYITEMSUCCESS_RSP);
}

void UIZhuanpanCoinStore::OnOpen() {
    // Resets the quantity on opening. OnShow doesn't, as it also runs as a redraw while the player
    // is choosing.
    m_CurCnt = 1;
}

void UIZhuanpanCoinStore::OnShow() {
    const auto* offers = OffersOf(SHOPSHEET_ZHUANPANCOIN);
    // A missing or empty list is passed on as null, which clears the way for one check of hasOffer
    // below.
    const bool hasOffer = m_Offer.Set(offers && !offers->empty() ? offers->front() : nullptr);
    EngineUtils::SetActive(m_ImgItemIcon.Get(), hasOffer);
    EngineUtils::SetActive(m_BtnBuy, hasOffer);
    if (!hasOffer) {
        // A list that hasn't arrived or is empty is a normal state; only an offer that is present
        // but could not be set is logged.
        if (offers && !offers->empty())
            LogUtils::LogError("UIZhuanpanCoinStore.m_ResShopDescExport is null:{0}",
                               offers->front()->id);
        return;
    }
    m_TxtItemName->SetText(m_Offer.Row().GetName());
    UISpriteUtils::SetGoodsIconSprite(m_ImgItemIcon, m_Offer.Row().GetShopItems(0)->iID());
    EngineUtils::SetActive(m_TxtLeftLimitNum.Get(), m_Offer.Row().nLimitCount() > 0);
    UISpriteUtils::SetMontySprite(m_ImgBuyIcon, m_Offer.BuyWay().moneyType);
    EngineUtils::SetGray(m_BtnBuy->Get<engine::Image>(), m_Offer.IsSoldOut());
    // Passes the current quantity through the limits again, since a purchase or a new list may
    // have lowered them, and refreshes the texts that depend on it.
    Choose(m_CurCnt);
}

// Needs a valid offer, which Choose checks first. With 8 left, a price of 60 and 250 in hand, the
// result is min(8, 250 / 60) = 4.
int UIZhuanpanCoinStore::MaxCount() const {
    const int price = m_Offer.BuyWay().discountPrice;
    const bool isLimited = m_Offer.Row().nLimitCount() > 0;
    int max = isLimited ? m_Offer.Left() : std::numeric_limits<int>::max();
    // The test keeps a price of 0 from dividing by zero; such an offer is bounded by its limit
    // alone.
    if (price > 0) max = std::min(max, UIMainContext::GetMoney(m_Offer.BuyWay().moneyType) / price);
    // Choose clamps between 1 and this value, and a clamp needs an upper bound that is not below
    // the lower one.
    return std::max(max, 1);
}

// The one place where buttons and redraws set the quantity, so it stays between 1 and MaxCount.
// Requests out of range are welcome: 0 from the minus button becomes 1.
void UIZhuanpanCoinStore::Choose(int64_t count) {
    if (!m_Offer) return;
    const int max = MaxCount();
    m_CurCnt = static_cast<int>(std::clamp<int64_t>(count, 1, max));
    m_TxtLeftLimitNum->SetText(TextOf(Texts::WheelTimesLeft, m_Offer.IsSoldOut() ? 0 : max));
    m_TxtBuyNum->SetText(std::to_string(m_CurCnt));
    // Multiplied in 64 bits, as price times quantity may not fit an int.
    m_TxtBuyValue->SetText(std::to_string(int64_t{m_Offer.BuyWay().discountPrice} * m_CurCnt));
}
