/*
 * Adds the profile and rename windows to the engine's table of classes.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/profile/UIPersonMain.h"

void RegisterProfileScreens(engine::Classes& classes) {
    classes.Add<UIPersonMain>("UIPersonMain");
    classes.Add<UIPersonRename>("UIPersonRename");
}
