#pragma once

#include <memory>
#include <vector>

#include "base/ILogic.h"

/// The part of object pools that does not depend on the type, to keep compile times short in
/// sources with many pools.
class AnyObjPool {
  public:
    AnyObjPool(const AnyObjPool&) = delete;
    AnyObjPool& operator=(const AnyObjPool&) = delete;

    /// Creates `instNum` objects now, and later `incNum` whenever the pool is empty.
    void PreInst(int instNum, int incNum);
    void Enlarge(int num);

    int GetFreeObjNum() const { return static_cast<int>(mObjList.size()); }
    /// The number of objects created since the start or the last Clean().
    int GetNewCounter() const { return mNewCounter; }

    /// Calls OnDestory() for the free objects, so free all others first. The pool can be used
    /// again; it then creates new objects in the same memory.
    void Clean();

  protected:
    /// Creates an object, reusing the memory of `retired` if that is not null.
    using Make = MOBA::ILogic* (*)(MOBA::ILogic* retired);

    explicit AnyObjPool(Make make);
    ~AnyObjPool();

    MOBA::ILogic* AllocAny();
    /// Checked builds abort when the object is already free. Otherwise two owners would share it,
    /// which no sanitizer detects.
    void FreeAny(MOBA::ILogic* obj);

    std::vector<MOBA::ILogic*> mObjList;

  private:
    const Make m_Make;
    int increasNum = 20;
    int mNewCounter = 0;
    std::vector<std::unique_ptr<MOBA::ILogic>> m_OwnedObjects;
    std::vector<MOBA::ILogic*> m_Retired;
};

/// A growing pool of battle objects; the most recently freed one is reused first. The pool does not
/// reset objects: clear them before freeing.
///
/// The pool owns the memory of all its objects until it is destroyed. A stale pointer therefore
/// never refers to freed memory, but possibly to a reused object, which InstHandle detects.
template <class T>
class IncreasObjPoolNode : public AnyObjPool {
  public:
    IncreasObjPoolNode() : AnyObjPool(MakeOne) {}

    T* Alloc() { return static_cast<T*>(AllocAny()); }
    void Free(T* obj) { FreeAny(obj); }
    /// Appends the free objects.
    void GetAllObject(std::vector<T*>& objs) const {
        for (MOBA::ILogic* obj : mObjList) objs.push_back(static_cast<T*>(obj));
    }

  private:
    static MOBA::ILogic* MakeOne(MOBA::ILogic* retired) {
        if (!retired) return new T();
        T* memory = static_cast<T*>(retired);
        memory->~T();
        return new (memory) T();
    }
};
