#pragma once

#include "engine/objects/Routine.h"
#include "ui_framework/UIIWindow.h"

/// Looks whether there is a network, and leaves the rest to UIVersionUpdateMain.
class UILoadingLog : public UIIWindow {
  public:
    void OnOpen() override;

  private:
    engine::Routine GoOn();
};
