/*
 * Runs the lobby's frame: a top bar with the player's data and a bottom bar whose buttons switch
 * between page windows. UIMainEnter receives the messages and passes them to the two widgets,
 * which read the current values from shared state such as UIMainContext and SystemMgr. A page
 * change goes through UIHallBottomWidget::OnShowHallBottomTab, which checks the lock, opens the
 * window and then calls back to the parent to show or hide the top bar. The table kPages describes
 * the buttons and is matched to m_Tabs by index.
 */
#include "ui/lobby/UIMainEnter.h"

#include <algorithm>
#include <utility>

#include "engine/device/Screen.h"
#include "engine_core/Clock.h"
#include "engine_core/Settings.h"
#include "net_messages/PlayerData.h"
#include "player/MailDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "player/ShopDataMgr.h"
#include "player/SystemMgr.h"
#include "session/BuildFlags.h"
#include "session/LogicCoreBehavior.h"
#include "session/UIMainContext.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Systems.h"
#include "ui/lobby/PlayerExp.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UITipsQueueMgr.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Equipment.h"
#include "ui_framework/messages/Growth.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Shop.h"
#include "ui_framework/messages/Stages.h"

using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::MoneyType;
using MobaResDBMeta::ResSystemType;

namespace {

/// Returns whether to offer the first recharge, while any of it is left: once a day, once more on a
/// day when the player lost a battle, and after a stage was won while the offer was still locked.
bool IsFirstRechargeDue() {
    // Comes before any state is touched, so a hidden offer uses up neither the marks of the day
    // nor the two flags.
    if (!SystemMgr::Inst().IsVisiableSystem(SYSTEMTYPE_FIRSTCHARGE)) return false;
    const auto isFirstToday = [](const char* reason) {
        // The key joins account and reason, so each account has a separate mark for each reason.
        // With 14 stored, another call on day 14 returns false, while a call on day 15 stores 15
        // and returns true.
        const std::string key = UIMainContext::AccountID + reason;
        const int today = engine::Clock::Now().day;
        if (engine::Settings::GetInt(key) == today) return false;
        engine::Settings::SetInt(key, today);
        return true;
    };
    // Cleared even when the daily offer is due anyway, so an unlock leads to one extra offer at
    // most.
    const bool wasLocked = std::exchange(UIMainContext::bFirstLockCharge, false);
    // The daily check stands first because it also stores the day. The other way round, an unlock
    // would skip it, and the next opening on that day would offer again.
    if (isFirstToday("shouchongdalian_day") || wasLocked) return true;
    // The flag is tested before the daily mark, so a day without a defeat does not use up that
    // mark. On the first opening of a day this line is not reached, and a defeat still counts for
    // the next opening.
    return std::exchange(UIMainContext::bLastBattleLose, false) &&
           isFirstToday("guanqiashibaidalian_day");
}

}  // namespace

void UIMainEnter::Bind(UIBinder& ui) {
    ui(m_TransTop, "m_TransTop");
    ui(m_UIHallTopNode, "m_TransTop/UIHallTopWidget");
    ui(m_UIHallBottomNode, "m_TransBottom/UIHallBottomWidget");
}

