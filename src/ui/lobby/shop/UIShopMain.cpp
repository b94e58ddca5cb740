/*
 * Draws the lobby's shop page and the window that lists what a box can contain. Showing the page
 * requests a new list but at once draws the offers that ShopDataMgr already holds; later messages
 * redraw either one sheet or the whole page. OnShowSheet passes each sheet to its section, and the
 * packs, boxes and goods hide themselves when they have nothing to offer. Purchases go the other
 * way: a button acts on whatever the last OnShow stored in its widget, through a ShopOffer or, for
 * Pearls, a recharge row. So a widget has to be shown before its buy button can be used.
 */
#include "ui/lobby/shop/UIShopMain.h"

#include <algorithm>
#include <utility>

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "player/PlayerDataMgr.h"
#include "player/SystemMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Packages.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Shop.h"
#include "tables/lobby/Systems.h"
#include "texts/Collections.h"
#include "texts/ShopPages.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Stages.h"
#include "ui_framework/texts/TextOf.h"
#include "ui_framework/texts/UITimeUtils.h"

using enum MobaResDBMeta::ShopLimitType;
using enum MobaResDBMeta::ShopSheet;
using MobaResDBMeta::MoneyType;
using MobaResDBMeta::ShopLimitType;
using MobaResDBMeta::ShopSheet;

namespace {

// The pointer is dereferenced without a check, so the manager must exist before anything here is
// shown or tapped.
ShopDataMgr& Shop() {
    return *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
}

}  // namespace

// --- the page ---

void UIShopMain::Bind(UIBinder& ui) {
    const std::string grid = "sc/m_TransShopGrid/", boxes = grid + "UIShopMainBoxWidget/";
    ui(m_UICurrencyBarWidgets, "top/UICurrencyBarWidgetArray");
    ui(m_UIShopMainLevelGiftWidget, grid + "UIShopMainLevelGiftWidget");
    ui(m_UIShopMainNormalBoxWidget, boxes + "UIShopMainNormalBoxWidget");
    ui(m_UIShopMainPrefectBoxWidget, boxes + "UIShopMainPrefectBoxWidget");
    ui(m_UIShopMainCangpinBoxWidget, boxes + "UIShopMainCangpinBoxWidget");
    ui(m_TransItemConent, grid + "UIShopMainDiamondWidget/m_TransItemConent");
    ui(m_UIShopMainMaterialWidget, grid + "UIShopMainMaterialWidget");
    ui(m_UIShopMainGoldWidget, grid + "UIShopMainGoldWidget");
}

void UIShopMain::Created() {
    using namespace UIMsgIDDef;
    // These messages carry the sheet that changed, so only the section of that sheet is redrawn.
    for (const auto& message :
         {ON_FETCHSHOPDATALIST_RSP, ON_SHOPBUYITEMSUCCESS_RSP, ON_SHOPSYNCFREQ_NOTIFY})
        RegisterMessage(message, &UIShopMain::OnOffersChanged);
    // After a payment only the Pearls are redrawn, which looks up each item's first-purchase mark
    // again.
    RedrawOn(&UIShopMain::OnShowDiamonds, ON_PAYRECHARGEINGO_NOTIFY);
    // Packs can depend on a won stage, so a change of battle level redraws the page as a change of
    // money does.
    RedrawOn(&UIShopMain::OnShowAll, SyncMoneyNotify, ON_BATTLE_LEVEL_CHANGE);
}

void UIShopMain::OnShow() {
    // Nothing waits for the answer: the page is drawn from the data at hand, and OnOffersChanged
    // redraws it when the list arrives.
    Shop().OnC2sFetchMainShopListReq();
    OnShowAll();
}

