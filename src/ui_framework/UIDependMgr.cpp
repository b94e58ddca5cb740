/*
 * Loads a window's widget templates side by side, and after the last of them the window's own.
 * LoadDependence() looks up the widget paths and starts a loader; the answers arrive in OnLoaded()
 * and OnFailed(). m_Missing counts the widgets still awaited, while m_HasEnded marks success,
 * failure or Cancel(), after which later answers bring no callback.
 */
#include "ui_framework/UIDependMgr.h"

#include <utility>

#include "engine/assets/Assets.h"
#include "foundation/LogUtils.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowDependsWidgetCfg.h"

UIDependLoader::UIDependLoader(std::string uiPath, Success success,
                               engine::Callback<void()> failure)
    : m_Path(std::move(uiPath)), m_Success(std::move(success)), m_Failure(std::move(failure)) {}

void UIDependLoader::Start(const std::vector<std::string>& dependNames) {
    m_Missing = dependNames.size();
    for (const std::string& name : dependNames) Load(name);
    // Without widgets no answer would start the window's own template, so it is requested here.
    if (m_Missing == 0) Load(m_Path);
}

void UIDependLoader::Load(const std::string& path) {
    // Keeps the loader alive until the last answer, even if it was cancelled before.
    const auto self = shared_from_this();
    engine::Assets::Load(
        path,
        [self](const std::string& loaded, const engine::AssetPtr& asset, float, const std::any&) {
            self->OnLoaded(loaded, asset);
        },
        [self](const std::string& failed, engine::LoadStatus, const std::string& message,
               const std::any&) { self->OnFailed(failed, message); });
}

void UIDependLoader::OnLoaded(const std::string& path, const engine::AssetPtr& asset) {
    // An asset that arrives after the end has no receiver and is given back at once.
    if (m_HasEnded) {
        engine::Assets::Unload(asset);
    } else if (path == m_Path) {
        m_HasEnded = true;
        m_Success(asset, std::move(m_Widgets));
    } else {
        m_Widgets[path] = asset;
        // With two widgets the count goes 2, 1, 0, and the second answer requests the window.
        if (--m_Missing == 0) Load(m_Path);
    }
}

void UIDependLoader::OnFailed(const std::string& path, const std::string& message) {
    if (m_HasEnded) return;
    LogUtils::LogError("加载资源{0}失败: {1}", path, message);
    // Cancelling first unloads the finished widgets and makes further failures return early, so
    // m_Failure runs at most once.
    Cancel();
    m_Failure();
}

void UIDependLoader::Cancel() {
    m_HasEnded = true;
    // The exchange empties the map first, so a second Cancel() unloads nothing twice.
    for (const auto& [path, widget] : std::exchange(m_Widgets, {})) engine::Assets::Unload(widget);
}

std::vector<std::string> UIDependMgr::GetDependNames(std::string_view uiName) {
    std::vector<std::string> paths;
    const auto& table = UIWindowDependsWidgetCfg::GetUIDependPathDic();
    const auto row = table.find(uiName);
    if (row == table.end()) return paths;
    for (const std::string_view widget : row->second) paths.push_back(UIManager::PathOf(widget));
    return paths;
}

std::shared_ptr<UIDependLoader> UIDependMgr::LoadDependence(std::string_view uiName,
                                                            const std::string& uiPath,
                                                            UIDependLoader::Success success,
                                                            engine::Callback<void()> failure) {
    const auto loader =
        std::make_shared<UIDependLoader>(uiPath, std::move(success), std::move(failure));
    loader->Start(GetDependNames(uiName));
    return loader;
}
