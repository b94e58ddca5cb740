#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui_framework/UIIWindow.h"

/// Loads what one window needs: the templates of its widgets, then its own.
class UIDependLoader : public std::enable_shared_from_this<UIDependLoader> {
  public:
    using Success = engine::Callback<void(engine::AssetPtr window, UILoadedAssets widgets)>;

    UIDependLoader(std::string uiPath, Success success, engine::Callback<void()> failure);
    void Start(const std::vector<std::string>& dependNames);
    /// Nobody hears of it any more, and all it has loaded is given back.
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

/// Knows which widgets a window makes, and has them loaded with it.
class UIDependMgr {
  public:
    /// The template paths of a window's widgets; empty when it makes none.
    static std::vector<std::string> GetDependNames(std::string_view uiName);

    /// Answers in a later frame, unless the loader is cancelled.
    static std::shared_ptr<UIDependLoader> LoadDependence(std::string_view uiName,
                                                          const std::string& uiPath,
                                                          UIDependLoader::Success success,
                                                          engine::Callback<void()> failure);
};
