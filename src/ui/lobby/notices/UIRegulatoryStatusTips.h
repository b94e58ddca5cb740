#pragma once

#include "engine/canvas/Text.h"
#include "ui_framework/UIIWindow.h"

/// Tells a player whose good name has suffered how many games he has to behave.
class UIRegulatoryStatusTips : public UIIWindow {
  public:
    /// Type 1 is the only one that has a text.
    static void Show(int type);

    void Bind(UIBinder& ui) override;
    void OnShow() override;

  private:
    engine::Ref<engine::Object> m_Confirm, m_Close;
    engine::Ref<engine::Text> m_content;
};
