/*
 * Shows two month cards side by side and lets the player buy them. The window passes a card type
 * to each widget, which looks up its server data and table row and fills in rewards, privileges,
 * time and price. A purchase only sends a request; when ON_MONTHCARD_ACTIVE arrives, the window
 * draws both cards again.
 */
#include "ui/lobby/payment/UIMonthlyCardMain.h"

#include "engine_core/Format.h"
#include "foundation/LogUtils.h"
#include "player/Awards.h"
#include "player/PlayerDataMgr.h"
#include "player/ShopDataMgr.h"
#include "texts/Payment.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Shop.h"

void UIMonthlyCardMain::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "cards/m_BtnQuit", [this] { Close(); });
    ui(m_Super, "cards/super");
    ui(m_Welfare, "cards/welfare");
}

void UIMonthlyCardMain::Created() {
    RedrawOn(&UIMonthlyCardMain::OnShow, UIMsgIDDef::ON_MONTHCARD_ACTIVE);
}

void UIMonthlyCardMain::OnShow() {
    using enum MobaResDBMeta::MonthCardType;
    m_Super->OnShow(MONTHCARD_SUPER);
    m_Welfare->OnShow(MONTHCARD_WELFARE);
}

void UIMonthlyCardWidget::Bind(UIBinder& ui) {
    ui(m_TransQuicklyRewardContent, "m_TransQuicklyRewardContent");
    ui(m_TransDayRewardContent, "m_TransDayRewardContent");
    ui(m_EachDay, "daily");
    ui(m_TransPowerItemParent, "m_TransPowerItemParent");
    ui(m_PowerTemplate, "m_TransPowerItemParent/UIMonthlyCardPowerWidget");
    ui(m_TxtTime, "m_TxtTime");
    ui(m_BtnRecharge, "m_BtnRecharge", [this] {
        // The row is the one found by the last OnShow(). Without it there is no goods ID to order,
        // so the tap does nothing.
        if (m_Row) PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sRechargeReq(m_Row->iGoodsID());
    });
    ui(m_TxtRecharge, "m_BtnRecharge/m_TxtRecharge");
}

/// Besides immediate rewards, the Super Card lists daily ones and the Bonus Card its privileges.
void UIMonthlyCardWidget::OnShow(MonthCardDataMgr::MonthCardType type) {
    const MonthCardDataMgr& cards = *PlayerDataMgr::GetDataMgr<MonthCardDataMgr>();
    const MonthCardServerData* card = cards.GetMonthCardData(type);
    // Replaced at each drawing, even by null, so that the button cannot order from an outdated
    // row. When there is none, the method logs it and returns before it touches the rest of the
    // card.
    m_Row = card ? card->resMonthCardDesc : nullptr;
    if (!m_Row)
        return LogUtils::LogError("UIMonthlyCardMain: there is no card {0}",
                                  static_cast<int>(type));
    const ResMonthCardDescExport& row = *m_Row;
    UICommonRewardItem::Fill(*this, m_TransQuicklyRewardContent, AwardsOf(row.m_DirectRewards),
                             m_Quickly);
    const bool isSuper = type == MobaResDBMeta::MonthCardType::MONTHCARD_SUPER;
    // Stays empty for the Bonus Card. It is passed to Fill() even so, and the daily section is
    // hidden because the list is empty, which also covers a Super Card without daily rewards.
    std::vector<UICommonAwardTipsData> eachDay;
    if (isSuper) eachDay = AwardsOf(row.m_Rewards);
    UICommonRewardItem::Fill(*this, m_TransDayRewardContent, eachDay, m_Day);
    EngineUtils::SetActive(m_EachDay, !eachDay.empty());
    // Collects the positive authority types, and for the Bonus Card alone. Entries of 0 or less
    // are left out, so types 0, 2 and 3 give two lines.
    std::vector<int> powers;
    for (const ResMonthCardAuthorityExport& authority : row.m_Authoritys)
        if (!isSuper && authority.GetType() > 0) powers.push_back(authority.GetType());
    ShowEntries(m_TransPowerItemParent, m_PowerTemplate, m_Powers, powers,
                [](UIMonthlyCardPowerWidget& power, int authority) { power.OnShow(authority); });
    const UIManager& ui = *UIManager::Instance();
    // An active card shows the days that remain, any other the full length from its table row.
    m_TxtTime->SetText(card->active
                           ? ui.GetLanguageByKey(Texts::CardDaysLeft, cards.GetMonCardLeftDay(type))
                           : ui.GetLanguageByKey(Texts::CardLasts, row.iDay()));
    // The price is looked up by the same goods ID that the button orders, so text and purchase
    // belong together.
    m_TxtRecharge->SetText(
        engine::Format("￥{0}", ShopDataMgr::GetShopRechargeMoney(row.iGoodsID())));
}

void UIMonthlyCardPowerWidget::Bind(UIBinder& ui) {
    ui(m_TxtName, "m_TxtName");
}

void UIMonthlyCardPowerWidget::OnShow(int authority) {
    constexpr int kFirst = 11001, kLast = 11004;  // by MonthCardAuthorityType
    // Authority 1 gives text 11001 and authority 4 gives 11004. Authority 5 would give 11005,
    // which is out of range, so the name keeps the text it had.
    const int key = kFirst + authority - 1;
    if (key >= kFirst && key <= kLast) EngineUtils::SetText(m_TxtName, key);
}
