#include "engine/Engine.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/objects/Loop.h"

namespace engine {

void InstallDevice() {
    Screen::Reset();
    Loop::Add(Phase::Input, &Input::BeginFrame);
}

}  // namespace engine
