#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "display/Fwd.h"

/// The copies of one effect's template.
class EffectPoolNode {
  public:
    EffectPoolNode(std::string name, std::shared_ptr<engine::Template> prefab)
        : m_Prefab(std::move(prefab)), m_Name(std::move(name)) {}

    /// Returns null when the template cannot be copied.
    EffectPlayer* GetFree();
    bool HasFree() const { return !m_FreeList.empty(); }
    bool IsAllFree() const { return m_FreeList.size() == m_AllResList.size(); }
    void PreLoad(int num) { Load(num, true); }
    void Load(int num) { Load(num, false); }
    void Recycle(EffectPlayer* res);
    void ReleaseAll(bool destory);
    /// Destroys the free copies only.
    void ReleaseUnUseRes();
    void HideAllEffect(bool visible);

  private:
    EffectPlayer* Make();
    void Load(int num, bool isDeactive);

    std::shared_ptr<engine::Template> m_Prefab;
    std::string m_Name;
    std::vector<engine::Ref<EffectPlayer>> m_AllResList;
    std::vector<engine::Ref<EffectPlayer>> m_FreeList;  // used as a stack
};

/// Pools effects by the path of their template.
class EffectPool {
  public:
    /// Creates the parent object of the pooled effects. It is destroyed with its scene.
    static void Init();
    static engine::Object* Root() { return EffectRoot; }

    /// Returns null, and logs an error the first time, when nothing was preloaded under that path.
    EffectPlayer* Get(const std::string& key);
    void Preload(const std::string& key, int num);
    void Load(const std::string& key, int num);
    /// Also true while nothing was loaded for `key`.
    bool HasFree(const std::string& key) const;
    void Recycle(EffectPlayer* res);
    void ReleaseAll(bool destory);
    void HideAllEffect(bool visible);
    void UnloadUnusedAssets();
    void Uninit();

  private:
    EffectPoolNode* FindOrMake(const std::string& key, std::string_view missing);

    static inline engine::Ref<engine::Object> EffectRoot;
    std::unordered_map<std::string, EffectPoolNode> mEffectNode;
    std::unordered_set<std::string> m_Missing;  // paths whose error is already logged
};
