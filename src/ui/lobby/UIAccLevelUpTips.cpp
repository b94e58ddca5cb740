/*
 * Binds the one button of the window, which closes it.
 */
#include "ui/lobby/UIAccLevelUpTips.h"

#include "ui_framework/UIBinder.h"

void UIAccLevelUpTips::Bind(UIBinder& ui) {
    ui(m_BtnSure, "chuangkou/m_BtnSure", [this] { Close(); });
}
