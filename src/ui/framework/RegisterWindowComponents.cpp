/*
 * Registers two components of the window framework, UIOnPress and UIWindowEmpty, by class name.
 */
#include "ui/framework/RegisterWindowComponents.h"

#include "ui/framework/UIIWindow.h"
#include "ui/framework/UIOnPress.h"

void RegisterWindowComponents(engine::Classes& classes) {
    classes.Add<UIOnPress>("UIOnPress");
    classes.Add<UIWindowEmpty>("UIWindowEmpty");
}
