#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/UIVersionCheckComponent.h"

void RegisterLobbyComponents(engine::Classes& classes) {
    classes.Add<UIVersionCheckComponent>("UIVersionCheckComponent");
}
