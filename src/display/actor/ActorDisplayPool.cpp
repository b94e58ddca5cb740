/*
 * Keeps one lazily created resource pool for each display type and lets the static methods of both
 * pool classes work on it. Taking, returning and preloading create the pool if it is missing, so
 * they work before InstantiatePool and would start a new pool after Uninit. Ending and counting
 * leave a missing pool missing.
 */
#include "display/actor/ActorDisplayPool.h"

#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayUnit.h"
#include "display/assets/GameComponentResPool.h"
#include "session/BattleDebug.h"

namespace {

/// Null until first used.
template <class T>
std::unique_ptr<GameComponentResPool<T>> s_Pool;

template <class T>
GameComponentResPool<T>& Pool() {
    if (!s_Pool<T>) s_Pool<T> = std::make_unique<GameComponentResPool<T>>();
    return *s_Pool<T>;
}

template <class T>
void End() {
    // ReleaseAll needs the pool alive, so it comes before the reset. A second Uninit finds null
    // and does nothing.
    if (s_Pool<T>) s_Pool<T>->ReleaseAll(true);
    s_Pool<T>.reset();
}

// Counting creates no pool: before the first use and after Uninit the answer is 0.
template <class T>
int FreeCount(const std::string& path) {
    return s_Pool<T> ? s_Pool<T>->GetFreeNum(path) : 0;
}

}  // namespace

// --- units ---

void ActorDisplayPool::InstantiatePool() {
    Pool<ActorDisplay>();
}

void ActorDisplayPool::Uninit() {
    End<ActorDisplay>();
}

ActorDisplay* ActorDisplayPool::GetActorDisplay(const std::string& resName) {
    // With bNoModel set, callers get null and must cope with a unit without a display.
    return BattleDebug::bNoModel ? nullptr : Pool<ActorDisplay>().Get(resName);
}

void ActorDisplayPool::FreeActorDisplay(ActorDisplay* display) {
    Pool<ActorDisplay>().Recycle(display);
}

void ActorDisplayPool::PreLoad(const std::string& resNum, int num) {
    if (!BattleDebug::bNoModel) Pool<ActorDisplay>().Preload(resNum, num);
}

int ActorDisplayPool::GetFreeResNum(const std::string& res) {
    return FreeCount<ActorDisplay>(res);
}

// --- figures ---

void ActorDisplayUnitPool::InstantiatePool() {
    Pool<ActorDisplayUnit>();
}

void ActorDisplayUnitPool::Uninit() {
    End<ActorDisplayUnit>();
}

ActorDisplayUnit* ActorDisplayUnitPool::GetActorDisplay(const std::string& resName) {
    return Pool<ActorDisplayUnit>().Get(resName);
}

void ActorDisplayUnitPool::FreeActorDisplay(ActorDisplayUnit* display) {
    Pool<ActorDisplayUnit>().Recycle(display);
}

void ActorDisplayUnitPool::PreLoad(const std::string& resName, int num) {
    Pool<ActorDisplayUnit>().Preload(resName, num);
}

int ActorDisplayUnitPool::GetFreeResNum(const std::string& resName) {
    return FreeCount<ActorDisplayUnit>(resName);
}
