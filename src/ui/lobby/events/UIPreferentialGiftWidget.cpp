/*
 * Lists the packs of one shop sheet at a time, with a tab for each of three sheets. The page
 * remembers the sheet in m_CurShopSheet: a tab tap changes it, and a refresh draws it again. The
 * list and the visibility of the tabs both go through OffersOf, so they follow the same
 * conditions. Each item keeps its pack in a ShopOffer, which answers for price, limit and
 * purchase.
 */
#include "ui/lobby/events/UIPreferentialGiftWidget.h"

#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Shop.h"
#include "texts/Events.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UISpriteUtils.h"

using enum MobaResDBMeta::ShopSheet;
using MobaResDBMeta::MoneyType;
using MobaResDBMeta::ShopSheet;

namespace {

// The order must match kToggles in Bind, as an index into m_Tabs picks from both: 1 is
// "m_TogWeekGift" and the weekly sheet.
constexpr std::array kSheets{SHOPSHEET_GIFT_DAY, SHOPSHEET_GIFT_WEEK, SHOPSHEET_GIFT_MONTH};

/// Returns the offers that the player can already buy.
ShopDataMgr::Offers OffersOf(ShopSheet sheet) {
    const ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    ShopDataMgr::Offers open;
    // A sheet without data gives an empty list. The check fills in type and param, but their
    // values are not used here.
    if (const auto* offers = shop.GetShopDataByShopType(sheet))
        for (const auto& offer : *offers)
            if (int type = 0, param = 0; shop.IsAllowBySellConditional(offer->id, type, param))
                open.push_back(offer);
    return open;
}

}  // namespace

// Opens on the daily packs at first. OnShow does not reset the sheet, so the page comes back with
// the last one chosen.
UIPreferentialGiftWidget::UIPreferentialGiftWidget() : m_CurShopSheet(SHOPSHEET_GIFT_DAY) {}

void UIPreferentialGiftWidget::Bind(UIBinder& ui) {
    constexpr std::array kToggles{"m_TogDayGift", "m_TogWeekGift", "m_TogMonthGift"};
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        const std::string tab = std::string("down/TopToggle/") + kToggles[i];
        ui(m_Tabs[i].button, tab, [this, i] { OnShowShopSheet(kSheets[i]); });
        ui(m_Tabs[i].selected, tab + "/m_GoSelect");
    }
    ui(m_TransParent, "Scroll View/m_TransParent");
}

void UIPreferentialGiftWidget::OnShow() {
    // The base call makes the page visible. OnFreshShopSheetData leaves visibility alone, so the
    // window can call it while the page is hidden.
    ActivityPage::OnShow();
    OnFreshShopSheetData();
}

void UIPreferentialGiftWidget::OnFreshShopSheetData() {
    OnShowShopSheet(m_CurShopSheet);
    // Hides the tabs of sheets with nothing on offer. If only weekly packs are open, just the
    // button at index 1 stays.
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        EngineUtils::SetActive(m_Tabs[i].button, !OffersOf(kSheets[i]).empty());
}

void UIPreferentialGiftWidget::OnShowShopSheet(ShopSheet sheet) {
    m_CurShopSheet = sheet;
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        EngineUtils::SetActive(m_Tabs[i].selected, kSheets[i] == sheet);
    ShowEntries(m_TransParent, nullptr, m_UIPreferentialGiftItemList, OffersOf(sheet),
                [](UIPreferentialGiftItem& item, const auto& offer) { item.OnShow(offer); });
}

void UIPreferentialGiftItem::Bind(UIBinder& ui) {
    // The three buttons share one action, because they differ only in how the price is presented.
    // The offer is read at the time of the tap, so a reused item buys the pack it shows now.
    const auto buy = [this] { m_Offer.Buy(); };
    ui(m_TxtTitle, "m_TxtTitle");
    ui(m_GoDiscount, "m_GoDiscount");
    ui(m_TxtDiscount, "m_GoDiscount/m_TxtDiscount");
    ui(m_TransRewardParent, "m_TransRewardParent");
    ui(m_TxtLimitBuy, "m_TxtLimitBuy");
    ui(m_BtnReward, "m_BtnReward", buy);
    ui(m_ImgResume, "m_BtnReward/m_ImgResume");
    ui(m_TxtResume, "m_BtnReward/m_TxtResume");
    ui(m_BtnAdvBuy, "m_BtnAdvBuy", buy);
    ui(m_BtnBuyFree, "m_BtnBuyFree", buy);
}

void UIPreferentialGiftItem::OnShow(const ShopDataMgr::Offer& offer) {
    // Nothing below may run without a table row, since the texts and the price come from m_Offer.
    // The offer itself can be null here, and the log then gives 0 as its ID.
    if (!m_Offer.SetOrHide(offer, *Owner()))
        return LogUtils::LogError("UIPreferentialGiftItem.OnShow.shopDesc is null!!!  ID:{0}",
                                  offer ? offer->id : 0);
    const ShopBuyWayData& buyWay = m_Offer.BuyWay();
    const UIManager& texts = *UIManager::Instance();
    m_TxtTitle->SetText(m_Offer.Row().GetName());
    EngineUtils::SetActive(m_GoDiscount, buyWay.discountPercent > 0);
    m_TxtDiscount->SetText(m_Offer.DiscountText());
    EngineUtils::SetActive(m_TxtLimitBuy.Get(), m_Offer.IsLimited());
    m_TxtLimitBuy->SetText(
        texts.GetLanguageByKey(Texts::GiftLimit, offer->buyCount, offer->limitCount));
    UISpriteUtils::SetMontySprite(m_ImgResume, buyWay.moneyType);
    m_TxtResume->SetText(std::to_string(buyWay.discountPrice));

    // Exactly one of the three buttons is visible: the one for an ad, the one for a free pack, or
    // m_BtnReward with icon and price for any other money type.
    const bool isAdv = buyWay.moneyType == MoneyType::MONEYTYPE_ADV,
               isFree = buyWay.moneyType == MoneyType::MONEYTYPE_FREE;
    EngineUtils::SetActive(m_BtnAdvBuy.Get(), isAdv);
    EngineUtils::SetActive(m_BtnBuyFree.Get(), isFree);
    EngineUtils::SetActive(m_BtnReward.Get(), !isAdv && !isFree);
    // Grays the hidden buttons as well, which saves finding out which one is visible. A reused
    // item also gets its colour back when its new pack is not sold out.
    for (engine::Image* button : {m_BtnAdvBuy.Get(), m_BtnBuyFree.Get(), m_BtnReward.Get()})
        EngineUtils::SetGray(button, m_Offer.IsSoldOut());

    std::vector<UICommonAwardTipsData> awards;
    for (const ShopDataItem& item : offer->shopItems)
        awards.push_back({.awardID = item.tid, .awardNum = item.num});
    UICommonRewardItem::Fill(*this, m_TransRewardParent, awards, m_UICommonRewardItems);
}