void UIShopMain::OnShowAll() {
    // One item for each currency bar, in the order of the bars. The loop runs over this list, so
    // it must not grow longer than the five elements of m_UICurrencyBarWidgets.
    constexpr std::array kShown{Ids::Items::Gold, Ids::Items::Pearl, Ids::Items::CopperKey,
                                Ids::Items::SilverKey, Ids::Items::ShellKey};
    for (size_t i = 0; i < kShown.size(); ++i) m_UICurrencyBarWidgets[i]->OnShow(kShown[i]);
    // SHOPSHEET_RAREBOX stands for all three kinds of box here, because OnShowSheet redraws them
    // together.
    for (const ShopSheet sheet : {SHOPSHEET_LEVELGIFT, SHOPSHEET_RAREBOX, SHOPSHEET_GEM,
                                  SHOPSHEET_MATERIAL, SHOPSHEET_COIN})
        OnShowSheet(sheet);
}

/// When a section appears or disappears, those below it move to where the player may be tapping.
void UIShopMain::OnOffersChanged(ShopSheet sheet) {
    // Both widgets set their owner's active flag from whether they have anything to show, so
    // comparing the flags tells whether a section came or went.
    const auto shownSections = [this] {
        return std::pair(m_UIShopMainLevelGiftWidget->Owner()->IsActive(),
                         m_UIShopMainMaterialWidget->Owner()->IsActive());
    };
    // This has to be read before OnShowSheet, which overwrites the flags.
    const auto before = shownSections();
    OnShowSheet(sheet);
    // If the last pack goes, the pair changes from (true, true) to (false, true) and taps are
    // ignored for a while. A new price alone leaves the pair equal, and taps go on working.
    if (shownSections() != before) IgnoreAllTaps();
}

void UIShopMain::OnShowSheet(ShopSheet sheet) {
    // This can be null. The packs and goods widgets take null as "no offers", while the boxes and
    // Pearls do their own lookups and don't use it.
    const auto* offers = Shop().GetShopDataByShopType(sheet);
    switch (sheet) {
        case SHOPSHEET_COIN:
            return m_UIShopMainGoldWidget->OnShow(offers);
        case SHOPSHEET_GEM:
            return OnShowDiamonds();
        case SHOPSHEET_LEVELGIFT:
            return m_UIShopMainLevelGiftWidget->OnShow(offers);
        case SHOPSHEET_MATERIAL:
            return m_UIShopMainMaterialWidget->OnShow(offers);
        // A message about any one kind of box redraws all three widgets.
        case SHOPSHEET_RAREBOX:
        case SHOPSHEET_PREFECTBOX:
        case SHOPSHEET_COLLECTIONBOX:
            return OnShowBoxes();
        // The same messages also report sheets that other windows sell, such as SHOPSHEET_VIRGOR;
        // they change nothing on this page.
        default:
            return;
    }
}

void UIShopMain::OnShowBoxes() {
    m_UIShopMainNormalBoxWidget->OnShow(SHOPSHEET_RAREBOX);
    m_UIShopMainPrefectBoxWidget->OnShow(SHOPSHEET_PREFECTBOX);
    m_UIShopMainCangpinBoxWidget->OnShow(SHOPSHEET_COLLECTIONBOX);
}

// Pearls come from the recharge table and not from the fetched offers, so this section can be
// drawn before any list has arrived.
void UIShopMain::OnShowDiamonds() {
    std::vector<const ResRechargeDescExport*> pearls;
    for (const auto* row : GameDataMgr::Instance()->GetGameDataList<ResRechargeDescExport>())
        if (MobaResDBMeta::ShopGoodsType::PAYSHOPGOODSTYPE_DIAM == row->chGoodsType())
            pearls.push_back(row);
    ShowEntries(m_TransItemConent, nullptr, m_UIShopMainDiamondItems, pearls,
                [](UIShopMainDiamondItem& item, const auto* row) { item.OnShow(*row); });
}

// --- packs ---

