/*
 * Lists the relics, shows the selected one and sends requests to wear or upgrade it. The selection
 * is a group id: OnOpen picks it, a tapped cell changes it through SetCurSelect, and OnShow draws
 * everything from it. The click handlers change no data themselves; the window redraws when a
 * message reports that a relic was upgraded or put on.
 */
#include "ui/lobby/equip/UIHalidomDesc.h"

#include "player/EquipDataMgr.h"
#include "player/PlayerDataMgr.h"
#include "texts/Equipment.h"
#include "texts/General.h"
#include "texts/Skills.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UICommonTips.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"

namespace {

HalidomDataMgr& Relics() {
    return *PlayerDataMgr::GetDataMgr<HalidomDataMgr>();
}

}  // namespace

void UIHalidomItem::Bind(UIBinder& ui) {
    // The cast is unchecked, so this cell may only be placed in a UIHalidomDesc.
    ui(m_BtnHalidom, "m_BtnHalidom",
       [this] { static_cast<UIHalidomDesc*>(GetUIIWindow())->SetCurSelect(m_GroupID); });
    ui(m_ImgHalidomIcon, "m_ImgHalidomIcon");
    ui(m_GoSelectState, "m_GoSelectState");
    ui(m_GoLockState, "m_GoLockState");
    ui(m_GoEquipState, "m_GoEquipState");
}

void UIHalidomItem::OnShow(const HalidomData& halidom, bool isSelected) {
    m_GroupID = halidom.halidomGroupID;
    // The group id names the relic across its levels, while the picture belongs to the row of its
    // current level.
    UISpriteUtils::SetHalidomSprite(m_ImgHalidomIcon, halidom.curHalidomUpgradeDesc->iHalidomID());
    EngineUtils::SetActive(m_GoLockState, !halidom.bUnLock);
    EngineUtils::SetActive(m_GoEquipState, m_GroupID == Relics().GetCurEquipedHalidomGroupID());
    EngineUtils::SetActive(m_GoSelectState, isSelected);
}

void UIHalidomDesc::Bind(UIBinder& ui) {
    ui(m_TxtHalidomName, "up/name/m_TxtHalidomName");
    ui(m_TxtHalidomLv, "up/m_TxtHalidomLv");
    ui(m_ImgGalidomIcon, "up/shengwu/m_ImgGalidomIcon");
    ui(m_TxtHalidomDesc, "down/xiaoguo/m_TxtHalidomDesc");
    ui(m_TransHalidomItemParent,
       "down/shengwu_liebiao/Scroll View/Viewport/m_TransHalidomItemParent");
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_BtnQuit, "m_BtnQuit", [this] { Close(); });
    ui(m_BtnEquip, "down/bt/m_BtnEquip", &UIHalidomDesc::OnClickBtnEquip);
    ui(m_BtnUpgrade, "down/bt/m_BtnUpgrade", &UIHalidomDesc::OnClickBtnUpgrade);
}

void UIHalidomDesc::Created() {
    using namespace UIMsgIDDef;
    // A redraw leaves the upgrade button in place for the next level, so the message that reports
    // an upgrade also goes to IgnoreRepeatedTaps.
    RedrawOn(&UIIWindow::IgnoreRepeatedTaps, ON_UPGRADE_HALIDOM);
    RedrawOn(&UIHalidomDesc::OnShow, ON_UPGRADE_HALIDOM, ON_EQUIPED_HALIDOM);
}

/// Selects the relic in use, or else the first one.
void UIHalidomDesc::OnOpen() {
    m_SelectGroup = Relics().GetCurEquipedHalidomGroupID();
    // The worn group may be unknown to the manager, for example when no relic is worn. The loop
    // then takes the first entry and stops. If there are no relics the id stays as it is, and
    // OnShow and the click handlers return when they find nothing for it.
    if (!Relics().GetHalidomGroupUpgradeByGroupId(m_SelectGroup))
        for (const auto& [group, relic] : Relics().GetHalidomGroupUpgradeDic()) {
            m_SelectGroup = group;
            break;
        }
}

