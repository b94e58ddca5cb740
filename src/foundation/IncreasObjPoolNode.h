#pragma once

#include <memory>
#include <vector>

#include "base/ILogic.h"

/// What pools of all classes have in common. It stands apart so that a source with a hundred pools
/// compiles fast.
class AnyObjPool {
  public:
    AnyObjPool(const AnyObjPool&) = delete;
    AnyObjPool& operator=(const AnyObjPool&) = delete;

    /// Makes `instNum` objects at once and `incNum` each time it runs out.
    void PreInst(int instNum, int incNum);
    void Enlarge(int num);

    int GetFreeObjNum() const { return static_cast<int>(mObjList.size()); }
    /// How many objects were made since the start or the last Clean().
    int GetNewCounter() const { return mNewCounter; }

    /// Ends the free objects. Free those that are handed out before. The pool may be used again,
    /// and then makes its new objects where the ended ones were.
    void Clean();

  protected:
    /// Makes an object, in the place of `ended` if that is not null.
    using Make = MOBA::ILogic* (*)(MOBA::ILogic* ended);

    explicit AnyObjPool(Make make);
    ~AnyObjPool();

    MOBA::ILogic* AllocAny();
    /// Checked builds end the program when the object is free already: its next two owners would
    /// share it, and no sanitizer sees that.
    void FreeAny(MOBA::ILogic* obj);

    std::vector<MOBA::ILogic*> mObjList;

  private:
    const Make m_Make;
    int increasNum = 20;
    int mNewCounter = 0;
    std::vector<std::unique_ptr<MOBA::ILogic>> m_Made;
    std::vector<MOBA::ILogic*> m_Ended;
};

/// A growing pool of battle objects, handed out most recently freed first. It resets nothing:
/// whoever frees an object clears it before.
///
/// The pool owns every object it ever made, handed out or not, until it is destroyed itself. So a
/// stale pointer reads an object in another life, which InstHandle can tell, and never freed
/// memory.
template <class T>
class IncreasObjPoolNode : public AnyObjPool {
  public:
    IncreasObjPoolNode() : AnyObjPool(MakeOne) {}

    T* Alloc() { return static_cast<T*>(AllocAny()); }
    void Free(T* obj) { FreeAny(obj); }
    void GetAllObject(std::vector<T*>& objs) const {
        for (MOBA::ILogic* obj : mObjList) objs.push_back(static_cast<T*>(obj));
    }

  private:
    static MOBA::ILogic* MakeOne(MOBA::ILogic* ended) {
        if (!ended) return new T();
        T* place = static_cast<T*>(ended);
        place->~T();
        return new (place) T();
    }
};
