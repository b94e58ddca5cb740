/*
 * Keeps objects for reuse in three lists: m_OwnedObjects holds the memory of all of them, mObjList
 * the free ones, and m_Retired those that Clean() has shut down. Objects are taken from the end of
 * mObjList and put back there; when it is empty, Enlarge() refills it, from m_Retired first.
 */
#include "foundation/IncreasObjPoolNode.h"

#include <algorithm>

#include "foundation/LogUtils.h"

#ifdef CHECKED
#include <cxxabi.h>

#include <cstdio>
#include <cstdlib>
#include <typeinfo>

namespace {

[[noreturn]] void ReportDoubleFree(const MOBA::ILogic* obj) {
    const char* name = typeid(*obj).name();
    const char* readable = abi::__cxa_demangle(name, nullptr, nullptr, nullptr);
    std::fprintf(stderr, "An object was returned to its pool twice. Its class: %s\n",
                 readable ? readable : name);
    std::abort();
}

}  // namespace
#endif

AnyObjPool::AnyObjPool(Make make) : m_Make(make) {}
AnyObjPool::~AnyObjPool() = default;

// Adds to the objects already there. After PreInst(2, 5) on a new pool, the third AllocAny() in a
// row creates five more.
void AnyObjPool::PreInst(int instNum, int incNum) {
    Enlarge(instNum);
    increasNum = incNum;
}

void AnyObjPool::Enlarge(int num) {
    for (int i = 0; i < num; ++i) {
        MOBA::ILogic* obj;
        if (m_Retired.empty()) {
            obj = m_OwnedObjects.emplace_back(m_Make(nullptr)).get();
        } else {
            // The new object is built in the old memory, which m_OwnedObjects still owns. Adding
            // it there again would delete it twice.
            obj = m_Make(m_Retired.back());
            m_Retired.pop_back();
        }
        ++mNewCounter;
        obj->OnCreate();
        mObjList.push_back(obj);
    }
}

MOBA::ILogic* AnyObjPool::AllocAny() {
    // Creates at least one object even if the increment is 0, as back() needs a list that is not
    // empty.
    if (mObjList.empty()) Enlarge(std::max(increasNum, 1));
    MOBA::ILogic* obj = mObjList.back();
    mObjList.pop_back();
    return obj;
}

void AnyObjPool::FreeAny(MOBA::ILogic* obj) {
    if (!obj) return LogUtils::LogError("Free obj is  null");
#ifdef CHECKED
    // Clean() moves free objects to m_Retired, so both lists are searched.
    if (std::ranges::count(mObjList, obj) || std::ranges::count(m_Retired, obj))
        ReportDoubleFree(obj);
#endif
    mObjList.push_back(obj);
}

// Objects in use are not in mObjList and get no OnDestory() here. The destructors of the others
// run later, when Enlarge() reuses their memory or the pool is destroyed.
void AnyObjPool::Clean() {
    for (MOBA::ILogic* obj : mObjList) {
        obj->OnDestory();
        m_Retired.push_back(obj);
    }
    mObjList.clear();
    mNewCounter = 0;
}
