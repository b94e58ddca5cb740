/*
 * Counts the tap as under way; without a window, it is heard.
 */
#include "ui/framework/UITap.h"

#include "ui/framework/UIIWindow.h"

UITap::UITap(UIBase& screen) {
    ++s_UnderWay;
    const UIIWindow* window = screen.GetUIIWindow();
    m_IsHeard = !window || window->HearsTaps();
}
