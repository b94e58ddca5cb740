#include "ui/lobby/UILoadingLog.h"

#include "engine/device/Application.h"
#include "ui/framework/UIManager.h"
#include "ui/framework/UIWindowRegistry.h"

void UILoadingLog::OnOpen() {
    Start(GoOn());
}

engine::Routine UILoadingLog::GoOn() {
    const bool isNetWorkReachable = engine::Application::Network() != engine::Reachability::None;
    co_await engine::NextFrame();
    Close();
    UIManager::Instance()->ShowWindow("UIVersionUpdateMain", isNetWorkReachable);
}
