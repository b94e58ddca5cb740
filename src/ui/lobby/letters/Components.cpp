/*
 * Registers the mail windows and the list entry with the engine's classes by name.
 */
#include "ui/lobby/Components.h"

#include "engine/objects/Classes.h"
#include "ui/lobby/letters/UIMailMain.h"

void RegisterLetterScreens(engine::Classes& classes) {
    classes.Add<UIMailMain>("UIMailMain");
    classes.Add<UIMailMainItem>("UIMailMainItem");
    classes.Add<UIMailTips>("UIMailTips");
}