void UIMainEnter::Created() {
    const auto refreshBars = [this] { m_UIHallTopNode->OnFreshCurrencyBars(); };
    const auto refreshLocks = [this] { m_UIHallBottomNode->OnShowSystemLock(); };
    using namespace UIMsgIDDef;
    // These messages only set a flag, and the red dots are worked out in
    // UIHallBottomWidget::Frame. Three of them, Net_S2cLevelUp, SyncMoneyNotify and
    // ON_BATTLE_LEVEL_CHANGE, are registered again below for other parts of the frame.
    RedrawOn([this] { m_UIHallBottomNode->OnShowRedPoints(); }, Net_S2cLevelUp, SyncMoneyNotify,
             UI_BAG_ITEM_CHANG, ON_BATTLE_LEVEL_CHANGE, ON_FRESH_ALL_EQUIPABLEGEM, ON_EQUIP_UPGRADE,
             ON_FRESH_GEM_LOCKSTATE, ON_LOAD_GEM_INFO, ON_UNLOAD_GEM_INFO, ON_WASH_GEMDATA,
             ON_SELECT_CUREQUIPCASE, ON_UPGRADE_SKILLGROUP, UI_WALL_LEVELUP, ON_UPLEVEL_HERO_SKIN,
             ON_UPSTAR_HERO_SKIN, UI_ABYSS_CHALLENGE, UI_ABYSS_AWARDNOTIFY,
             UI_COLLECTION_LEVEL_CHANGGE, UI_COLLECTION_STAR_CHANGGE, ON_FETCHSHOPDATALIST_RSP,
             ON_SHOPBUYITEMSUCCESS_RSP);
    RegisterMessage(UIMsgIDDef::Net_S2cLevelUp, [=, this] {
        m_UIHallTopNode->OnFreshLevel();
        refreshLocks();
    });
    RegisterMessage(UIMsgIDDef::ON_BATTLE_LEVEL_CHANGE, refreshLocks);
    RegisterMessage(UIMsgIDDef::RenameRsp, [this] { m_UIHallTopNode->OnFreshName(); });
    RegisterMessage(UIMsgIDDef::ON_FRESH_PLAYER_VIGOR, refreshBars);
    RegisterMessage(UIMsgIDDef::ON_FRESH_PLAYER_MAXVIGOR, refreshBars);
    // The second value is ignored, as the widget redraws from the stored data; the kind only
    // decides whether the experience slider is refreshed too.
    RegisterMessage(UIMsgIDDef::SyncMoneyNotify, [this](MobaResDBMeta::MoneyType kind, int) {
        m_UIHallTopNode->SyncMoneyNotify(kind);
    });
}

void UIMainEnter::OnOpen() {
    // The pass can still be open if another window was requested while it was loading. It would
    // cover every page, and this frame would cover its close button.
    UIManager::Instance()->DisableWindow("UIBPMain");
    if (IsFirstRechargeDue())
        UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(
            {.tipsType = TipsType::TIPS_1ST, .tipsPath = "UI1stCharge"});
    const ResSystemType* page = Param<ResSystemType>();
    // The null test must come first, as the window can be opened without a parameter. A missing or
    // locked page leads to the battle page instead.
    const bool isOpen = page && SystemMgr::Inst().IsUnLockSystem(*page, true);
    JumpHallSystem(isOpen ? *page : SYSTEMTYPE_BATTLE);
}

void UIMainEnter::OnShow() {
    RequestLists();
    m_UIHallTopNode->OnShow();
    m_UIHallBottomNode->OnShowSystemLock();
    m_UIHallBottomNode->OnShowRedPoints();
}

void UIMainEnter::RequestLists() {
    PlayerDataMgr::GetDataMgr<MailDataMgr>()->OnViewMailReq();
    ShopDataMgr& shop = *PlayerDataMgr::GetDataMgr<ShopDataMgr>();
    shop.OnC2sFetchMainShopListReq();
    shop.OnC2sFetchActivityShopListReq();
    shop.OnC2sFetchActivityWheelShopListReq();
}

void UIMainEnter::JumpHallSystem(ResSystemType tabType) {
    // The bottom widget may refuse a locked page. If it accepts, it calls OnShowHallBottomTab of
    // this class itself, so callers must not do that as well.
    m_UIHallBottomNode->OnShowHallBottomTab(tabType);
}

void UIMainEnter::OnClickBtnShop() {
    JumpHallSystem(SYSTEMTYPE_SHOP);
}

/// Hides the top bar on pages that need the space.
void UIMainEnter::OnShowHallBottomTab(ResSystemType tabType) {
    const bool hidesTopBar =
        tabType == SYSTEMTYPE_SHOP || tabType == SYSTEMTYPE_EQUIP || tabType == SYSTEMTYPE_CASTER;
    // Set on every page change in both directions, so going from the shop to the battle page
    // brings the bar back.
    EngineUtils::SetActive(m_TransTop, !hidesTopBar);
}

namespace {

/// Returns a tap handler that opens the window.
auto Opens(UIWindowName window) {
    // Captures the name by value, because the handler runs long after this function has returned.
    return [window] { UIManager::Instance()->ShowWindow(window); };
}

}  // namespace