void UIShopMainLevelGiftWidget::Bind(UIBinder& ui) {
    ui(m_TransRewardContent, "m_TransRewardContent");
    ui(m_TxtLevelGiftTitle, "m_TxtLevelGiftTitle");
    ui(m_TxtRebate, "m_TxtRebate");
    ui(m_BtnLeft, "m_BtnLeft", [this] { MoveSelection(-1); });
    ui(m_BtnRight, "m_BtnRight", [this] { MoveSelection(1); });
    ui(m_BtnBuy, "m_BtnBuy", [this] { m_Offer.Buy(); });
    ui(m_ImgBuy, "m_BtnBuy/m_ImgBuy");
    ui(m_TxtBuyPrice, "m_BtnBuy/m_TxtBuyPrice");
    ui(m_GoBuyLimit, "m_GoBuyLimit");
}

/// Starts with the first pack.
void UIShopMainLevelGiftWidget::OnShow(const ShopDataMgr::Offers* offers) {
    // The widget keeps its own filtered list, because the arrows step through visible packs only.
    // Null offers leave it empty, just like a list in which no pack is visible.
    m_DataList.clear();
    if (offers)
        std::ranges::copy_if(*offers, std::back_inserter(m_DataList), [](const auto& offer) {
            return Shop().IsVisiableShopLevelGift(*offer);
        });
    Owner()->SetActive(!m_DataList.empty());
    // OnShowLevelGift reads the element at m_curIndex without a check, so it must not run on an
    // empty list.
    if (m_DataList.empty()) return;
    // The new list may be shorter than the old one, so the old index could lie past its end.
    m_curIndex = 0;
    OnShowLevelGift();
}

void UIShopMainLevelGiftWidget::MoveSelection(int steps) {
    // Steps beyond either end are ignored. With 3 packs and index 2, a step of 1 gives 3, which is
    // not below 3, so the last pack stays. std::ssize is signed, which keeps the comparison right
    // for negative values too.
    if (m_curIndex + steps < 0 || m_curIndex + steps >= std::ssize(m_DataList)) return;
    m_curIndex += steps;
    OnShowLevelGift();
}

void UIShopMainLevelGiftWidget::OnShowLevelGift() {
    EngineUtils::SetActive(m_BtnLeft, m_curIndex > 0);
    EngineUtils::SetActive(m_BtnRight, m_curIndex + 1 < std::ssize(m_DataList));
    // Taken from the list and not from m_Offer, because the error message needs it when Set fails.
    const int id = m_DataList[m_curIndex]->id;
    // Row() and Awards() are read only after Set has succeeded.
    if (!m_Offer.Set(m_DataList[m_curIndex]))
        return LogUtils::LogError("OnShowLevelGift.shopDesc.  is null ！！shopId：{0}", id);
    m_TxtLevelGiftTitle->SetText(m_Offer.Row().GetName());
    m_TxtRebate->SetText(m_Offer.Row().GetRebateShow());
    UICommonRewardItem::Fill(*this, m_TransRewardContent, m_Offer.Awards(), m_UICommonRewardItems);
    EngineUtils::SetActive(m_GoBuyLimit, m_Offer.Row().nLimitCount() > 0);

    // The check below fills these in: type is the kind of condition and param its value, used as
    // the stage in the button's text.
    int type = 0, param = 0;
    const bool isOpen = Shop().IsAllowBySellConditional(id, type, param);
    const bool needsStage = MobaResDBMeta::ShopSellConditionType::PASS_LEVEL == type;
    EngineUtils::SetGray(m_BtnBuy->Get<engine::Image>(), !isOpen);
    // The price is shown for an open pack and also, on a gray button, for one closed by some other
    // condition. Only a pack that waits for a stage has its price replaced: with a param of 12,
    // the button names stage 12 and the money icon is hidden.
    if (isOpen || !needsStage) return m_Offer.ShowPrice(m_ImgBuy, m_TxtBuyPrice);
    EngineUtils::SetActive(m_ImgBuy.Get(), false);
    m_TxtBuyPrice->SetText(TextOf(Texts::WinStageFirst, param));
}

