#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Assets.h"

/// Loads what a scene needs before it is shown, and keeps it in the asset cache, where code that
/// cannot wait finds it by path.
///
/// Who derives from it names the assets. Each is asked for once. When all have been answered and
/// some failed, or arrived damaged, the player decides: again, or without them?
class BaseScenePreloadCtrl {
  public:
    using Success = engine::Callback<void()>;
    using Fail = engine::Callback<void(const std::string& assetPath)>;
    using Update = engine::Callback<void(int maxCnt, int curCnt)>;

    virtual ~BaseScenePreloadCtrl() = default;

    /// `success` is called once, when nothing is missing any more; `update` after each asset but
    /// the last. Starts anew: answers to earlier requests no longer count.
    void PreLoadSceneAssets(Success success, Fail fail, Update update);
    /// Gives back all that was loaded.
    void UnLoadSceneAssets();

  protected:
    /// Called for each stage, once all of the stage before is there.
    virtual void CollectAllAssetRes() = 0;
    /// More than one where files that are loaded name others.
    virtual int StageCount() const { return 1; }
    int Stage() const { return m_Stage; }  // from 1 on

    void AddWaitToPreloadAssetPaths(std::string_view path) {
        m_WaitToPreloadAssetsPaths.emplace(path);
    }
    void AddWaitToPreloadAssetPaths(std::span<const std::string_view> paths);
    /// The templates of windows, ".prefab" or not, and of the widgets that they make.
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
    int m_Preload = 0;  // which one runs
    int m_Stage = 0;
    int m_MaxLoadCnt = 0;
    int m_CurLoadCnt = 0;
    std::set<std::string, std::less<>> m_WaitToPreloadAssetsPaths;
    std::vector<std::string> m_FailedPaths;  // of those that wait
    std::map<std::string, engine::AssetPtr> m_LoadedAssetInfos;
};
