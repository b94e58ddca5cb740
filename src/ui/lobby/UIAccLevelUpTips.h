#pragma once

#include "ui_framework/UIIWindow.h"

/// Tells the player that there is no server to play on.
class UIAccLevelUpTips : public UIIWindow {
  public:
    void Bind(UIBinder& ui) override;

  private:
    engine::Ref<engine::Object> m_BtnSure;
};