// --- boxes ---

void UIShopBoxWidget::Bind(UIBinder& ui) {
    ui(m_TxtBoxTips, "m_TxtBoxTips");
    ui(m_TxtBoxTip2, "m_TxtBoxTip2");
    ui(m_TxtNextFree, "m_TxtNextFree");
    // m_Sheet is read at the time of the tap. It becomes the window's parameter, which
    // UIShopBoxTips::OnOpen uses to choose the list.
    ui(m_BtnTips, "m_BtnTips",
       [this] { UIManager::Instance()->ShowWindow("UIShopBoxTips", m_Sheet); });
    for (size_t i = 0; i < m_Buttons.size(); ++i) {
        // Names count from 1 and indices from 0: index 0 binds "m_BtnMoneyBuy1" and its child
        // "m_ImgMoneyBuy1".
        const std::string number = std::to_string(i + 1), button = "m_BtnMoneyBuy" + number;
        ui(m_Buttons[i].button, button, [this, i] { OnClickBuy(i); });
        ui(m_Buttons[i].money, button + "/m_ImgMoneyBuy" + number);
        ui(m_Buttons[i].price, button + "/m_TxtMoneyBuy" + number);
    }
}

void UIShopBoxWidget::OnShow(ShopSheet sheet) {
    m_Sheet = sheet;
    bool hasOffers = false;
    for (size_t i = 0; i < m_Buttons.size(); ++i) {
        Button& shown = m_Buttons[i];
        // The index of a button is also the position that is looked up in the sheet, so the order
        // of m_Buttons decides which offer each one sells.
        const bool isOffered =
            shown.offer.Set(Shop().GetBoxShopDataByShopType(sheet, static_cast<int>(i)));
        // A free offer that is used up still counts, so the box stays visible when nothing else is
        // offered.
        hasOffers |= isOffered;
        // Only the free button disappears when none are left; m_TxtNextFree is shown instead and
        // says when the next one comes.
        const bool isSoldOut = i == 0 && isOffered && shown.offer.Left() == 0;
        EngineUtils::SetActive(shown.button, isOffered && !isSoldOut);
        if (isOffered) shown.offer.ShowPrice(shown.money, shown.price);
        if (i == 0) EngineUtils::SetActive(m_TxtNextFree.Get(), isSoldOut);
    }
    // The box of finds also needs its system to be unlocked; the other kinds depend on their
    // offers alone.
    const bool isOpen = sheet != SHOPSHEET_COLLECTIONBOX ||
                        SystemMgr::Inst().IsUnLockSystem(
                            MobaResDBMeta::ResSystemType::SYSTEMTYPE_COLLECTION, false);
    Owner()->SetActive(hasOffers && isOpen);
    // OnShowHeader relies on this return, because it uses the first button with an offer without
    // checking that there is one.
    if (!hasOffers || !isOpen) return;
    OnShowHeader();
    const ShopOffer& free = m_Buttons[0].offer;
    // The free button may have no offer, so that is tested before its data is read.
    const bool isWeekly = free && ShopLimitType{free.Data().limitType} == SHOPLIMITTYPE_WEEKLY;
    EngineUtils::SetText(m_TxtNextFree, isWeekly ? Texts::FreeNextWeek : Texts::FreeTomorrow);
    // The guide points at the second button of this box only, the same one that OnClickBuy treats
    // as the lesson.
    if (sheet == SHOPSHEET_RAREBOX)
        m_ShopGuideEntry.OnShow(m_Buttons[1].button, GuideStepType::SHOP, true);
}

