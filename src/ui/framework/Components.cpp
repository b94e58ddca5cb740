/*
 * Adds UIOnPress and UIWindowEmpty to the given classes, each under its own name.
 */
#include "ui/framework/Components.h"

#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIOnPress.h"

void RegisterFrameworkComponents(engine::Classes& classes) {
    classes.Add<UIOnPress>("UIOnPress");
    classes.Add<UIWindowEmpty>("UIWindowEmpty");
}
