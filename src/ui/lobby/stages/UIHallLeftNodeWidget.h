#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

/// The buttons on the stage page for offers, events, tasks and rankings.
class UIHallLeftNodeWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// Shows each button while its system is open to the player.
    void OnShow();

  private:
    struct Entry {
        engine::Ref<engine::Object> node, button, redPointParent;
        UIRedPointEntry redPoint;
    };
    void OnShowPasscard();

    std::vector<Entry> m_Entries;
    engine::Ref<engine::Slider> m_SliderPasscard;  // progress to the next level of the oil pass
    engine::Ref<engine::Text> m_TxtPasscardLevel;
};