void UIHalidomDesc::SetCurSelect(int groupID) {
    m_SelectGroup = groupID;
    // The whole list is redrawn, because the old cell has to lose its mark as well as the new one
    // gain it.
    OnShow();
}

void UIHalidomDesc::OnShow() {
    // The dictionary is keyed by group, and the cells need only the relics, so these are gathered
    // in a list in the dictionary's order.
    std::vector<HalidomDataMgr::Halidom> relics;
    for (const auto& [group, relic] : Relics().GetHalidomGroupUpgradeDic()) relics.push_back(relic);
    ShowEntries(m_TransHalidomItemParent, nullptr, m_UIHalidomItemList, relics,
                [this](UIHalidomItem& cell, const auto& relic) {
                    cell.OnShow(*relic, relic->halidomGroupID == m_SelectGroup);
                });
    const auto selected = Relics().GetHalidomGroupUpgradeByGroupId(m_SelectGroup);
    // The list is already drawn here; only the details below need a selected relic.
    if (!selected) return;
    const ResHalidomUpgradeDescExport& row = *selected->curHalidomUpgradeDesc;
    m_TxtHalidomName->SetText(row.GetHalidomName());
    const UIManager& ui = *UIManager::Instance();
    // A locked relic has no level worth showing, so the text names the player level at which it
    // opens.
    m_TxtHalidomLv->SetText(
        selected->bUnLock
            ? ui.GetLanguageByKey(Texts::Level, selected->curHalidomLevel)
            : ui.GetLanguageByKey(Texts::OpensAtPlayerLevel, selected->curUnLockParam));
    UISpriteUtils::SetHalidomSprite(m_ImgGalidomIcon, row.iHalidomID());
    m_TxtHalidomDesc->SetText(row.GetUpgradeDesc());
    const bool isEquipped = m_SelectGroup == Relics().GetCurEquipedHalidomGroupID();
    // At level 5 of 5 this is false, and at 4 of 5 it is true. OnClickBtnUpgrade makes the same
    // comparison the other way round, so change both together.
    const bool canUpgrade = selected->curHalidomLevel < selected->maxLevel;
    EngineUtils::SetGray(m_BtnEquip->Get<engine::Image>(), isEquipped || !selected->bUnLock);
    // The grey look does not stop taps. OnClickBtnUpgrade repeats both tests and tells the player
    // the reason.
    EngineUtils::SetGray(m_BtnUpgrade->Get<engine::Image>(), !canUpgrade || !selected->bUnLock);
}

void UIHalidomDesc::OnClickBtnEquip() {
    const auto selected = Relics().GetHalidomGroupUpgradeByGroupId(m_SelectGroup);
    if (!selected) return;
    if (m_SelectGroup == Relics().GetCurEquipedHalidomGroupID())
        return UICommonTips::Show(Texts::RelicIsWorn);
    // The request names the set to change and the id from the current upgrade row, not the group
    // id used for the selection.
    Relics().OnC2sHalidomEquipReq(PlayerDataMgr::GetDataMgr<EquipDataMgr>()->GetCurEquipCaseType(),
                                  selected->curHalidomUpgradeDesc->iHalidomID());
}

void UIHalidomDesc::OnClickBtnUpgrade() {
    const auto selected = Relics().GetHalidomGroupUpgradeByGroupId(m_SelectGroup);
    if (!selected) return;
    // The lock is tested first, so a locked relic gets that reason whatever its level is.
    if (!selected->bUnLock) return UICommonTips::Show(Texts::RelicIsLocked);
    if (selected->curHalidomLevel >= selected->maxLevel)
        return UICommonTips::Show(Texts::RelicIsAtItsHighest);
    Relics().OnC2sHalidomLevelUpReq(selected->curHalidomUpgradeDesc->iHalidomID());
}
