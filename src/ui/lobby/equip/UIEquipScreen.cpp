/*
 * Draws one cell for each type in a fixed list, EQUIPTYPE_MAX last, and remembers which one is
 * chosen. A tap does not touch the window directly: the cell posts ON_SELECT_CURGEMLABELTUYE with
 * its own type, and the window, registered for that message in Created, stores the type and
 * redraws the cells.
 */
#include "ui/lobby/equip/UIEquipScreen.h"

#include <array>

#include "ui/lobby/equip/EquipTexts.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/UIBinder.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/graphics/UISpriteUtils.h"
#include "ui_framework/messages/Equipment.h"

using enum MobaResDBMeta::EquipType;

void UIEquipScreenItem::Bind(UIBinder& ui) {
    ui(m_BtnScreen, "m_BtnScreen",
       [this] { UIManager::PostMessage(UIMsgIDDef::ON_SELECT_CURGEMLABELTUYE, m_curEquipType); });
    ui(m_GoSelect, "m_GoSelect");
    ui(m_TxtEquipType, "m_TxtEquipType");
    ui(m_ImgIcon, "m_ImgIcon");
}

void UIEquipScreenItem::OnShow(EquipType equipType, EquipType selectEquipType) {
    m_curEquipType = equipType;
    m_TxtEquipType->SetText(EquipTexts::NameOf(equipType));
    UISpriteUtils::SetGemLabelEquipTypeSprite(m_ImgIcon, equipType);
    EngineUtils::SetActive(m_GoSelect, equipType == selectEquipType);
}

void UIEquipScreen::Bind(UIBinder& ui) {
    ui(m_BtnClose, "m_BtnClose", [this] { Close(); });
    ui(m_TransTipsNode, "m_TransTipsNode");
}

void UIEquipScreen::Created() {
    RegisterMessage(UIMsgIDDef::ON_SELECT_CURGEMLABELTUYE, &UIEquipScreen::SetCurEquipType);
}

void UIEquipScreen::OnOpen() {
    const auto* chosen = Param<EquipType>();
    // Without a parameter nothing is filtered, so the cell for EQUIPTYPE_MAX is marked.
    SetCurEquipType(chosen ? *chosen : EQUIPTYPE_MAX);
}

void UIEquipScreen::SetCurEquipType(EquipType equipType) {
    // Stored before ShowEntries, because the lambda there hands m_curEquipType to the cells, which
    // compare it with their own type.
    m_curEquipType = equipType;
    constexpr std::array kAll{EQUIPTYPE_HEAD, EQUIPTYPE_CHEST,  EQUIPTYPE_SHOSE, EQUIPTYPE_NECK,
                              EQUIPTYPE_RING, EQUIPTYPE_WEAPON, EQUIPTYPE_MAX};
    ShowEntries(
        m_TransTipsNode, nullptr, m_UIEquipScreenItems, kAll,
        [this](UIEquipScreenItem& item, EquipType type) { item.OnShow(type, m_curEquipType); });
}
