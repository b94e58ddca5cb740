#pragma once

// Ready for use: nothing in the game needs it yet.

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "display/assets/ResourceMgr.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

/// Copies of preloaded templates, by path, without a component that hears of it. They are handed
/// out as they are: those that were made ahead are inactive.
class ObjResPool {
  public:
    /// None, and an error in the log, when nothing was preloaded under that path.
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
    /// One that is not from here is destroyed.
    void Recycle(engine::Object* res) {
        const auto takes = [res](auto& entry) { return entry.second.Recycle(res); };
        if (res && std::ranges::none_of(mResDic, takes)) engine::Destroy(res);
    }
    /// The copies stay in the scene.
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
                if (res) return res;  // else it was destroyed with its scene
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
        std::vector<engine::Ref<engine::Object>> mRes;   // all that were made
        std::vector<engine::Ref<engine::Object>> mFree;  // the last one goes out first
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
