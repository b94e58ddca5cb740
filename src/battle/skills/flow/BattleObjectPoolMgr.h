#pragma once

#include <memory>

#include "battle/Fwd.h"

/// Pools for the objects that a battle creates and frees all the time: nodes and their variables,
/// flows, casts, buffs, learned skills, skill fields and orders. They are filled before the first
/// frame.
///
///     VarInt* var = BattleObjectPoolMgr::Inst->Alloc<VarInt>();
///     BattleObjectPoolMgr::Inst->Free(var);
///
/// Only the .cpp knows all pooled classes, so a change to a node does not rebuild the whole battle.
/// Each class has a row there; without one, linking fails.
class BattleObjectPoolMgr {
  public:
    /// The pools of the running battle, or null.
    static inline BattleObjectPoolMgr* Inst = nullptr;

    BattleObjectPoolMgr();
    ~BattleObjectPoolMgr();
    BattleObjectPoolMgr(const BattleObjectPoolMgr&) = delete;
    BattleObjectPoolMgr& operator=(const BattleObjectPoolMgr&) = delete;

    void OnInit();
    void OnUnInit();

    /// Returns the most recently freed object, in the state in which its last user left it.
    template <class T>
    T* Alloc();
    template <class T>
    void Free(T* object);

    /// Number of objects in use, over all pools.
    int CountInUse() const;

  private:
    struct Pools;
    std::unique_ptr<Pools> m_Pools;
};
