#pragma once

// Not used by the game yet.

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "display/assets/ResourceMgr.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

/// Pools copies of preloaded templates, by path, without telling any component. Does not activate
/// the copies: preloaded ones are handed out inactive.
class ObjResPool {
  public:
    /// Returns null, and logs an error, when nothing was preloaded under that path.
    engine::Object* Get(const std::string& key) {
        ObjHolder* holder = Find(key);
        if (!holder && (holder = Make(key, "Preload3templetcannotfind!!!name:{0}")))
            holder->PreLoad(nullptr, 1);
        return holder ? holder->GetFree() : nullptr;
    }
    void Preload(const std::string& key, engine::Object* parent, int num) {
        ObjHolder* holder = Find(key);
        if (!holder) holder = Make(key, "Preload4templetcannotfind!!!name:{0}");
        if (holder) holder->PreLoad(parent, num);
    }
    /// Destroys an object that is not from this pool.
    void Recycle(engine::Object* res) {
        const auto takes = [res](auto& entry) { return entry.second.Recycle(res); };
        if (res && std::ranges::none_of(mResDic, takes)) engine::Destroy(res);
    }
    /// Forgets the copies, which stay in the scene.
    void ReleaseAll() { mResDic.clear(); }

  private:
    class ObjHolder {
      public:
        explicit ObjHolder(std::shared_ptr<engine::Template> templet)
            : mTemplet(std::move(templet)) {}

        engine::Object* GetFree() {
            while (!mFree.empty()) {
                engine::Object* res = mFree.back();
                mFree.pop_back();
                if (res) return res;  // null: destroyed with its scene
            }
            return mRes.emplace_back(engine::Copy(mTemplet->Root()));
        }
        void PreLoad(engine::Object* parent, int num) {
            for (int i = 0; i < num; ++i) {
                engine::Object* res = engine::Copy(mTemplet->Root(), parent);
                res->SetActive(false);
                mRes.emplace_back(res);
                mFree.emplace_back(res);
            }
        }
        bool Recycle(engine::Object* res) {
            const bool isOwn = std::ranges::count(mRes, engine::Ref(res)) > 0;
            if (isOwn) mFree.emplace_back(res);
            return isOwn;
        }

      private:
        std::shared_ptr<engine::Template> mTemplet;
        std::vector<engine::Ref<engine::Object>> mRes;   // all copies
        std::vector<engine::Ref<engine::Object>> mFree;  // used as a stack
    };

    ObjHolder* Find(const std::string& key) {
        const auto found = mResDic.find(key);
        return found == mResDic.end() ? nullptr : &found->second;
    }
    ObjHolder* Make(const std::string& key, std::string_view missing) {
        const ResourceMgr* assets = ResourceMgr::instance();
        auto templet = assets && assets->HasCacheObject(key)
                           ? assets->GetResAsset<engine::Template>(key)
                           : nullptr;
        if (templet && templet->Root())
            return &mResDic.try_emplace(key, std::move(templet)).first->second;
        LogUtils::LogError(missing, key);
        return nullptr;
    }

    std::map<std::string, ObjHolder> mResDic;
};
