#include "ui_framework/controls/UITap.h"

#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIManager.h"

UITap::UITap(UIBase& screen) {
    ++s_InProgress;
    const UIIWindow* window = screen.GetUIIWindow();
    m_IsAccepted = !window || window->AcceptsTaps();
}

void UITap::CloseAndIgnoreTapsBriefly(UIIWindow& window) {
    window.Close();
    const UIManager& ui = *UIManager::Instance();
    for (const std::string& name : ui.GetAllOpenWindow())
        if (UIIWindow* uncovered = ui.GetUIWindow(name)) uncovered->IgnoreTapsBriefly();
}
