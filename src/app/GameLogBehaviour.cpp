/*
 * Ties a log entry to the device's low-memory signal for as long as the component exists.
 */
#include "app/GameLogBehaviour.h"

#include "engine/device/Application.h"
#include "foundation/LogEngine.h"
#include "foundation/LogUtils.h"

using LowMemory = engine::Callback<void()>;

void GameLogBehaviour::Created() {
    engine::Application::OnLowMemory().Add(LowMemory::Of<&GameLogBehaviour::OnLowMemory>(this));
}

void GameLogBehaviour::Destroyed() {
    // Names the same method and object as Created() did, so that no signal reaches a destroyed
    // component.
    engine::Application::OnLowMemory().Remove(LowMemory::Of<&GameLogBehaviour::OnLowMemory>(this));
    LogEngine::Instance().Close();
}

void GameLogBehaviour::OnLowMemory() {
    LogUtils::LogError("LowMemory!!");
}
