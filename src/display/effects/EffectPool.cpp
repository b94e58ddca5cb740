/*
 * Keeps copies of effect templates for reuse, in one node per template path. Get() finds or makes
 * the node, which needs a template already cached by ResourceMgr, then takes a free copy or makes
 * another and calls OnUsed() on it. Recycle() goes by the copy's mResName to return it to the same
 * node. Copies are listed in m_AllResList from their making, and in m_FreeList as well while they
 * wait for use. Init() comes first, as copies are made under EffectRoot.
 */
#include "display/effects/EffectPool.h"

#include <algorithm>

#include "display/assets/ResourceMgr.h"
#include "display/effects/EffectPlayer.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

using engine::Object;

// --- the copies of one template ---

EffectPlayer* EffectPoolNode::Make() {
    Object* copy = engine::Copy(m_Prefab->Root(), EffectPool::Root());
    if (!copy) return nullptr;
    // Created() does not run for effects that are made inactive, so the copy is activated before
    // its effect component is fetched or added. Callers deactivate it afterwards.
    copy->SetActive(true);
    auto* effect = copy->GetOrAdd<EffectPlayer>();
    effect->mResName = m_Name;
    effect->OnCreate();
    m_AllResList.push_back(effect);
    return effect;
}

void EffectPoolNode::Load(int num, bool isDeactive) {
    for (int i = 0; i < num; ++i) {
        EffectPlayer* effect = Make();
        if (!effect) return;
        m_FreeList.push_back(effect);
        if (isDeactive) effect->Owner()->SetActive(false);
    }
}

EffectPlayer* EffectPoolNode::GetFree() {
    while (!m_FreeList.empty()) {
        EffectPlayer* effect = m_FreeList.back();
        m_FreeList.pop_back();
        if (effect) return effect;  // null: destroyed with its scene
    }
    // An empty list is no limit: the pool grows by one copy, which joins m_FreeList only when it
    // is recycled.
    EffectPlayer* effect = Make();
    if (effect) effect->Owner()->SetActive(false);
    return effect;
}

void EffectPoolNode::Recycle(EffectPlayer* res) {
    res->OnRecycle();
    res->Owner()->SetActive(false);
    res->Owner()->SetParent(EffectPool::Root());
    m_FreeList.push_back(res);
}

void EffectPoolNode::ReleaseAll(bool destory) {
    m_FreeList.clear();
    // The member is emptied before the loop, so nothing called from OnRelease() can disturb the
    // iteration. Without destory the copies live on, and EffectPool::Recycle() destroys them later
    // if no node has their name by then.
    for (const auto& effect : std::exchange(m_AllResList, {})) {
        if (!effect) continue;
        effect->OnRelease();
        if (destory) engine::DestroyNow(effect->Owner());
    }
}

void EffectPoolNode::ReleaseUnUseRes() {
    for (const auto& effect : std::exchange(m_FreeList, {})) {
        if (!effect) continue;
        std::erase(m_AllResList, effect);
        effect->OnRecycle();
        engine::DestroyNow(effect->Owner());
    }
}

void EffectPoolNode::HideAllEffect(bool visible) {
    for (const auto& effect : m_AllResList)
        if (effect && !std::ranges::count(m_FreeList, effect)) effect->Owner()->SetActive(visible);
}

// --- the whole pool ---

void EffectPool::Init() {
    if (!EffectRoot) EffectRoot = Object::Create("EffectRoot");
}

EffectPoolNode* EffectPool::FindOrMake(const std::string& key, std::string_view missing) {
    const auto found = mEffectNode.find(key);
    if (found != mEffectNode.end()) return &found->second;
    const ResourceMgr* assets = ResourceMgr::instance();
    auto prefab = assets && assets->HasCacheObject(key) ? assets->GetResAsset<engine::Template>(key)
                                                        : nullptr;
    if (prefab && prefab->Root())
        return &mEffectNode.try_emplace(key, key, std::move(prefab)).first->second;
    // The lookup is repeated on each call, so a template cached later is still found; only the
    // message is limited to once per key.
    if (m_Missing.insert(key).second) LogUtils::LogError(missing, key);
    return nullptr;
}

EffectPlayer* EffectPool::Get(const std::string& key) {
    EffectPoolNode* node = FindOrMake(key, "Preload() prefab can not find!!! name:");
    EffectPlayer* effect = node ? node->GetFree() : nullptr;
    if (effect) effect->OnUsed();
    return effect;
}

void EffectPool::Preload(const std::string& key, int num) {
    if (EffectPoolNode* node = FindOrMake(key, "Preload()prefabcannotfind!!!name:{0}"))
        node->PreLoad(num);
}

void EffectPool::Load(const std::string& key, int num) {
    if (EffectPoolNode* node = FindOrMake(key, "Preload()prefabcannotfind!!!name:{0}"))
        node->Load(num);
}

bool EffectPool::HasFree(const std::string& key) const {
    const auto found = mEffectNode.find(key);
    return found == mEffectNode.end() || found->second.HasFree();
}

void EffectPool::Recycle(EffectPlayer* res) {
    if (!res) return;
    const auto found = mEffectNode.find(res->mResName);
    if (found != mEffectNode.end()) return found->second.Recycle(res);
    res->OnRecycle();
    res->OnRelease();
    engine::Destroy(res->Owner());
}

void EffectPool::ReleaseAll(bool destory) {
    for (auto& [key, node] : mEffectNode) node.ReleaseAll(destory);
    mEffectNode.clear();
}

void EffectPool::HideAllEffect(bool visible) {
    for (auto& [key, node] : mEffectNode) node.HideAllEffect(visible);
}

void EffectPool::UnloadUnusedAssets() {
    for (auto entry = mEffectNode.begin(); entry != mEffectNode.end();) {
        EffectPoolNode& node = entry->second;
        // With 3 copies of which 2 are free, the sizes differ: those 2 are destroyed and the node
        // stays for the third. With all 3 free, the node goes too, and with it its hold on the
        // template.
        if (node.IsAllFree()) {
            node.ReleaseAll(true);
            entry = mEffectNode.erase(entry);
        } else {
            node.ReleaseUnUseRes();
            ++entry;
        }
    }
}

void EffectPool::Uninit() {
    // Only drops the nodes' references; OnRelease() is not called on this path.
    mEffectNode.clear();
    if (EffectRoot) engine::Destroy(EffectRoot);
    EffectRoot = nullptr;
}
