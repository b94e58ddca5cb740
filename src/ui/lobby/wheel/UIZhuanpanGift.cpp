/*
 * Sells two kinds of packs in one list: shop offers first, then packs for real money from a table.
 * Both kinds share one widget class with an OnShow for each, and m_GiftDesc tells a later tap
 * which kind is on display. Money and packs are redrawn separately, each on its own messages,
 * while the time left is written in each frame. Purchases are only requested here; the list
 * changes when a message reports the result.
 */
#include "ui/lobby/wheel/UIZhuanpanGift.h"

#include "foundation/LogUtils.h"
#include "player/Awards.h"
#include "player/PlayerDataMgr.h"
#include "player/ZhuanpanDataMgr.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"
#include "tables/growth/Economy.h"
#include "tables/growth/Recharge.h"
#include "tables/growth/Turntable.h"
#include "tables/lobby/Systems.h"
#include "texts/Tasks.h"
#include "texts/Wheel.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui/lobby/wheel/WheelCommon.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/texts/TextOf.h"

using MobaResDBMeta::MoneyType;

void UIZhuanpanGift::Bind(UIBinder& ui) {
    ui(m_BtnCloseBg, "m_BtnCloseBg", [this] { Close(); });
    ui(m_BtnClose, "chuangkou/m_BtnClose", [this] { Close(); });
    ui(m_TxtTime, "chuangkou/m_TxtTime");
    ui(m_TransTaskItemParent, "chuangkou/m_ScrollTask/Viewport/m_TransTaskItemParent");
    ui(m_Template,
       "chuangkou/m_ScrollTask/Viewport/m_TransTaskItemParent/UIZhuanpanGiftItemWidget");
    ui(m_UICurrencyBarWidgets, "Top/UICurrencyBarWidgetArray");
}

void UIZhuanpanGift::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UIZhuanpanGift::OnShowMoney, SyncMoneyNotify);
    // Each of these can change a purchase count or the list of offers, so the whole list is drawn
    // again and not just the pack that was bought.
    RedrawOn(&UIZhuanpanGift::OnShowGifts, ON_FETCHSHOPDATALIST_RSP, ON_SHOPBUYITEMSUCCESS_RSP,
             ON_PAYRECHARGEINGO_NOTIFY, UI_WHEEL_GIFT_SYNC);
}

void UIZhuanpanGift::OnShow() {
    OnShowMoney();
    OnShowGifts();
}

void UIZhuanpanGift::Frame() {
    m_TxtTime->SetText(WheelLeftTime(TextOf(Texts::WheelTimeLeft)));
}

void UIZhuanpanGift::OnShowMoney() {
    m_UICurrencyBarWidgets[0]->OnShow(
        Ids::Items::SpinToken, [] { UIManager::Instance()->ShowWindow("UIZhuanpanCoinStore"); });
    m_UICurrencyBarWidgets[1]->OnShow(Ids::Items::Pearl, [this] {
        // The windows are closed in the callback and not before the call, so they stay open if
        // JumpHall does not run it. The wheel's main window has to go too, as this window was
        // opened on top of it.
        UIInterfaceJumpUtils::JumpHall(MobaResDBMeta::ResSystemType::SYSTEMTYPE_SHOP, [this] {
            UIManager::Instance()->DisableWindow("UIZhuanpanMain");
            Close();
        });
    });
}

void UIZhuanpanGift::OnShowGifts() {
    // The list can be null, for instance before the shop has answered. Then only the packs for
    // real money are shown, and ON_FETCHSHOPDATALIST_RSP brings the others in.
    const auto* offers = PlayerDataMgr::GetDataMgr<ShopDataMgr>()->GetShopDataByShopType(
        MobaResDBMeta::ShopSheet::SHOPSHEET_ZHUANPANGIFT);
    const auto gifts = GameDataMgr::Instance()->GetGameDataList<ResZhuanpanGiftDescExport>();
    const size_t forGameMoney = offers ? offers->size() : 0;
    CreateWidgetWithRoot(m_TransTaskItemParent, m_Template,
                         static_cast<int>(forGameMoney + gifts.size()),
                         m_UIZhuanpanGiftItemWidgets);
    // With 2 offers and 3 gifts, widgets 0 and 1 show the offers, and widgets 2 to 4 show gifts 0
    // to 2. This relies on CreateWidgetWithRoot leaving exactly as many widgets as were asked for.
    for (size_t i = 0; i < m_UIZhuanpanGiftItemWidgets.size(); ++i)
        if (i < forGameMoney)
            m_UIZhuanpanGiftItemWidgets[i]->OnShow((*offers)[i]);
        else
            m_UIZhuanpanGiftItemWidgets[i]->OnShow(*gifts[i - forGameMoney]);
}

