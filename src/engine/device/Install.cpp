/*
 * Prepares the device layer: it resets the screen, registers both collider classes by name, and
 * hooks input and login answers into phases of the main loop.
 */
#include "engine/Engine.h"
#include "engine/device/Input.h"
#include "engine/device/LoginSdk.h"
#include "engine/device/Rays.h"
#include "engine/device/Screen.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"

namespace engine {

void InstallDevice() {
    Screen::Reset();
    Classes::Get().Add<BoxCollider>("BoxCollider");
    Classes::Get().Add<SphereCollider>("SphereCollider");
    Loop::Add(Phase::Input, &Input::BeginFrame);
    Loop::Add(Phase::Answers, &LoginSdk::DeliverAnswers);
}

}  // namespace engine
