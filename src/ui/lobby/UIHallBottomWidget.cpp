/*
 * Switches the lobby between its pages. One table describes each page, and its entry at index i
 * drives the tab at index i, so binding, highlighting and lock marks all walk the two in step. A
 * tap passes the unlock check, moves the highlight, swaps the windows and then tells the parent
 * UIMainEnter.
 */
#include "ui/lobby/UIHallBottomWidget.h"

#include <algorithm>

#include "player/SystemMgr.h"
#include "tables/lobby/Systems.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/lobby/UIMainEnter.h"

using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::ResSystemType;

namespace {

struct Page {
    ResSystemType system;
    std::string_view window;
    std::string_view details;  // another window that closes with it
    const char *select, *lock, *button;
};

// The order ties each entry to m_Tabs, and the number of entries must equal the size of that
// array, now five.
constexpr Page kPages[] = {
    {SYSTEMTYPE_SHOP,
     "UIShopMain",
     {},
     "ShopPage/m_GoShopSelect",
     "ShopPage/m_TransShopLock",
     "ShopPage/m_BtnShop"},
    {SYSTEMTYPE_EQUIP,
     "UIEquipMain",
     {},
     "EquipPage/m_GoEquipSelect",
     "EquipPage/m_TransEquipLock",
     "EquipPage/m_BtnEquip"},
    {SYSTEMTYPE_BATTLE,
     "UIHallLevelMain",
     {},
     "BattlePage/m_GoBattleSelect",
     nullptr,
     "BattlePage/m_BtnBattle"},
    {SYSTEMTYPE_SKILL, "UISkillUpgradeMain", "UISkillUpgradeDetails", "SkillIPage/m_GoSkillSelect",
     "SkillIPage/m_TransSkillLock", "SkillIPage/m_BtnSkill"},
    {SYSTEMTYPE_CASTER,
     "UICastleList",
     {},
     "CityPage/m_GoCitySelect",
     "CityPage/m_TransCityLock",
     "CityPage/m_BtnCity"},
};

void Open(const Page& opened) {
    UIManager& windows = *UIManager::Instance();
    for (const Page& page : kPages) {
        // The chosen page is skipped, so a tap on the page that is already open does not close it
        // first.
        if (&page == &opened) continue;
        windows.DisableWindow(page.window);
        windows.DisableWindow(page.details);
    }
    windows.ShowWindow(opened.window);
}

}  // namespace

void UIHallBottomWidget::Bind(UIBinder& ui) {
    for (size_t i = 0; i < m_Tabs.size(); ++i) {
        const Page& page = kPages[i];
        ui(m_Tabs[i].select, page.select);
        if (page.lock) ui(m_Tabs[i].lock, page.lock);
        // The handler keeps a reference to the entry, which is valid for good because kPages is
        // static.
        ui(m_Tabs[i].button, page.button, [this, &page] { OnShowHallBottomTab(page.system); });
    }
}

void UIHallBottomWidget::OnShowHallBottomTab(ResSystemType tabType) {
    if (!SystemMgr::Inst().IsUnLockSystem(tabType, true)) return;
    // For a system without an entry this is the end of the table, which equals no entry's address:
    // every highlight goes off and no window changes, but the parent is still told.
    const auto opened = std::ranges::find(kPages, tabType, &Page::system);
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        EngineUtils::SetActive(m_Tabs[i].select, &kPages[i] == opened);
    if (opened != std::end(kPages)) Open(*opened);
    static_cast<UIMainEnter*>(GetParent())->OnShowHallBottomTab(tabType);
}

void UIHallBottomWidget::OnShowSystemLock() {
    for (size_t i = 0; i < m_Tabs.size(); ++i)
        EngineUtils::SetActive(m_Tabs[i].lock,
                               !SystemMgr::Inst().IsUnLockSystem(kPages[i].system, false));
}
