/*
 * Adds the developer window and its gem cell to the engine's classes.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/developer/UIMainGm.h"

void RegisterDeveloperScreens(engine::Classes& classes) {
    classes.Add<UIMainGm>("UIMainGm");
    classes.Add<UIMainGmGemItem>("UIMainGmGemItem");
}
