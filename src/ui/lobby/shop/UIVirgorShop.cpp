/*
 * Runs a window that sells the offers of one sheet and has a second view for making several saved
 * purchases at once. Each refresh first draws the list, which also picks the offer with saved
 * purchases, and then the second view, which reads that offer. The chosen number goes through
 * Choose, which keeps it in range and updates the total price. The messages and OnShow pass the
 * current open flag on, so a refresh neither opens nor closes the second view.
 */
#include "ui/lobby/shop/UIVirgorShop.h"

#include <algorithm>
#include <utility>

#include "player/PlayerDataMgr.h"
#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "texts/Claims.h"
#include "texts/ShopPages.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/texts/TextOf.h"

using MobaResDBMeta::MoneyType;
using MobaResDBMeta::ShopSheet;

void UIVirgorShop::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_TxtSaveBuyCnt, "chuangkou/m_TxtSaveBuyCnt");
    ui(m_BtnForward, "chuangkou/m_BtnForward", [this] {
        IgnoreRepeatedTaps();  // a button that buys lies where the player has just tapped
        // Each visit starts at 1; if nothing is saved, Choose lowers it to 0.
        m_CurUseSaveCnt = 1;
        OnShowMissVirgorShopView(true);
    });
    ui(m_TransVirgorItemParent, "chuangkou/packs/m_TransVirgorItemParent");
    ui(m_Template, "chuangkou/packs/m_TransVirgorItemParent/UIVirgorShopItemWidget");
    ui(m_GoView2, "m_GoView2");
    ui(m_BtnQuitSubView, "m_GoView2/m_BtnQuitSubView", [this] { OnShowMissVirgorShopView(false); });
    ui(m_TxtMissVirgorName, "m_GoView2/m_TxtMissVirgorName");
    ui(m_ImgMissVirgorIcon, "m_GoView2/m_ImgMissVirgorIcon");
    ui(m_TxtMissVirgorLeftNum, "m_GoView2/m_TxtMissVirgorLeftNum");
    ui(m_BtnBuyMissVirgor, "m_GoView2/m_BtnBuyMissVirgor", [this] {
        // The player can lower the number to 0, and then there is nothing to buy.
        if (m_CurUseSaveCnt > 0) m_SaveVirgorShopData.Buy(m_CurUseSaveCnt, true);
    });
    ui(m_ImgBuyMissVirgorMoneyType, "m_GoView2/m_BtnBuyMissVirgor/m_ImgBuyMissVirgorMoneyType");
    ui(m_TxtBuyMissVirgorMoneyValue, "m_GoView2/m_BtnBuyMissVirgor/m_TxtBuyMissVirgorMoneyValue");
    ui(m_BtnBuyMissVirgorGray, "m_GoView2/m_BtnBuyMissVirgorGray",
       [] { UICommonTips::Show(Texts::NothingSaved); });
    ui(m_TxtBuyMissVirgorNum, "m_GoView2/m_TxtBuyMissVirgorNum");
    // Both buttons may ask for a number out of range, since Choose limits it.
    ui(m_BtnMissVirgorSub, "m_GoView2/m_BtnMissVirgorSub", [this] { Choose(m_CurUseSaveCnt - 1); });
    ui(m_BtnMissVirgorAdd, "m_GoView2/m_BtnMissVirgorAdd", [this] { Choose(m_CurUseSaveCnt + 1); });
}

void UIVirgorShop::Created() {
    const auto refresh = [this](ShopSheet sheet) {
        // The lobby's shop page listens to the same messages, so those about its sheets must be
        // skipped.
        if (sheet != ShopSheet::SHOPSHEET_VIRGOR) return;
        OnShowVirgorShopView();
        OnShowMissVirgorShopView(m_bOpenSubViewFlag);
    };
    RegisterMessage(UIMsgIDDef::ON_FETCHSHOPDATALIST_RSP, refresh);
    RegisterMessage(UIMsgIDDef::ON_SHOPBUYITEMSUCCESS_RSP, refresh);
}

void UIVirgorShop::OnShow() {
    PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sFetchVirgorShopListReq();
    // The order matters: this call sets m_SaveVirgorShopData, which the next one reads. Both use
    // the data at hand, and the answer to the request redraws them through the messages.
    OnShowVirgorShopView();
    OnShowMissVirgorShopView(m_bOpenSubViewFlag);
}

void UIVirgorShop::OnShowVirgorShopView() {
    const auto* found = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetShopDataByShopType(
        ShopSheet::SHOPSHEET_VIRGOR);
    // A missing list is treated as an empty one, so the entries and the saved offer are still
    // updated.
    const auto offers = found ? *found : ShopDataMgr::Offers();
    ShowEntries(m_TransVirgorItemParent, m_Template, m_UIVirgorShopItemWidgets, offers,
                [](UIVirgorShopItemWidget& item, const auto& offer) { item.OnShow(offer); });
    // Takes the first offer whose row allows purchases to be saved, and passes over offers without
    // a row.
    const auto saved = std::ranges::find_if(offers, [](const auto& offer) {
        const auto* row = RowOf<ResShopDescExport>(offer->id);
        return row && row->iMaxSaveLimit() > 0;
    });
    // If no offer can be saved, null is set; the other methods test m_SaveVirgorShopData before
    // they use it.
    if (m_SaveVirgorShopData.Set(saved == offers.end() ? nullptr : *saved))
        m_TxtSaveBuyCnt->SetText(TextOf(Texts::SavedOil, m_SaveVirgorShopData.Data().saveCount,
                                        m_SaveVirgorShopData.Row().iMaxSaveLimit()));
}

