/*
 * Keeps loaded assets in a map whose keys are lowered paths, so each insertion, lookup and removal
 * has to pass its key through Lowered() first. Lookups do not load anything: a miss is logged and
 * comes back as null, and callers have to preload what they need.
 */
#include "display/assets/ResourceMgr.h"

#include "engine_core/Parse.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/texts/UILanguageConfig.h"

using engine::Lowered;

void ResourceMgr::OnDestory() {
    ClearResourceCache();
    // An instance that is not the registered one only clears its own cache. This also ends the
    // second call, which the destructor makes after an explicit OnDestory().
    if (_instance != this) return;
    _instance = nullptr;
    Install(nullptr);
}

void ResourceMgr::AddCacheObjectDic(std::string_view key, engine::AssetPtr obj) {
    if (obj) m_CachedObjectDic.try_emplace(Lowered(key), std::move(obj));
}

bool ResourceMgr::HasCacheObject(std::string_view key) const {
    return m_CachedObjectDic.contains(Lowered(key));
}

void ResourceMgr::RemoveCacheObjectDic(std::string_view key) {
    m_CachedObjectDic.erase(Lowered(key));
}

engine::AssetPtr ResourceMgr::GetResAsset(std::string_view resPath) const {
    const auto found = m_CachedObjectDic.find(Lowered(resPath));
    if (found != m_CachedObjectDic.end()) return found->second;
    LogUtils::LogError("资源没有预加载，请检查！！！respath: {0}", resPath);
    return nullptr;
}

std::optional<std::string> ResourceMgr::GetResBytes(std::string_view resPath) const {
    const auto asset = GetResAsset<engine::TextAsset>(resPath);
    if (!asset) return std::nullopt;
    return asset->Bytes();
}

LanguageDefine ResourceMgr::GetLanguage() const {
    const UILanguageConfig* texts = UIManager::Instance()->GetLanguageConfig();
    return texts ? texts->GetLanguage() : LanguageDefine::LANG_NONE;
}