void UIHallTopWidget::Bind(UIBinder& ui) {
    ui(m_TxtPlayerName, "Account/PlayerNameBg/m_TxtPlayerName");
    ui(m_SliderPlayerExp, "Account/PlayerNameBg/m_SliderPlayerExp");
    ui(m_TxtPlayerLevel, "Account/PlayerLevelBg/m_TxtPlayerLevel");
    ui(m_ImgTouXiangIconFrame, "Account/TouXiang/m_ImgTouXiangIconFrame");
    ui(m_ImgTouXiangIcon, "Account/TouXiang/m_ImgTouXiangIcon");
    ui(m_BtnTouXiang, "Account/TouXiang/m_BtnTouXiang", Opens("UIPersonMain"));
    ui(m_TransGm, "m_TransGm");
    ui(m_BtnGm, "m_TransGm/m_BtnGm", Opens("UIMainGm"));
    ui(m_UICurrencyBarWidgets, "UICurrencyBarWidgetArray");
}

void UIHallTopWidget::OnShow() {
    // Without icon data the picture stays as it is; the same holds for the frame below.
    if (const auto& icons = UIMainContext::playerIcons)
        UISpriteUtils::SetTouXiangSprite(m_ImgTouXiangIcon, icons->cur_icon);
    if (const auto& frames = UIMainContext::playerIconEdge)
        UISpriteUtils::SetTouXiangFrameSprite(m_ImgTouXiangIconFrame, frames->cur_edge);
    OnFreshName();
    OnFreshLevel();
    OnFreshCurrencyBars();
    const LogicCoreBehavior* client = LogicCoreBehavior::instance;
    // The client is tested for null first, so the button is simply hidden while there is no
    // instance.
    EngineUtils::SetActive(m_TransGm, client && client->IsHallOpenGM() && !BuildFlags::bGov);
}

void UIHallTopWidget::OnFreshName() {
    m_TxtPlayerName->SetText(UIMainContext::NickName);
}

void UIHallTopWidget::OnFreshLevel() {
    m_TxtPlayerLevel->SetText(std::to_string(UIMainContext::playerLevel));
    OnFreshExp();  // the next level needs a different amount
}

void UIHallTopWidget::OnFreshExp() {
    m_SliderPlayerExp->SetValue(PlayerExp::Now().Progress());
}

void UIHallTopWidget::OnFreshCurrencyBars() {
    // The cast is unchecked, so this widget must keep a UIMainEnter as its parent. The parent is
    // looked up at the tap, not when the bars are drawn.
    ShowMoney(m_UICurrencyBarWidgets,
              [this] { static_cast<UIMainEnter*>(GetParent())->OnClickBtnShop(); });
}

void UIHallTopWidget::SyncMoneyNotify(MoneyType kind) {
    // Experience arrives as a kind of money, but is shown on the slider and not only in the bars.
    if (kind == MoneyType::MONEYTYPE_EXP) OnFreshExp();
    OnFreshCurrencyBars();
}

