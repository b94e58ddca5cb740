/*
 * Reads the network state once on opening, waits a frame, then closes itself and hands the result
 * to the next window.
 */
#include "ui/lobby/UILoadingLog.h"

#include "engine/device/Application.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"

void UILoadingLog::OnOpen() {
    Start(CheckNetwork());
}

engine::Routine UILoadingLog::CheckNetwork() {
    const bool isNetWorkReachable = engine::Application::Network() != engine::Reachability::None;
    co_await engine::NextFrame();
    Close();
    UIManager::Instance()->ShowWindow("UIVersionUpdateMain", isNetWorkReachable);
}
