#include "ui/lobby/UIMainEnter.h"

#include "tables/lobby/Systems.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIMsgIDDef.h"
#include "ui/lobby/UIHallBottomWidget.h"
#include "ui/lobby/UIHallTopWidget.h"

using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::ResSystemType;

void UIMainEnter::Bind(UIBinder& ui) {
    ui(m_TransTop, "m_TransTop");
    ui(m_UIHallTopNode, "m_TransTop/UIHallTopWidget");
    ui(m_UIHallBottomNode, "m_TransBottom/UIHallBottomWidget");
}

void UIMainEnter::Created() {
    const auto refreshBars = [this] { m_UIHallTopNode->OnFreshCurrencyBars(); };
    const auto refreshLocks = [this] { m_UIHallBottomNode->OnShowSystemLock(); };
    RegisterMessage(UIMsgIDDef::Net_S2cLevelUp, [=, this] {
        m_UIHallTopNode->OnFreshLevel();
        refreshLocks();
    });
    RegisterMessage(UIMsgIDDef::ON_BATTLE_LEVEL_CHANGE, refreshLocks);
    RegisterMessage(UIMsgIDDef::RenameRsp, [this] { m_UIHallTopNode->OnFreshName(); });
    RegisterMessage(UIMsgIDDef::ON_FRESH_PLAYER_VIGOR, refreshBars);
    RegisterMessage(UIMsgIDDef::ON_FRESH_PLAYER_MAXVIGOR, refreshBars);
    RegisterMessage(UIMsgIDDef::SyncMoneyNotify, [this](MobaResDBMeta::MoneyType kind, int) {
        m_UIHallTopNode->SyncMoneyNotify(kind);
    });
}

void UIMainEnter::OnShow() {
    m_UIHallTopNode->OnShow();
    m_UIHallBottomNode->OnShowSystemLock();
    const ResSystemType* page = Param<ResSystemType>();
    JumpHallSystem(page ? *page : SYSTEMTYPE_BATTLE);
}

void UIMainEnter::JumpHallSystem(ResSystemType tabType) {
    m_UIHallBottomNode->OnShowHallBottomTab(tabType);
}

void UIMainEnter::OnClickBtnShop() {
    JumpHallSystem(SYSTEMTYPE_SHOP);
}

/// These pages need the room.
void UIMainEnter::OnShowHallBottomTab(ResSystemType tabType) {
    const bool isTall =
        tabType == SYSTEMTYPE_SHOP || tabType == SYSTEMTYPE_EQUIP || tabType == SYSTEMTYPE_CASTER;
    EngineUtils::SetActive(m_TransTop, !isTall);
}