namespace {

// One button of the bottom bar with its window and the paths of its parts. A null path means that
// the button lacks this part, as the battle page has no lock. At most two lessons fit, since
// ShowGuides uses their position as an index into Tab::guides.
struct Page {
    ResSystemType system;
    UIWindowName window;
    UIWindowName details;  // another window that closes with it
    const char *select, *lock, *button, *redPointParent, *guide;
    std::initializer_list<GuideStepType> lessons;  // start with a tap on this button
};

// Row i belongs to m_Tabs[i], so the number of rows must equal the size of that array, now 5. With
// fewer rows the loops would read past the end; a further row would get no button.
constexpr Page kPages[] = {
    {SYSTEMTYPE_SHOP,
     "UIShopMain",
     {},
     "ShopPage/m_GoShopSelect",
     "ShopPage/m_TransShopLock",
     "ShopPage/m_BtnShop",
     "ShopPage/m_TransShopRedParent",
     "ShopPage/m_BtnShop/m_TransShopGuideParent",
     {GuideStepType::SHOP}},
    {SYSTEMTYPE_EQUIP,
     "UIEquipMain",
     {},
     "EquipPage/m_GoEquipSelect",
     "EquipPage/m_TransEquipLock",
     "EquipPage/m_BtnEquip",
     "EquipPage/m_TransEquipRedParent",
     "EquipPage/m_BtnEquip/m_TransEquipGuideParent",
     {GuideStepType::UPEQUUP, GuideStepType::EQUIPGEM}},
    {SYSTEMTYPE_BATTLE,
     "UIHallLevelMain",
     {},
     "BattlePage/m_GoBattleSelect",
     nullptr,
     "BattlePage/m_BtnBattle",
     nullptr,
     nullptr,
     {}},
    {SYSTEMTYPE_SKILL,
     "UISkillUpgradeMain",
     "UISkillUpgradeDetails",
     "SkillIPage/m_GoSkillSelect",
     "SkillIPage/m_TransSkillLock",
     "SkillIPage/m_BtnSkill",
     "SkillIPage/m_TransSkillRedParent",
     "SkillIPage/m_BtnSkill/m_TransSkillGuideParent",
     {GuideStepType::SKILL}},
    {SYSTEMTYPE_CASTER,
     "UICastleList",
     {},
     "CityPage/m_GoCitySelect",
     "CityPage/m_TransCityLock",
     "CityPage/m_BtnCity",
     "CityPage/m_TransCasterRedParent",
     nullptr,
     {}},
};

void Open(const Page& opened) {
    UIManager& windows = *UIManager::Instance();
    for (const Page& page : kPages) {
        // Compares addresses, not contents, so the argument must be an element of kPages and not a
        // copy.
        if (&page == &opened) continue;
        windows.DisableWindow(page.window);
        windows.DisableWindow(page.details);
    }
    // A page that opens for the first time loads its widgets, its template, and then its pictures.
    constexpr int kLoadFrames = 3;
    // Asked before ShowWindow, since afterwards the window could exist already and a first opening
    // would go unnoticed.
    if (!windows.GetInterface(opened.window)) engine::Screen::keptFrames = kLoadFrames;
    windows.ShowWindow(opened.window);
}

}  // namespace

void UIHallBottomWidget::Bind(UIBinder& ui) {
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        const Page& page = kPages[i];
        ui(m_Tabs[i].select, page.select);
        if (page.lock) ui(m_Tabs[i].lock, page.lock);
        if (page.redPointParent) ui(m_Tabs[i].redPointParent, page.redPointParent);
        if (page.guide) ui(m_Tabs[i].guide, page.guide);
        // Capturing the row by reference is valid after the loop, because it refers to an element
        // of the static table.
        ui(m_Tabs[i].button, page.button, [this, &page] { OnShowHallBottomTab(page.system); });
    }
}

void UIHallBottomWidget::OnShowHallBottomTab(ResSystemType tabType) {
    // Leaves before anything changes, so the current page stays open and its button stays
    // selected.
    if (!SystemMgr::Inst().IsUnLockSystem(tabType, true)) return;
    // A system without a button yields the end of the table: no button is selected and no window
    // opens, but the type is still stored and the parent still told.
    const auto opened = std::ranges::find(kPages, tabType, &Page::system);
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        EngineUtils::SetActive(m_Tabs[i].select, &kPages[i] == opened);
    if (opened != std::end(kPages)) Open(*opened);
    // Must be stored before ShowGuides, which compares each page with it to drop the finger from
    // the page just opened.
    m_uiBottomTabType = tabType;
    ShowGuides();
    static_cast<UIMainEnter*>(GetParent())->OnShowHallBottomTab(tabType);
}

void UIHallBottomWidget::OnShowSystemLock() {
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        EngineUtils::SetActive(m_Tabs[i].lock,
                               !SystemMgr::Inst().IsUnLockSystem(kPages[i].system, false));
    ShowGuides();
}

/// Points the finger at the button to the next lesson, until the player has opened that page.
void UIHallBottomWidget::ShowGuides() {
    // Lessons of one page share a single place for the finger. While the equipment page is open,
    // both of its entries receive false.
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        for (size_t lesson = 0; lesson < kPages[i].lessons.size(); ++lesson)
            m_Tabs[i].guides[lesson].OnShow(m_Tabs[i].guide, kPages[i].lessons.begin()[lesson],
                                            kPages[i].system != m_uiBottomTabType);
}

void UIHallBottomWidget::Frame() {
    // The flag is cleared before the work, so a change reported during the update is handled in
    // the next frame instead of being lost.
    if (!std::exchange(m_IsChanged, false)) return;
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        if (m_Tabs[i].redPointParent)
            m_Tabs[i].redPoint.CreateWidget(this, m_Tabs[i].redPointParent,
                                            SystemMgr::Inst().IsRedPointSystem(kPages[i].system));
}
