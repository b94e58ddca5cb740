#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui_framework/UIIWindow.h"

/// Loads the templates that one window needs: those of its widgets, then its own.
class UIDependLoader : public std::enable_shared_from_this<UIDependLoader> {
  public:
    using Success = engine::Callback<void(engine::AssetPtr window, UILoadedAssets widgets)>;

    UIDependLoader(std::string uiPath, Success success, engine::Callback<void()> failure);
    void Start(const std::vector<std::string>& dependNames);
    /// Suppresses the callbacks and unloads everything loaded so far.
    void Cancel();

  private:
    void Load(const std::string& path);
    void OnLoaded(const std::string& path, const engine::AssetPtr& asset);
    void OnFailed(const std::string& path, const std::string& message);

    const std::string m_Path;
    Success m_Success;
    engine::Callback<void()> m_Failure;
    UILoadedAssets m_Widgets;
    size_t m_Missing = 0;
    bool m_HasEnded = false;
};

/// Finds the widgets that a window creates, and loads them with it.
class UIDependMgr {
  public:
    /// The template paths of a window's widgets; empty when it creates none.
    static std::vector<std::string> GetDependNames(std::string_view uiName);

    /// Calls back in a later frame, unless the loader is cancelled.
    static std::shared_ptr<UIDependLoader> LoadDependence(std::string_view uiName,
                                                          const std::string& uiPath,
                                                          UIDependLoader::Success success,
                                                          engine::Callback<void()> failure);
};
