#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <vector>

#include "base/ILogic.h"
#include "base/TList.h"
#include "foundation/LogUtils.h"

/// A growing pool of battle objects, handed out most recently freed first. It resets nothing:
/// whoever frees an object clears it before.
///
/// The pool owns every object it ever made, handed out or not, until it is destroyed itself. So a
/// stale pointer reads an object in another life, which InstHandle can tell, and never freed
/// memory.
template <std::derived_from<MOBA::ILogic> T>
class IncreasObjPoolNode {
  public:
    /// Makes `instNum` objects at once and `incNum` each time it runs out.
    void PreInst(int instNum, int incNum) {
        Enlarge(instNum);
        increasNum = incNum;
    }

    void Enlarge(int num) {
        if (num <= 0) return;
        T* made = m_Made.emplace_back(std::make_unique<T[]>(static_cast<size_t>(num))).get();
        for (T* obj = made; obj != made + num; ++obj) {
            ++mNewCounter;
            obj->OnCreate();
            mObjList.Add(obj);
        }
    }

    T* Alloc() {
        if (mObjList.Count() == 0) Enlarge(std::max(increasNum, 1));
        const int last = mObjList.Count() - 1;
        T* obj = mObjList[last];
        mObjList.RemoveAt(last);
        return obj;
    }

    void Free(T* obj) {
        if (obj)
            mObjList.Add(obj);
        else
            LogUtils::LogError("Free obj is  null");
    }

    int GetFreeObjNum() const { return mObjList.Count(); }
    /// How many objects were made since the start or the last Clean().
    int GetNewCounter() const { return mNewCounter; }
    void GetAllObject(std::vector<T*>& objs) const {
        for (T* obj : mObjList) objs.push_back(obj);
    }

    /// Ends the free objects. Free those that are handed out before.
    void Clean() {
        for (T* obj : mObjList) obj->OnDestory();
        mObjList.Release();
        mNewCounter = 0;
    }

  private:
    int increasNum = 20;
    MOBA::TList<T*> mObjList;
    int mNewCounter = 0;
    std::vector<std::unique_ptr<T[]>> m_Made;
};