void UIZhuanpanGiftItemWidget::Bind(UIBinder& ui) {
    ui(m_TxtTitle, "m_TxtTitle");
    ui(m_TxtLimit, "m_TxtLimit");
    ui(m_TransAwardParent, "m_TransAwardParent");
    ui(m_BtnGetReward, "m_BtnGetReward", &UIZhuanpanGiftItemWidget::OnClickBuy);
    ui(m_ImgResume, "m_BtnGetReward/m_ImgResume");
    ui(m_TxtResume, "m_BtnGetReward/m_TxtResume");
    // Needs no check of m_GiftDesc, unlike OnClickBuy: this button is visible only for an offer
    // that is paid with an advert.
    ui(m_BtnGoForward, "m_BtnGoForward", [this] { m_Offer.Buy(); });
}

void UIZhuanpanGiftItemWidget::OnShow(const ShopDataMgr::Offer& offer) {
    // Cleared first, so that a tap is never charged to a real money pack this widget showed
    // earlier.
    m_GiftDesc = nullptr;
    if (!m_Offer.SetOrHide(offer, *Owner()))
        return LogUtils::LogError("The wheel cannot sell pack {0}", offer ? offer->id : 0);
    const bool isAdvert = m_Offer.BuyWay().moneyType == MoneyType::MONEYTYPE_ADV;
    m_TxtTitle->SetText(m_Offer.Row().GetName());
    // A limit of 0 stands for an offer without a limit.
    OnShowLimit(offer->buyCount, m_Offer.IsLimited() ? offer->limitCount : 0);
    m_Offer.ShowPrice(m_ImgResume, m_TxtResume);
    EngineUtils::SetActive(m_BtnGoForward, isAdvert);
    EngineUtils::SetActive(m_BtnGetReward, !isAdvert);
    UICommonRewardItem::Fill(*this, m_TransAwardParent, m_Offer.Awards(), m_UICommonRewardItemList);
}

void UIZhuanpanGiftItemWidget::OnShow(const ResZhuanpanGiftDescExport& gift) {
    m_GiftDesc = &gift;
    m_Offer.Set(nullptr);  // notices an offer that replaces this pack
    // The widget may have shown an offer before, so its visibility is set anew, as are the buttons
    // and the price icon below.
    Owner()->SetActive(true);
    m_TxtTitle->SetText(gift.GetName());
    EngineUtils::SetActive(m_TxtLimit.Get(), false);
    const auto* goods = ShopDataMgr::GetRechargeDescByGoodsID(gift.GetGoodsID());
    // 0 marks a pack without a recharge row; OnClickBuy then sends nothing.
    m_RechargeID = goods ? goods->iID() : 0;
    if (!goods)
        return LogUtils::LogError("UIZhuanpanGiftItemWidget.rechargeDesc is null : {0}",
                                  gift.GetGoodsID());
    OnShowLimit(Wheel().GetBuyCnt(gift.iID()), gift.iLimitNum());
    m_TxtResume->SetText(TextOf(Texts::BuyPass, goods->iPrice()));
    EngineUtils::SetActive(m_ImgResume.Get(), false);
    EngineUtils::SetActive(m_BtnGoForward, false);
    EngineUtils::SetActive(m_BtnGetReward, true);
    UICommonRewardItem::Fill(*this, m_TransAwardParent, AwardsOf(gift.m_Rewards),
                             m_UICommonRewardItemList);
}

// A limit of 0 hides the text and never grays the buttons. With a limit of 3, the third purchase
// grays them, and both are set because only one is visible at a time.
void UIZhuanpanGiftItemWidget::OnShowLimit(int bought, int limit) {
    EngineUtils::SetActive(m_TxtLimit.Get(), limit > 0);
    m_TxtLimit->SetText(TextOf(Texts::WheelLimit, bought, limit));
    for (const auto& button : {m_BtnGetReward, m_BtnGoForward})
        EngineUtils::SetGray(button->Get<engine::Image>(), limit > 0 && bought >= limit);
}

void UIZhuanpanGiftItemWidget::OnClickBuy() {
    if (!m_GiftDesc) {
        m_Offer.Buy();
        return;
    }
    const int limit = m_GiftDesc->iLimitNum();
    // SetGray is given only the button's image, so the limit is checked again here. The count is
    // asked anew, as it may have changed since the pack was drawn.
    if (limit > 0 && Wheel().GetBuyCnt(m_GiftDesc->iID()) >= limit)
        return UICommonTips::Show(Texts::GiftIsSoldOut);
    if (m_RechargeID) PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(m_RechargeID);
}
