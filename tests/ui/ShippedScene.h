#pragma once

#include "ui/lobby/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/WindowScene.h"

/// A window manager with the templates, texts and pictures that ship with the client.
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
