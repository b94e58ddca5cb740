#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

/// Loads the assets of a scene before it is shown, and keeps them in the asset cache, where code
/// that cannot wait finds them by path.
///
/// Subclasses name the assets. Each asset is requested once. When all requests are answered and
/// some failed or returned damaged data, the player can retry or go on without them.
class BaseScenePreloadCtrl {
  public:
    using Success = engine::Callback<void()>;
    using Fail = engine::Callback<void(const std::string& assetPath)>;
    using Update = engine::Callback<void(int maxCnt, int curCnt)>;

    virtual ~BaseScenePreloadCtrl() = default;

    /// Calls `success` once, when all assets are loaded or skipped; `fail` for each one that fails,
    /// and `update` after each loaded asset except the last of a stage. Cancels a preload that is
    /// still running.
    void PreLoadSceneAssets(Success success, Fail fail, Update update);
    /// Releases all loaded assets.
    void UnLoadSceneAssets();

  protected:
    /// Adds the assets of the current Stage(). Called when the previous stage is complete.
    virtual void CollectAllAssetRes() = 0;
    /// Override it when loaded files name further assets, which then load in a later stage.
    virtual int StageCount() const { return 1; }
    int Stage() const { return m_Stage; }  // from 1 on

    void AddWaitToPreloadAssetPaths(std::string_view path) {
        m_WaitToPreloadAssetsPaths.emplace(path);
    }
    void AddWaitToPreloadAssetPaths(std::span<const std::string_view> paths);
    /// Adds the templates of windows (with or without ".prefab") and of the widgets in them.
    void AddWindowsWaitToPreloadAssetPaths(std::span<const std::string_view> paths);

  private:
    void BeginStage();
    void Request(const std::string& path);
    void OnLoaded(const std::string& path, const engine::AssetPtr& asset, int preload);
    void OnFailed(const std::string& path, int preload);
    void CheckResLoadCompeleted();
    void Retry();
    void SkipFailed();

    Success m_Success;
    Fail m_Fail;
    Update m_Update;
    int m_Preload = 0;  // number of the current preload, to ignore late answers
    int m_Stage = 0;
    int m_MaxLoadCnt = 0;
    int m_CurLoadCnt = 0;
    std::set<std::string, std::less<>> m_WaitToPreloadAssetsPaths;
    std::vector<std::string> m_FailedPaths;  // subset of m_WaitToPreloadAssetsPaths
    std::map<std::string, engine::AssetPtr> m_LoadedAssetInfos;
};
