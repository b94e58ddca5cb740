#pragma once

#include <vector>

#include "engine/canvas/Text.h"
#include "engine/controls/Slider.h"
#include "ui_framework/UIWidget.h"
#include "ui_framework/controls/UIRedPoint.h"

/// The ways from the stage page to what goes on by day: offers, events, tasks and ranks.
class UIHallLeftNodeWidget : public UIWidget {
  public:
    void Bind(UIBinder& ui) override;
    /// Each is there while its part of the game is open to the player.
    void OnShow();

  private:
    struct Way {
        engine::Ref<engine::Object> node, button, redParent;
        UIRedPointEntry red;
    };
    void OnShowPasscard();

    std::vector<Way> m_Ways;
    engine::Ref<engine::Slider> m_SliderPasscard;  // towards the next level of the oil pass
    engine::Ref<engine::Text> m_TxtPasscardLevel;
};
