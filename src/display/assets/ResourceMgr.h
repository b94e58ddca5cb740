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

/// What has been loaded, by path, for code that cannot wait. It loads nothing itself: whoever
/// prepares a scene hands over what has arrived, and unloads it again. Letter case does not
/// matter.
class ResourceMgr : public ResourceMgrExport {
  public:
    /// None before OnCreate() and after OnDestory().
    static ResourceMgr* instance() { return _instance; }

    ~ResourceMgr() override { OnDestory(); }

    void OnCreate() { _instance = this; }
    /// From here on tables, maps and graphs are read from here too.
    void OnInit() { Install(this); }
    void OnDestory();

    /// An asset that is there already stays.
    void AddCacheObjectDic(std::string_view key, engine::AssetPtr obj);
    bool HasCacheObject(std::string_view key) const;
    /// The asset itself stays loaded.
    void RemoveCacheObjectDic(std::string_view key);
    void ClearResourceCache() { m_CachedObjectDic.clear(); }

    /// None, and an error in the log, when it was not loaded before.
    engine::AssetPtr GetResAsset(std::string_view resPath) const;
    template <class T>
    std::shared_ptr<T> GetResAsset(std::string_view resPath) const {
        return engine::AssetAs<T>(GetResAsset(resPath));
    }

    /// Loads all assets of that kind in a folder at once, without keeping them here.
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
    /// That of the screens.
    LanguageDefine GetLanguage() const override;

  private:
    static inline ResourceMgr* _instance = nullptr;
    std::unordered_map<std::string, engine::AssetPtr> m_CachedObjectDic;
};
