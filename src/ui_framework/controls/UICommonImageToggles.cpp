/*
 * Keeps one tab of a list highlighted and reports selections. Taps and InitUI() go through
 * OnSelectToggle(), which calls back, while OnSetToggleDisplay() only updates the display; both
 * rely on Show() for the range check, the looks and the two stored indices.
 */
#include "ui_framework/controls/UICommonImageToggles.h"

#include <algorithm>

#include "engine/objects/Classes.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/controls/UIEventTriggerListener.h"

void UICommonImgToggle::Describe(engine::Fields& f) {
    f("m_RootGo", &UICommonImgToggle::m_RootGo);
    f("m_ToggleText", &UICommonImgToggle::m_ToggleText);
    f("m_ToggleBtn", &UICommonImgToggle::m_ToggleBtn);
    f("m_Toggle_HL", &UICommonImgToggle::m_Toggle_HL);
    f("m_SelectedColor", &UICommonImgToggle::m_SelectedColor);
    f("m_UnSelectedColor", &UICommonImgToggle::m_UnSelectedColor);
    f("m_SelectFontSize", &UICommonImgToggle::m_SelectFontSize);
    f("m_UnSelectFontSize", &UICommonImgToggle::m_UnSelectFontSize);
}

void UICommonImageToggles::InitUI(int defaultIndex) {
    // Each handler keeps its own copy of the index but a plain pointer to this strip, so the strip
    // must outlive the handlers. Assigning onClick replaces the earlier handler, so a second call
    // does not double the reports.
    for (size_t i = 0; i < m_UIToggleList.size(); ++i)
        if (engine::Object* button = m_UIToggleList[i]->m_ToggleBtn)
            UIEventTriggerListener::Get(button)->onClick =
                [this, index = static_cast<int>(i)](engine::Object*) { OnSelectToggle(index); };
    // This already calls back, so set m_OnToggleSelectEvent first. An index out of range selects
    // nothing and reports nothing.
    OnSelectToggle(defaultIndex);
}

void UICommonImageToggles::InitUI(const std::vector<std::string>& toggleTexts, int defaultIndex) {
    OnRefreshLabelText(toggleTexts);
    InitUI(defaultIndex);
}

void UICommonImageToggles::OnRefreshLabelText(const std::vector<std::string>& labels) {
    // Surplus labels are ignored, and tabs without a label keep their text.
    for (size_t i = 0; i < std::min(labels.size(), m_UIToggleList.size()); ++i)
        if (m_UIToggleList[i]) EngineUtils::SetText(m_UIToggleList[i]->m_ToggleText, labels[i]);
}

void UICommonImageToggles::OnSelectToggle(int index) {
    if (Show(index, true)) m_OnToggleSelectEvent(index, m_PreToggleIndex);
}

void UICommonImageToggles::OnSetToggleDisplay(int index) {
    Show(index, false);
}

/// False when there is no such tab.
bool UICommonImageToggles::Show(int index, bool withSizes) {
    const auto count = static_cast<int>(m_UIToggleList.size());
    if (index < 0 || index >= count) return false;
    for (int i = 0; i < count; ++i) {
        const UICommonImgToggle& toggle = *m_UIToggleList[i];
        const bool isSelected = i == index;
        EngineUtils::SetActive(toggle.m_Toggle_HL, isSelected);
        engine::Text* label = toggle.m_ToggleText;
        if (!label) continue;
        label->SetColour(isSelected ? toggle.m_SelectedColor : toggle.m_UnSelectedColor);
        const int size = isSelected ? toggle.m_SelectFontSize : toggle.m_UnSelectFontSize;
        if (withSizes) label->SetFontSize(static_cast<float>(size));
    }
    // Selecting the same tab again keeps the previous index: after 0, 2, 2 both of the last calls
    // report (2, 0). The first selection reports -1 as the previous tab.
    if (index != m_CurToggleIndex) m_PreToggleIndex = std::exchange(m_CurToggleIndex, index);
    return true;
}
