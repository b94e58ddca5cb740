#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/objects/Routine.h"
#include "ui_framework/UIIWindow.h"

/// Checks whether there is a network, and passes the result to UIVersionUpdateMain.
class UILoadingLog : public UIIWindow {
  public:
    void OnOpen() override;

  private:
    engine::Routine CheckNetwork();
};
