/*
 * Decides once, when the tap object is built, whether its window accepts the tap, and passes
 * requests to ignore taps on to the open windows.
 */
#include "ui_framework/controls/UITap.h"

#include "ui_framework/UIIWindow.h"
#include "ui_framework/UIManager.h"

namespace {

void CallInOpenWindows(void (UIIWindow::*ignoreTaps)()) {
    const UIManager& ui = *UIManager::Instance();
    for (const std::string& name : ui.GetAllOpenWindow())
        if (UIIWindow* window = ui.GetUIWindow(name)) (window->*ignoreTaps)();
}

}  // namespace

UITap::UITap(UIBase& screen) {
    // A count rather than a flag: if taps nest, IsInProgress() stays true until the last one is
    // destroyed.
    ++s_InProgress;
    const UIIWindow* window = screen.GetUIIWindow();
    // A screen without a window has nothing that could refuse the tap.
    m_IsAccepted = !window || window->AcceptsTaps();
}

void UITap::CloseAndIgnoreRepeatedTaps(UIIWindow& window) {
    window.Close();
    CallInOpenWindows(&UIIWindow::IgnoreRepeatedTaps);
}

void UITap::IgnoreAllTapsInOpenWindows() {
    CallInOpenWindows(&UIIWindow::IgnoreAllTaps);
}
