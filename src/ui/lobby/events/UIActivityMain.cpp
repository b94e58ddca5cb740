/*
 * Runs a window with four tabs, where one page is open at a time. Tab taps, OnShow and most of the
 * messages handled in Created lead to OnShowUIActivity, which stores the tab, shows its page,
 * hides the others and refreshes the red points. The label enum, kTabs, m_Tabs and the list of
 * pages share one order, so a new tab has to be added to them at the same position.
 */
#include "ui/lobby/events/UIActivityMain.h"

#include <algorithm>

#include "player/PlayerDataMgr.h"
#include "player/SevenSignDataMgr.h"
#include "tables/lobby/Systems.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Tasks.h"

using MobaResDBMeta::ShopSheet;

namespace {

bool HasReward(const char* event) {
    const auto& events = *PlayerDataMgr::GetDataMgr<ActivityDataMgr>();
    return events.IsVisiableRedpoint(events.GetCfgValue(event, "ActivityID"));
}

bool HasGift() {
    using enum ShopSheet;
    // These are the sheets that the gift page has tabs for. A sheet added there needs an entry
    // here too, or its offers light no red point on the outer tab.
    constexpr std::array kGifts{SHOPSHEET_GIFT_DAY, SHOPSHEET_GIFT_WEEK, SHOPSHEET_GIFT_MONTH};
    return std::ranges::any_of(kGifts, [](ShopSheet sheet) {
        return PlayerDataMgr::GetDataMgr<ShopDataMgr>()->IsVisiableRedpoint(sheet);
    });
}

struct TabNodes {
    const char *toggle, *redPointParent;
    // A plain function pointer, so the lambdas in kTabs cannot capture anything. They ask the data
    // managers again on each refresh.
    bool (*hasRedPoint)();
};
constexpr std::array kTabs{
    TabNodes{"m_TogDayReCharge", "m_TransDayRedParent",
             [] { return HasReward("DailyReCharge60") || HasReward("DailyReCharge300"); }},
    TabNodes{"m_TogTotleReCharge", "m_TransRechangeRedParent",
             [] { return HasReward("TotleReCharge"); }},
    TabNodes{"m_TogGift", "m_TransGiftRedParent", HasGift},
    TabNodes{"m_TogSevenDay", "m_TransSevenDayRedParent",
             [] { return PlayerDataMgr::GetDataMgr<SevenSignDataMgr>()->IsVisiableRedpoint(); }},
};

}  // namespace

void UIActivityMain::Bind(UIBinder& ui) {
    ui(m_UIDayRechargeWidget, "UIDayRechargeWidget");
    ui(m_UITotleRechargeWidget, "UITotleRechargeWidget");
    ui(m_UIPreferentialGiftWidget, "UIPreferentialGiftWidget");
    ui(m_UISevenDayWidget, "UISevenDayWidget");
    ui(m_UICurrencyBarWidgets, "UICurrencyBarWidgetArray");
    ui(m_GoCommonBg, "m_GoCommonBg");
    ui(m_GoSevenDayBg, "m_GoSevenDayBg");
    ui(m_BtnClose, "down/m_BtnClose", &UIActivityMain::OnClickBtnClose);
    // Builds the node paths from kTabs: index 2 gives "down/m_TogGift" for the button and
    // "down/m_TogGift/m_TransGiftRedParent" for the red point. The same index becomes the label
    // type passed on a tap.
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        const std::string tab = std::string("down/") + kTabs[i].toggle;
        ui(m_Tabs[i].button, tab,
           [this, i] { OnShowUIActivity(static_cast<UIActivityLabelType>(i)); });
        ui(m_Tabs[i].selected, tab + "/m_GoSelect");
        ui(m_Tabs[i].redPointParent, tab + "/" + kTabs[i].redPointParent);
    }
}

void UIActivityMain::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UIActivityMain::OnShowCurrencyBar, SyncMoneyNotify);
    RedrawOn([this] { OnShowUIActivity(m_curUIActivityLabelType); },
             ON_ACTIVITYCOUNTERCHANGE_NOTIFY, ON_ACTIVITYTASKSTATECHANGE_NOTIFY,
             ON_ACTIVITYADD_NOTIFY, ON_ACTIVITYREMOVE_NOTIFY);
    // Refreshes the gift page even while another tab is open. It avoids the page's OnShow, which
    // would also activate the page and put it on screen beside the open one.
    RedrawOn(
        [this] {
            m_UIPreferentialGiftWidget->OnFreshShopSheetData();
            OnShowActivityRedPoint();
        },
        ON_FETCHSHOPDATALIST_RSP, ON_SHOPBUYITEMSUCCESS_RSP, ON_PAYRECHARGEINGO_NOTIFY);
    RedrawOn(
        [this] {
            // Without this check, a check-in message would move the player from another tab to
            // this one.
            if (m_curUIActivityLabelType == UISevenDay) OnShowUIActivity(UISevenDay);
        },
        ON_SEVENDAYDATANOTIFY, ON_SEVENDAYAWARDRSP);
}

void UIActivityMain::OnShow() {
    OnShowUIActivity(m_curUIActivityLabelType);
    OnShowCurrencyBar();
    // The window is drawn with the offers known so far. The shop messages handled in Created draw
    // it again later.
    PlayerDataMgr::GetDataMgr<ShopDataMgr>()->OnC2sFetchActivityShopListReq();
}

void UIActivityMain::OnShowUIActivity(UIActivityLabelType type) {
    m_curUIActivityLabelType = type;
    const std::array<ActivityPage*, 4> pages{
        m_UIDayRechargeWidget.Get(), m_UITotleRechargeWidget.Get(),
        m_UIPreferentialGiftWidget.Get(), m_UISevenDayWidget.Get()};
    for (size_t i = 0; i < pages.size(); ++i) {
        const bool isOpen = i == static_cast<size_t>(type);
        EngineUtils::SetActive(m_Tabs[i].selected, isOpen);
        // A page that is not bound is skipped, but its tab can still be selected.
        if (pages[i]) isOpen ? pages[i]->OnShow() : pages[i]->OnHide();
    }
    EngineUtils::SetActive(m_GoCommonBg, type != UISevenDay);
    EngineUtils::SetActive(m_GoSevenDayBg, type == UISevenDay);
    OnShowActivityRedPoint();
}

void UIActivityMain::OnShowActivityRedPoint() {
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        m_Tabs[i].redPoint.CreateWidget(this, m_Tabs[i].redPointParent, kTabs[i].hasRedPoint());
}

void UIActivityMain::OnShowCurrencyBar() {
    // The callback hands Close to the jump instead of calling it first, so JumpHall has control
    // over when this window goes.
    ShowMoney(m_UICurrencyBarWidgets, [this] {
        UIInterfaceJumpUtils::JumpHall(MobaResDBMeta::ResSystemType::SYSTEMTYPE_SHOP,
                                       [this] { Close(); });
    });
}

// Only this way out shows "UIMainEnter" again. The jump from the currency bar closes the window
// with Close alone.
void UIActivityMain::OnClickBtnClose() {
    Close();
    UIManager::Instance()->ShowWindow("UIMainEnter");
}
