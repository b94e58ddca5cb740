/*
 * Fills the Defence page with its places and takes the player to the one tapped. A place is a
 * UICastleType, which leads through EntryOf to its name, the system that unlocks it and the window
 * it opens. OnShow gives the types to the widgets by position, and each widget keeps its type for
 * the tap.
 */
#include "ui/lobby/castle/UICastleList.h"

#include "player/SystemMgr.h"
#include "tables/lobby/Systems.h"
#include "texts/Castle.h"
#include "ui/lobby/UIInterfaceJumpUtils.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/Items.h"
#include "ui_framework/messages/Stages.h"

using enum MobaResDBMeta::ResSystemType;

namespace {

struct Entry {
    int name;
    MobaResDBMeta::ResSystemType system;
    UIWindowName window;
};

/// By UICastleType, without NONE.
constexpr Entry kEntries[] = {{Texts::CityWall, SYSTEMTYPE_CASTER_WALL, "UICastleWall"},
                              {Texts::Abyss, SYSTEMTYPE_CASTER_ABYSS, "UIAbyssMain"}};

// Five slots to match the widgets of the page. The three without a value are zero, which is NONE,
// and their widgets hide themselves.
constexpr std::array<UICastleType, 5> m_UICastleDatas{UICastleType::WALL, UICastleType::ABYSS};

// The table has no row for NONE, hence the minus one: WALL = 1 reads row 0. Callers must rule out
// NONE first.
const Entry& EntryOf(UICastleType type) {
    return kEntries[static_cast<int>(type) - 1];
}

}  // namespace

void UICastleList::Bind(UIBinder& ui) {
    ui(m_BtnBack, "down/m_BtnBack", [] { UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_BATTLE); });
    ui(m_UICastleItemWidgets, "sc/UICastleItemWidgetArray");
    ui(m_UICurrencyBarWidgets, "UICurrencyBarWidgetArray");
}

void UICastleList::Created() {
    using namespace UIMsgIDDef;
    RedrawOn(&UICastleList::OnShow, SyncMoneyNotify, Net_S2cLevelUp, UI_ABYSS_AWARDNOTIFY,
             UI_BAG_ITEM_CHANG);
}

void UICastleList::OnShow() {
    ShowMoney(m_UICurrencyBarWidgets, [] { UIInterfaceJumpUtils::JumpHall(SYSTEMTYPE_SHOP); });
    for (size_t i = 0; i < m_UICastleItemWidgets.size(); ++i)
        m_UICastleItemWidgets[i]->OnShow(m_UICastleDatas[i]);
}

void UICastleItemWidget::Bind(UIBinder& ui) {
    ui(m_BtnForward, "m_BtnForward", &UICastleItemWidget::OnClickBtnForward);
    ui(m_TxtName, "m_BtnForward/biaoti/m_TxtName");
    ui(m_TransRedPoint, "m_BtnForward/m_TransRedPoint");
    ui(m_GoBack, "m_GoBack");
}

void UICastleItemWidget::OnShow(UICastleType type) {
    m_UICastleType = type;
    // Runs before the return, so an unused slot is hidden and a used one is shown again.
    Owner()->SetActive(type != UICastleType::NONE);
    if (type == UICastleType::NONE) return;
    const Entry& entry = EntryOf(type);
    EngineUtils::SetActive(m_GoBack, false);
    m_TxtName->SetText(UIManager::Instance()->GetLanguageByKey(entry.name));
    m_CasterUnLockEntry.OnShowUnlockFlag(entry.system, Owner());
    m_RedPoint.CreateWidget(this, m_TransRedPoint,
                            SystemMgr::Inst().IsRedPointSystem(entry.system));
}

void UICastleItemWidget::OnClickBtnForward() {
    if (m_UICastleType == UICastleType::NONE) return;
    const Entry& entry = EntryOf(m_UICastleType);
    // The lock is checked at the tap, so a place that is drawn but still locked does not open.
    if (!SystemMgr::Inst().IsUnLockSystem(entry.system, true)) return;
    UIInterfaceJumpUtils::LeaveLobby("UICastleList", entry.window);
}
