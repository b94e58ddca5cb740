#pragma once

#include "ui/lobby/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/WindowScene.h"

/// The window manager over the templates, texts and pictures that the client ships with.
class ShippedScene : public WindowScene {
  public:
    ShippedScene() {
        engine::TextAssets::SetRoots({});
        RegisterFrameworkComponents(engine::Classes::Get());
        RegisterLobbyComponents(engine::Classes::Get());
        ui.OnInit();
        Settle();
    }
};
