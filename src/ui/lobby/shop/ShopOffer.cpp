/*
 * Holds one shop offer together with its table row and the chosen way to pay, and derives from
 * them the price, discount, waiting time and contents that a screen shows. Set comes first and has
 * to return true before the other getters are used, since they read the offer, row and way to pay
 * without checks; Buy checks for itself. Each Set also compares the offer with the one shown
 * before and may pause taps.
 */
#include "ui/lobby/shop/ShopOffer.h"

#include <algorithm>
#include <utility>

#include "engine_core/Format.h"
#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "texts/ShopPages.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/controls/UITap.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/texts/TextOf.h"
#include "ui_framework/texts/UILanguageUtils.h"

bool ShopOffer::Set(const ShopDataMgr::Offer& offer) {
    m_Offer = offer;
    m_BuyWay = -1;
    m_Row = offer ? RowOf<ResShopDescExport>(offer->id) : nullptr;
    // Without a row the offer is dropped too, so the bool operator gives false and Buy does
    // nothing.
    if (!m_Row) m_Offer = nullptr;
    const ShopBuyWayData* buyWay = nullptr;
    if (m_Offer)
        m_BuyWay = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetSuitableBuyAway(*m_Offer, buyWay);
    IgnoreTapsAfterChange();
    return static_cast<bool>(*this);
}

bool ShopOffer::SetOrHide(const ShopDataMgr::Offer& offer, engine::Object& entry) {
    // Read before SetActive, since only a change of visibility shifts the other entries under the
    // player's finger.
    const bool wasShown = entry.IsActive();
    entry.SetActive(Set(offer));
    if (entry.IsActive() != wasShown) UITap::IgnoreAllTapsInOpenWindows();  // the others move
    return static_cast<bool>(*this);
}

void ShopOffer::IgnoreTapsAfterChange() {
    // Stays all 0 without a usable offer, so an offer that disappears counts as a change as well.
    Shown now;
    if (*this)
        now = {m_Offer->id, m_Offer->buyCount, m_Offer->saveCount, BuyWay().moneyType,
               BuyWay().discountPrice};
    const bool isFirst = !m_Shown;
    // The new state is stored in any case, but the first Set never pauses taps, as nothing was
    // shown before it.
    if (std::exchange(m_Shown, now) == now || isFirst) return;
    // A change during a tap is taken as the result of that tap and ends the pause; any other
    // change starts one.
    if (UITap::IsInProgress())
        m_TapPause.Stop();
    else
        m_TapPause.Start(UITap::ignoreDuration);
}

int ShopOffer::Left() const {
    // Never negative: a limit of 3 with 5 purchases gives 0.
    return std::max(m_Offer->limitCount - m_Offer->buyCount, 0);
}

void ShopOffer::ShowPrice(engine::Image* money, engine::Text* price) const {
    const bool isFree = BuyWay().moneyType == MobaResDBMeta::MoneyType::MONEYTYPE_FREE;
    EngineUtils::SetActive(money, !isFree);
    if (!isFree) UISpriteUtils::SetMontySprite(money, BuyWay().moneyType);
    EngineUtils::SetText(price,
                         isFree ? TextOf(Texts::ForFree) : std::to_string(BuyWay().discountPrice));
}

std::string ShopOffer::DiscountText() const {
    // This is the share still to be paid. For 80 the first pattern gets 8 and the second gets 20,
    // which gives "-20%".
    const int percent = BuyWay().discountPercent;
    return engine::Format(UILanguageUtils::Choose("{0}折", "-{1}%"),
                          static_cast<float>(percent) / 10, 100 - percent);
}

int ShopOffer::WaitingTime() const {
    // Calculated in 64 bits so that adding the times cannot overflow an int. A wait of 3600 after
    // a purchase at 1000 leaves 2600 at server time 2000.
    const int64_t left =
        int64_t{m_Row->iCd()} + m_Offer->lastBuyTime - UIMainContext::GetServerTime();
    return static_cast<int>(std::max<int64_t>(left, 0));
}

std::vector<UICommonAwardTipsData> ShopOffer::Awards() const {
    std::vector<UICommonAwardTipsData> awards;
    for (const ResShopItemsExport& item : m_Row->m_ShopItemss)
        if (item.iID() > 0 && item.iNum() > 0)
            awards.push_back({.awardID = item.iID(), .awardNum = item.iNum()});
    return awards;
}

bool ShopOffer::AcceptsTaps() const {
    return !m_TapPause.IsOn();
}

bool ShopOffer::Buy(int num, bool bSaveCount) const {
    // The offer is tested first because the later steps dereference it. With no way to pay, null
    // is passed on, as BuyWay() would index with -1.
    return m_Offer && AcceptsTaps() &&
           PlayerDataMgr::GetDataMgr<ShopDataMgr>()->BuyShopItem(
               *m_Offer, m_BuyWay >= 0 ? &BuyWay() : nullptr, num, bSaveCount, true);
}
