/*
 * Leads the player between lobby pages and other windows. Jump maps a skip type to a window,
 * JumpHall reuses a loaded lobby or opens one at the wanted page, and LeaveLobby closes the lobby
 * once its successor is there. Only JumpHall checks here whether the system is unlocked.
 */
#include "ui/lobby/UIInterfaceJumpUtils.h"

#include "player/SystemMgr.h"
#include "tables/growth/Economy.h"
#include "tables/lobby/Systems.h"
#include "texts/General.h"
#include "ui/lobby/UIMainEnter.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/dialogs/UICommonTips.h"

using enum MobaResDBMeta::ResSystemType;
using enum MobaResDBMeta::UIInterfaceSkipType;
using MobaResDBMeta::ResSystemType;

void UIInterfaceJumpUtils::Jump(MobaResDBMeta::UIInterfaceSkipType toType) {
    // The page travels as the parameter of UIMainEnter.
    const auto open = [](ResSystemType page) {
        UIManager::Instance()->ShowWindow("UIMainEnter", page);
    };
    switch (toType) {
        case UIINTERFACESKIPTYPE_SHOP:
            return open(SYSTEMTYPE_SHOP);
        case UIINTERFACESKIPTYPE_HALL:
        case UIINTERFACESKIPTYPE_LEVEL:
            return open(SYSTEMTYPE_BATTLE);
        case UIINTERFACESKIPTYPE_ACTIVITY:
            return UIManager::Instance()->ShowWindow("UIActivityMain");
        case UIINTERFACESKIPTYPE_EQUIP:
            return open(SYSTEMTYPE_EQUIP);
        case UIINTERFACESKIPTYPE_SKILL:
            return open(SYSTEMTYPE_SKILL);
        // Other types are ignored without a message.
        default:
            return;
    }
}

void UIInterfaceJumpUtils::JumpHall(ResSystemType toType, engine::Callback<void()> callBack) {
    // A locked page ends the call before callBack, so the caller's window stays open.
    if (!SystemMgr::Inst().IsUnLockSystem(toType, true)) return;
    if (auto* lobby = UIManager::Instance()->GetUIWindow<UIMainEnter>("UIMainEnter"))
        lobby->JumpHallSystem(toType);
    else
        UIManager::Instance()->ShowWindow("UIMainEnter", toType);
    if (callBack) callBack();
}

void UIInterfaceJumpUtils::LeaveLobby(UIWindowName page, UIWindowName next) {
    UIManager& windows = *UIManager::Instance();
    // A window that counts as visible but has no instance yet is loading, so a second tap must not
    // request it again.
    if (windows.IsWindowVisable(next) && !windows.GetUIWindow(next)) return;  // it is still loading
    windows.ShowWindow(next, {}, {}, [page, &windows](const std::string& name) {
        // The player has moved to another page, which needs the lobby: cancel.
        if (!windows.IsWindowVisable(page)) return windows.DisableWindow(name);
        // The load failed: the page and the lobby stay open, so the player still has a screen.
        if (!windows.GetUIWindow(name)) return UICommonTips::Show(Texts::NotOpenYet);
        windows.DisableWindow(page);
        windows.DisableWindow("UIMainEnter");
    });
}
