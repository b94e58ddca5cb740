#pragma once

#include <vector>

#include "ui/framework/UIRedPoint.h"
#include "ui/framework/UIWidget.h"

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
    std::vector<Way> m_Ways;
};