/// Shows how many draws are left to a guaranteed gem. Boxes of finds have no such count.
void UIShopBoxWidget::OnShowHeader() {
    EngineUtils::SetActive(m_TxtBoxTip2.Get(), m_Sheet == SHOPSHEET_COLLECTIONBOX);
    if (m_Sheet == SHOPSHEET_COLLECTIONBOX) {
        EngineUtils::SetText(m_TxtBoxTips, Texts::AlwaysACollection);
        return EngineUtils::SetText(m_TxtBoxTip2, Texts::DuplicatesHelp);
    }
    // The search can't fail, because OnShow gets here only if at least one button has an offer.
    // The first such offer supplies the package for the whole box.
    const auto offer =
        std::ranges::find_if(m_Buttons, [](const Button& it) { return bool(it.offer); });
    const int package = offer->offer.Data().giftPackageID;
    const auto* row = RowOf<ResSystemPackageDescExport>(package);
    if (!row) return;  // the package's id arrives shortly after the list
    const GiftPackageRandomData* draws = Shop().GetGiftPackageRandomData(package);
    // Missing data, an empty list and a negative count all mean that nothing has been drawn yet.
    const int drawn = draws && !draws->infoList.empty() ? std::max(draws->infoList[0], 0) : 0;
    // With a guarantee at 10 draws and 3 drawn, 7 are left. With 12 drawn the difference is -2,
    // and 0 is shown.
    const int left = std::max(row->GetItemEnsures(0)->iEnsureNum() - drawn, 0);
    m_TxtBoxTips->SetText(TextOf(
        m_Sheet == SHOPSHEET_RAREBOX ? Texts::DrawsToFineGem : Texts::DrawsToPerfectGem, left));
}

void UIShopBoxWidget::OnClickBuy(size_t index) {
    const ShopOffer& offer = m_Buttons[index].offer;
    const bool isLesson = m_Sheet == SHOPSHEET_RAREBOX && index == 1;
    // The step is finished before the purchase starts, and only if the offer accepts the tap;
    // otherwise the guide stays on the button.
    if (isLesson && offer.AcceptsTaps()) m_ShopGuideEntry.OnFinished(true);
    offer.Buy();
}

// --- pearls ---

void UIShopMainDiamondItem::Bind(UIBinder& ui) {
    ui(m_TxtName, "m_TxtName");
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtNum, "m_TxtNum");
    // m_data is null until OnShow has run, so the button must not be tapped before that.
    ui(m_BtnBuy, "m_BtnBuy", [this] { Shop().OnC2sRechargeReq(m_data->iID()); });
    ui(m_TxtMoney, "m_BtnBuy/m_TxtMoney");
    ui(m_GoFirstPayFlag, "m_GoFirstPayFlag");
    ui(m_TxtFirstExtAdd, "m_GoFirstPayFlag/m_TxtFirstExtAdd");
}

void UIShopMainDiamondItem::OnShow(const ResRechargeDescExport& row) {
    // Only the address is kept, for the buy button to use later, so the row must outlive this
    // item. It belongs to the game's tables and not to the temporary list in OnShowDiamonds.
    m_data = &row;
    m_TxtName->SetText(row.GetDesc());
    m_TxtNum->SetText("X" + std::to_string(row.iGetRecharge()));
    m_TxtMoney->SetText(engine::Format("￥{0}", row.iPrice()));
    UISpriteUtils::SetReChargeSprite(m_ImgIcon, row.iID());
    const bool isFirst = Shop().IsVisiableFirstRecharge(row);
    EngineUtils::SetActive(m_GoFirstPayFlag, isFirst);
    // The text lies inside m_GoFirstPayFlag, so it needs no update while the flag is hidden.
    if (isFirst) m_TxtFirstExtAdd->SetText(TextOf(Texts::FirstPurchase, row.iAppendRecharge()));
}

// --- goods ---

void UIShopGoodsWidget::Bind(UIBinder& ui) {
    ui(m_TransContent, "m_TransContent");
}

