#include "engine/Engine.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/objects/Loop.h"

namespace engine {

void InstallDevice() {
    Loop::Add(Phase::Input, &Input::BeginFrame);
}

// Stand-ins that give way to the real ones: delete them with the first of those.
__attribute__((weak)) bool Application::IsQuitting() {
    return false;
}
__attribute__((weak)) std::string Application::QuitReason() {
    return {};
}
__attribute__((weak)) int Screen::targetFrameRate = -1;

}  // namespace engine
