#pragma once

#include <utility>
#include <vector>

#include "base/TMap.h"

/// Idle objects stored under one key for reuse. T is a raw or smart pointer. Creates no objects:
/// Alloc() returns null when the list is empty.
template <class KEY, class T>
class PoolNode {
  public:
    static PoolNode Create(KEY key) {
        PoolNode node;
        node.mKey = std::move(key);
        return node;
    }

    T Alloc() {
        if (mObjList.empty()) return T();
        T obj = std::move(mObjList.back());
        mObjList.pop_back();
        return obj;
    }
    void Free(T obj) { mObjList.push_back(std::move(obj)); }

    void GetAllObject(std::vector<T>& objs) const {
        objs.insert(objs.end(), mObjList.begin(), mObjList.end());
    }
    int GetCount() const { return static_cast<int>(mObjList.size()); }
    const KEY& Key() const { return mKey; }
    void Clean() { mObjList.clear(); }

  private:
    KEY mKey{};
    std::vector<T> mObjList;
};

/// One PoolNode per key, created on first use.
template <class KEY, class T>
class SimpleObjPool {
  public:
    T Alloc(const KEY& id) { return CheckId(id).Alloc(); }
    void Free(const KEY& id, T obj) { CheckId(id).Free(std::move(obj)); }

    void GetAllObject(std::vector<T>& objs) const {
        for (auto [id, node] : mPoolNodes) node.GetAllObject(objs);
    }
    void Clean() {
        for (auto [id, node] : mPoolNodes) node.Clean();
    }

  private:
    PoolNode<KEY, T>& CheckId(const KEY& id) {
        PoolNode<KEY, T>* node = mPoolNodes.Find(id);
        return node ? *node : mPoolNodes.Add(id, PoolNode<KEY, T>::Create(id));
    }

    MOBA::TMap<KEY, PoolNode<KEY, T>> mPoolNodes;
};
