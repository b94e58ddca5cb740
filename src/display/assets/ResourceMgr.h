#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "codec/ResourceMgrExport.h"
#include "engine/assets/Assets.h"
#include "engine_core/TextAssets.h"
#include "foundation/LogUtils.h"

/// Caches loaded assets, by path, for code that cannot wait. Missing assets are not loaded on
/// demand: scene preloads add their assets and remove them again. Paths are not case-sensitive.
class ResourceMgr : public ResourceMgrExport {
  public:
    /// Null before OnCreate() and after OnDestory().
    static ResourceMgr* instance() { return _instance; }

    ~ResourceMgr() override { OnDestory(); }

    void OnCreate() { _instance = this; }
    /// Makes tables, maps and graphs read their files from this cache, too.
    void OnInit() { Install(this); }
    void OnDestory();

    /// Does not replace an asset that is already cached.
    void AddCacheObjectDic(std::string_view key, engine::AssetPtr obj);
    bool HasCacheObject(std::string_view key) const;
    /// Does not unload the asset itself.
    void RemoveCacheObjectDic(std::string_view key);
    void ClearResourceCache() { m_CachedObjectDic.clear(); }

    /// Returns null, and logs an error, when the asset is not cached.
    engine::AssetPtr GetResAsset(std::string_view resPath) const;
    template <class T>
    std::shared_ptr<T> GetResAsset(std::string_view resPath) const {
        return engine::AssetAs<T>(GetResAsset(resPath));
    }

    /// Loads all assets of one type in a folder synchronously, without caching them here.
    template <class T>
    static std::vector<std::shared_ptr<T>> GetAllResAsset(std::string_view resPath) {
        std::vector<std::shared_ptr<T>> assets;
        for (const std::string& path : engine::TextAssets::List(resPath))
            if (auto asset = engine::AssetAs<T>(engine::Assets::LoadNow(path)))
                assets.push_back(std::move(asset));
        if (assets.empty()) LogUtils::LogError("GetAllResAsset资源加载为空,name:{0}", resPath);
        return assets;
    }

    std::optional<std::string> GetResBytes(std::string_view resPath) const override;
    /// Returns the language of the windows.
    LanguageDefine GetLanguage() const override;

  private:
    static inline ResourceMgr* _instance = nullptr;
    std::unordered_map<std::string, engine::AssetPtr> m_CachedObjectDic;
};
