#pragma once

// Ready for use: nothing in the game needs it yet.

#include <string>
#include <vector>

#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"
#include "engine_core/Callback.h"

/// One tab of a strip.
class UICommonImgToggle : public engine::Component {
  public:
    static void Describe(engine::Fields& f);

    engine::Ref<engine::Object> m_RootGo;
    engine::Ref<engine::Text> m_ToggleText;
    engine::Ref<engine::Object> m_ToggleBtn;  // takes the tap
    engine::Ref<engine::Object> m_Toggle_HL;  // shown while it is selected
    engine::Colour m_SelectedColor = engine::kWhite, m_UnSelectedColor{0.5f, 0.5f, 0.5f, 1};
    int m_SelectFontSize = 24, m_UnSelectFontSize = 24;
};

/// A strip of tabs, of which one is selected.
class UICommonImageToggles {
  public:
    std::vector<engine::Ref<UICommonImgToggle>> m_UIToggleList;
    /// Called with the new and the previous tab, also when the selected tab is tapped again.
    engine::Callback<void(int curToggleIndex, int preToggleIndex)> m_OnToggleSelectEvent;

    /// Call it after the list is filled.
    void InitUI(int defaultIndex);
    void InitUI(const std::vector<std::string>& toggleTexts, int defaultIndex);
    void OnRefreshLabelText(const std::vector<std::string>& labels);

    void OnSelectToggle(int index);
    /// Selects a tab without calling back and without changing the font sizes.
    void OnSetToggleDisplay(int index);
    int GetCurrentToggleIndex() const { return m_CurToggleIndex; }
    int GetPreviousToggleIndex() const { return m_PreToggleIndex; }

  private:
    bool Show(int index, bool withSizes);

    int m_CurToggleIndex = -1, m_PreToggleIndex = -1;
};
