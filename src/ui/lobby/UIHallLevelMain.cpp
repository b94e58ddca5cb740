#include "ui/lobby/UIHallLevelMain.h"

#include "ui/framework/UIBinder.h"
#include "ui/lobby/UIHallSelectLevelNodeWidget.h"

void UIHallLevelMain::Bind(UIBinder& ui) {
    ui(m_SelectLevelNode, "UIHallSelectLevelNodeWidget");
}

void UIHallLevelMain::OnShow() {
    m_SelectLevelNode->OnShow();
}
