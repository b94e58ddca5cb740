#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "display/assets/NameRes.h"
#include "display/assets/ResourceMgr.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

/// Pools copies of preloaded templates by path. T is a NameRes, and is added if missing.
///
/// Return each copy only once: a copy that is returned twice is also handed out twice.
template <class T>
class GameComponentResPool {
  public:
    /// Returns an active copy. Returns null, and logs an error the first time, when nothing was
    /// preloaded under that path.
    T* Get(const std::string& key) {
        ObjHolder* holder = Find(key);
        if (!holder && (holder = MakeHolder(key, "Preload 1 templet can not find!!! name:")))
            holder->Load(1);
        T* res = holder ? holder->GetFree() : nullptr;
        if (!res) return nullptr;
        res->Owner()->SetActive(true);
        res->OnUsed();
        return res;
    }

    /// Creates `num` more inactive copies. All copies of a path are created below the `parent` of
    /// the first call for that path.
    void Preload(const std::string& key, int num, engine::Object* parent = nullptr) {
        if (ObjHolder* holder = FindOrMake(key, parent)) holder->PreLoad(num);
    }
    /// Uses the name of the template as path. Does nothing when there are copies already.
    void Preload(std::shared_ptr<engine::Template> templet, engine::Object* parent, int num) {
        if (!templet || !templet->Root() || Find(templet->Root()->Name())) return;
        const std::string name = templet->Root()->Name();
        AddHolder(name, std::move(templet), parent).PreLoad(num);
    }
    /// Creates `num` more active copies.
    void Load(const std::string& key, int num) {
        if (ObjHolder* holder = FindOrMake(key, nullptr)) holder->Load(num);
    }

    int GetFreeNum(const std::string& key) const {
        const auto found = mResDic.find(key);
        return found == mResDic.end() ? 0 : found->second->GetResFreeNum();
    }

    void Recycle(T* res) {
        if (!res) return;
        if (ObjHolder* holder = Find(res->mResName)) return holder->Recycle(res);
        res->OnRecycle();
        res->OnRelease();
        engine::Destroy(res->Owner());
    }

    /// Also releases copies that are in use.
    void ReleaseAll(bool destory) {
        for (auto& [name, holder] : mResDic) holder->ReleaseAll(destory);
        mResDic.clear();
    }

  private:
    class ObjHolder {
      public:
        ObjHolder(std::string name, std::shared_ptr<engine::Template> templet,
                  engine::Object* parent)
            : mTemplet(std::move(templet)), mInitTrans(parent), mName(std::move(name)) {}

        T* GetFree() {
            while (!mFree.empty()) {
                T* res = mFree.back();
                mFree.pop_back();
                if (res) return res;  // null: destroyed with its scene
            }
            return Make();
        }
        void PreLoad(int num) { Load(num, true); }
        void Load(int num) { Load(num, false); }
        void Recycle(T* res) {
            mFree.push_back(res);
            res->OnRecycle();
            if (res->Owner()) res->Owner()->SetActive(false);
        }
        void ReleaseAll(bool destory) {
            mFree.clear();
            for (const engine::Ref<T>& res : std::exchange(mRes, {})) {
                if (!res) continue;
                res->OnRelease();
                if (destory) engine::Destroy(res->Owner());
            }
        }
        int GetResFreeNum() const { return static_cast<int>(mFree.size()); }

      private:
        T* Make() {
            if (!mTemplet || !mTemplet->Root()) return nullptr;
            engine::Object* copy = engine::Copy(mTemplet->Root(), mInitTrans);
            if (!copy) return nullptr;
            T* res = copy->template GetOrAdd<T>();
            res->mResName = mName;
            mRes.push_back(res);
            res->OnCreate();
            return res;
        }
        void Load(int num, bool isDeactive) {
            for (int i = 0; i < num; ++i) {
                T* res = Make();
                if (!res) continue;
                mFree.push_back(res);
                if (isDeactive) res->Owner()->SetActive(false);
            }
        }

        std::shared_ptr<engine::Template> mTemplet;
        engine::Ref<engine::Object> mInitTrans;
        std::string mName;
        std::vector<engine::Ref<T>> mRes;   // all copies
        std::vector<engine::Ref<T>> mFree;  // used as a stack
    };

    ObjHolder* Find(const std::string& key) {
        const auto found = mResDic.find(key);
        return found == mResDic.end() ? nullptr : found->second.get();
    }
    ObjHolder* FindOrMake(const std::string& key, engine::Object* parent) {
        if (ObjHolder* holder = Find(key)) return holder;
        return MakeHolder(key, "Preload2templetcannotfind!!!name:{0}", parent);
    }
    ObjHolder* MakeHolder(const std::string& key, std::string_view missing,
                          engine::Object* parent = nullptr) {
        const ResourceMgr* assets = ResourceMgr::instance();
        auto templet = assets && assets->HasCacheObject(key)
                           ? assets->GetResAsset<engine::Template>(key)
                           : nullptr;
        if (templet) return &AddHolder(key, std::move(templet), parent);
        if (mMissing.insert(key).second) LogUtils::LogError(missing, key);
        return nullptr;
    }
    ObjHolder& AddHolder(const std::string& key, std::shared_ptr<engine::Template> templet,
                         engine::Object* parent) {
        auto holder = std::make_unique<ObjHolder>(key, std::move(templet), parent);
        return *(mResDic[key] = std::move(holder));
    }

    std::unordered_map<std::string, std::unique_ptr<ObjHolder>> mResDic;
    std::unordered_set<std::string> mMissing;  // paths whose error is already logged
};