void UIShopGoodsWidget::OnShow(const ShopDataMgr::Offers* offers) {
    Owner()->SetActive(offers && !offers->empty());
    // Only null stops here, as it can't be dereferenced. An empty list still goes to ShowEntries,
    // though the section is hidden.
    if (!offers) return;
    ShowEntries(m_TransContent, nullptr, m_Items, *offers,
                [](UIShopMainCommonItemWidget& item, const auto& offer) { item.OnShow(offer); });
}

void UIShopMainCommonItemWidget::Bind(UIBinder& ui) {
    // All three buttons share this handler, and UpdateBtnState shows exactly one of them. A tap on
    // the gray one also reaches the offer.
    const auto buy = [this] { m_Offer.Buy(); };
    ui(m_TxtName, "m_TxtName");
    ui(m_TxtLimitBuyNum, "m_TxtLimitBuyNum");
    ui(m_ImgIcon, "m_ImgIcon");
    ui(m_TxtNum, "m_TxtNum");
    ui(m_BtnBuy, "m_BtnBuy", buy);
    ui(m_ImgMoney, "m_BtnBuy/m_ImgMoney");
    ui(m_TxtMoney, "m_BtnBuy/m_TxtMoney");
    ui(m_BtnBuyGray, "m_BtnBuyGray", buy);
    ui(m_TxtHasReward, "m_BtnBuyGray/m_TxtHasReward");
    ui(m_BtnAdvBuy, "m_BtnAdvBuy", buy);
    ui(m_GoDiscount, "m_GoDiscount");
    ui(m_TxtDiscount, "m_GoDiscount/m_TxtDiscount");
}

void UIShopMainCommonItemWidget::OnShow(const ShopDataMgr::Offer& offer) {
    if (!m_Offer.SetOrHide(offer, *Owner()))
        return LogUtils::LogError("UIShopMainCommonItemWidget.m_curShopBuyWayData.  is null ！");
    const ResShopDescExport& row = m_Offer.Row();
    const ShopBuyWayData& buyWay = m_Offer.BuyWay();
    m_TxtName->SetText(row.GetName());
    // The icon and the amount come from the first item of the goods only.
    UISpriteUtils::SetGoodsIconSprite(m_ImgIcon, row.GetShopItems(0)->iID());
    m_TxtNum->SetText("X" + std::to_string(row.GetShopItems(0)->iNum()));
    m_TxtLimitBuyNum->SetText(TextOf(Texts::LimitOfTheDay, offer->buyCount, row.nLimitCount()));
    // A limit of 0 means that there is none, so the count that was just set is hidden.
    EngineUtils::SetActive(m_TxtLimitBuyNum.Get(), row.nLimitCount() > 0);
    m_Offer.ShowPrice(m_ImgMoney, m_TxtMoney);
    EngineUtils::SetActive(m_GoDiscount, buyWay.discountPercent > 0);
    m_TxtDiscount->SetText(m_Offer.DiscountText());
    UpdateBtnState();
}

void UIShopMainCommonItemWidget::Frame() {
    // The wait is compared with the one last drawn, so the buttons are touched only when it
    // changes. The test of m_Offer comes first, because this can run while no offer is set.
    if (m_Offer && m_Offer.WaitingTime() != m_ShownWait) UpdateBtnState();
}

void UIShopMainCommonItemWidget::UpdateBtnState() {
    m_ShownWait = m_Offer.WaitingTime();
    // A wait of 0 or 1 counts as over. With 3 left and a wait of 2 the button is still gray; at 1
    // it can be used.
    const bool canBuy = m_Offer.Left() > 0 && m_ShownWait <= 1;
    const bool isAdvert = m_Offer.BuyWay().moneyType == MoneyType::MONEYTYPE_ADV;
    EngineUtils::SetActive(m_BtnBuyGray, !canBuy);
    EngineUtils::SetActive(m_BtnBuy, canBuy && !isAdvert);
    EngineUtils::SetActive(m_BtnAdvBuy, canBuy && isAdvert);
    // A wait takes precedence over being sold out: with none left and a wait of 90 the gray button
    // shows the time, and with a wait of 0 it says that none are left.
    m_TxtHasReward->SetText(m_ShownWait > 1 ? UITimeUtils::GetTime4(m_ShownWait)
                                            : TextOf(Texts::NoneLeft));
}

