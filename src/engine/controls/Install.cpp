/*
 * Registers the control classes under their names and hooks two updates into the main loop: that
 * of the pointer in the Pointer phase, that of the scroll views in the Layout phase.
 */
#include "engine/Engine.h"
#include "engine/controls/Controls.h"
#include "engine/controls/PointerEvent.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace engine {

void InstallControls() {
    Classes& classes = Classes::Get();
    classes.Add<Button>("Button");
    classes.Add<Toggle>("Toggle");
    classes.Add<ToggleGroup>("ToggleGroup");
    classes.Add<Slider>("Slider");
    classes.Add<InputField>("InputField");
    classes.Add<ScrollView>("ScrollView");
    classes.Add<Dropdown>("Dropdown");
    Loop::Add(Phase::Pointer, &Pointer::Update);
    Loop::Add(Phase::Layout, &ScrollView::UpdateAll);
}

}  // namespace engine
