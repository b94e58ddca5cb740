#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Tells players with low credit for how many games they are watched.
class UIRegulatoryStatusTips : public UIIWindow {
  public:
    /// Only type 1 has a text.
    static void Show(int type);

    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_Confirm, m_Close;
    engine::Ref<engine::Text> m_content;
};
