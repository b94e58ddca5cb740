#pragma once

#include "ui/framework/Components.h"
#include "ui/framework/WindowScene.h"
#include "ui/lobby/Components.h"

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