void UIVirgorShop::OnShowMissVirgorShopView(bool open) {
    m_bOpenSubViewFlag = open;
    EngineUtils::SetActive(m_GoView2, open);
    // The flag and the view are already updated here, so closing works even without a saved offer.
    if (!open || !m_SaveVirgorShopData) return;
    const int saved = m_SaveVirgorShopData.Data().saveCount;
    // Back to 1 after each purchase, even if its answer was lost with the connection.
    if (std::exchange(m_MaxSaveCnt, saved) != saved) m_CurUseSaveCnt = 1;
    m_TxtMissVirgorName->SetText(m_SaveVirgorShopData.Row().GetName());
    UISpriteUtils::SetGoodsIconSprite(m_ImgMissVirgorIcon,
                                      m_SaveVirgorShopData.Row().GetShopItems(0)->iID());
    m_TxtMissVirgorLeftNum->SetText(TextOf(Texts::TimesLeft, saved));
    // Exactly one of the two buttons is shown; the gray one only tells the player that nothing is
    // saved.
    EngineUtils::SetActive(m_BtnBuyMissVirgorGray, saved < 1);
    EngineUtils::SetActive(m_BtnBuyMissVirgor, saved > 0);
    // The old choice is applied again, which fits it to the new maximum and redraws the number and
    // the price.
    Choose(m_CurUseSaveCnt);
}

void UIVirgorShop::Choose(int count) {
    if (!m_SaveVirgorShopData) return;
    // With 3 saved, asking for 4 gives 3 and asking for -1 gives 0. The inner max keeps the upper
    // bound from falling below 0, which std::clamp requires.
    m_CurUseSaveCnt = std::clamp(count, 0, std::max(m_MaxSaveCnt, 0));
    m_TxtBuyMissVirgorNum->SetText(std::to_string(m_CurUseSaveCnt));
    OnShowBuyMissVirgorResume();
}

void UIVirgorShop::OnShowBuyMissVirgorResume() {
    constexpr engine::Colour kWhite{1, 1, 1, 1}, kRed{1, 0.48f, 0.38f, 1};
    const ShopBuyWayData& buyWay = m_SaveVirgorShopData.BuyWay();
    // One factor is widened before the multiplication, so a large price times the number can't
    // overflow an int. At a price of 60 and 3 chosen the total is 180, and a player with exactly
    // 180 sees it in red.
    const int64_t total = int64_t{buyWay.discountPrice} * m_CurUseSaveCnt;
    UISpriteUtils::SetMontySprite(m_ImgBuyMissVirgorMoneyType, buyWay.moneyType);
    m_TxtBuyMissVirgorMoneyValue->SetText(std::to_string(total));
    // Also red when the purchase would leave nothing.
    m_TxtBuyMissVirgorMoneyValue->SetColour(
        UIMainContext::GetMoney(buyWay.moneyType) > total ? kWhite : kRed);
}

void UIVirgorShopItemWidget::Bind(UIBinder& ui) {
    // The three buttons share one handler, and OnShow makes just one of them visible.
    const auto buy = [this] { m_Offer.Buy(); };
    ui(m_TxtName, "m_TxtName");
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtLimitNum, "m_TxtLimitNum");
    ui(m_BtnBuy, "m_BtnBuy", buy);
    ui(m_ImgMoney, "m_BtnBuy/m_ImgMoney");
    ui(m_TxtPrice, "m_BtnBuy/m_TxtPrice");
    ui(m_BtnBuyGray, "m_BtnBuyGray", buy);
    ui(m_TxtHasReward, "m_BtnBuyGray/m_TxtHasReward");
    ui(m_BtnAdvBuy, "m_BtnAdvBuy", buy);
}

void UIVirgorShopItemWidget::OnShow(const ShopDataMgr::Offer& offer) {
    // The rest needs a valid offer, so an entry without one is left here.
    if (!m_Offer.SetOrHide(offer, *Owner())) return;
    m_TxtName->SetText(m_Offer.Row().GetName());
    UISpriteUtils::SetGoodsIconSprite(m_ImgIcon, m_Offer.Row().GetShopItems(0)->iID());
    EngineUtils::SetActive(m_TxtLimitNum.Get(), m_Offer.IsLimited());
    // The text is set even for an offer without a limit, where the line above has hidden it.
    m_TxtLimitNum->SetText(TextOf(Texts::TimesLeft, m_Offer.Left()));
    m_Offer.ShowPrice(m_ImgMoney, m_TxtPrice);
    // Being sold out takes precedence: an offer paid for by an advert also gets the gray button
    // then.
    const bool canBuy = !m_Offer.IsSoldOut();
    const bool isAdvert = m_Offer.BuyWay().moneyType == MoneyType::MONEYTYPE_ADV;
    EngineUtils::SetActive(m_BtnBuyGray, !canBuy);
    EngineUtils::SetActive(m_BtnAdvBuy, canBuy && isAdvert);
    EngineUtils::SetActive(m_BtnBuy, canBuy && !isAdvert);
    // It can be set at any time, because it lies inside the gray button and shows only with it.
    m_TxtHasReward->SetText(TextOf(Texts::SoldOutToday));
}