// --- what is in a box ---

void UIShopBoxTips::Bind(UIBinder& ui) {
    const auto close = [] { UIManager::Instance()->DestroyWindow("UIShopBoxTips"); };
    ui(m_BtnBack, "m_BtnBack", close);
    ui(m_BtnQuit, "chuangkou/m_BtnQuit", close);
    ui(m_TransItemContent, "chuangkou/sc/m_TransItemContent");
    // A toggle also reports being switched off. Ignoring that keeps the tab being left from
    // drawing its list over the new one.
    ui(m_TogNormalBox, "chuangkou/yeqian/m_TogNormalBox", [this](bool isOn) {
        if (isOn) OnShowShopSheetTips(SHOPSHEET_RAREBOX);
    });
    ui(m_TogPerfectBox, "chuangkou/yeqian/m_TogPerfectBox", [this](bool isOn) {
        if (isOn) OnShowShopSheetTips(SHOPSHEET_PREFECTBOX);
    });
}

void UIShopBoxTips::OnOpen() {
    const ShopSheet* sheet = Param<ShopSheet>();
    if (!sheet) return;
    // The tabs switch between the two boxes of gems, so the box of finds has no use for them.
    const bool isGems = *sheet != SHOPSHEET_COLLECTIONBOX;
    EngineUtils::SetActive(m_TogNormalBox.Get(), isGems);
    EngineUtils::SetActive(m_TogPerfectBox.Get(), isGems);
    if (isGems) (*sheet == SHOPSHEET_RAREBOX ? m_TogNormalBox : m_TogPerfectBox)->SetChecked(true);
    // This call is needed for the box of finds, which checks no tab and so has no toggle to draw
    // its list.
    OnShowShopSheetTips(*sheet);
}

void UIShopBoxTips::OnShowShopSheetTips(ShopSheet sheet) {
    struct Keys {
        int first, count;
    };
    // Each list is a run of consecutive text ids: 501 to 505, 521 to 526, and 10103 to 10108 for
    // any other sheet. New lines must continue the run, and the count must grow with them.
    const Keys keys = sheet == SHOPSHEET_RAREBOX      ? Keys{501, 5}
                      : sheet == SHOPSHEET_PREFECTBOX ? Keys{521, 6}
                                                      : Keys{10103, 6};
    std::vector<int> lines(keys.count);
    for (int i = 0; i < keys.count; ++i) lines[i] = keys.first + i;
    ShowEntries(m_TransItemContent, nullptr, m_UIShopBoxTipsItems, lines,
                [](UIShopBoxTipsItem& item, int key) { item.OnShow(key); });
}

void UIShopBoxTipsItem::Bind(UIBinder& ui) {
    ui(m_TxtDesc, "m_TxtDesc");
    ui(m_TxtDescParam, "gailv/m_TxtDescParam");
}

/// The text has the form "contents|odds".
void UIShopBoxTipsItem::OnShow(int languageID) {
    const std::string text = TextOf(languageID);
    const size_t separator = text.find('|');
    // Without a separator find returns npos, and substr then takes the whole text.
    m_TxtDesc->SetText(text.substr(0, separator));
    // The odds end at a second '|' if there is one. In "Ruby|5%|x" the separators are at 4 and 7,
    // so 7 - 4 - 1 = 2 characters are taken, "5%". Without a second one the length becomes huge,
    // and substr stops at the end of the text.
    if (separator != std::string::npos)
        m_TxtDescParam->SetText(
            text.substr(separator + 1, text.find('|', separator + 1) - separator - 1));
}
