/*
 * Binds one text and fills it from the window's string parameter, blank without one.
 */
#include "ui/battle/UIBattleEventTips.h"

#include "ui_framework/UIBinder.h"

void UIBattleEventTips::Bind(UIBinder& ui) {
    ui(m_TxtMessage, "band/m_TxtMessage");
}

void UIBattleEventTips::ShowMessage() {
    const auto* text = Param<std::string>();
    m_TxtMessage->SetText(text ? *text : "");
}
