#include "ui/lobby/UIMainEnter.h"

#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Settings.h"
#include "player/SystemMgr.h"
#include "tables/lobby/Systems.h"
#include "ui/framework/EngineUtils.h"
#include "ui/framework/UIBinder.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UITipsQueueMgr.h"
#include "ui/lobby/UIHallBottomWidget.h"
#include "ui/lobby/UIHallTopWidget.h"
#include "ui/lobby/UIMainContext.h"

using enum MobaResDBMeta::ResSystemType;
using MobaResDBMeta::ResSystemType;

namespace {

/// Whether it is time to offer the first recharge: once a day, once more on a day on which the
/// player loses a stage, and when he has won one before the offer was open to him.
bool IsFirstRechargeDue() {
    if (!SystemMgr::Inst().IsUnLockSystem(SYSTEMTYPE_FIRSTCHARGE, false)) return false;
    const auto isFirstToday = [](const char* reason) {
        const std::string key = UIMainContext::AccountID + reason;
        const int today = engine::Clock::Now().day;
        if (engine::Settings::GetInt(key) == today) return false;
        engine::Settings::SetInt(key, today);
        return true;
    };
    const bool wasLocked = std::exchange(UIMainContext::bFirstLockCharge, false);
    if (isFirstToday("shouchongdalian_day") || wasLocked) return true;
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
    if (IsFirstRechargeDue())
        UIManager::Instance()->GetUITipsQueueMgr()->Enqueue(
            {.tipsType = TipsType::TIPS_1ST, .tipsPath = "UI1stCharge"});
    m_UIHallTopNode->OnShow();
    m_UIHallBottomNode->OnShowSystemLock();
    const ResSystemType* page = Param<ResSystemType>();
    const bool isOpen = page && SystemMgr::Inst().IsUnLockSystem(*page, true);
    JumpHallSystem(isOpen ? *page : SYSTEMTYPE_BATTLE);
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
