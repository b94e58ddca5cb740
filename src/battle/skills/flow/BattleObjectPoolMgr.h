#pragma once

#include <memory>

#include "battle/Names.h"

/// What a battle makes and drops all the time comes from pools that are filled before its first
/// frame: nodes and their variables, flows, casts, buffs, learned skills, skill fields, orders.
///
///     VarInt* var = BattleObjectPoolMgr::Inst->Alloc<VarInt>();
///     BattleObjectPoolMgr::Inst->Free(var);
///
/// The pools stand in the one source that knows all classes, so that a changed node does not
/// rebuild the battle. There each class has a row; without one, linking fails.
class BattleObjectPoolMgr {
  public:
    /// The running battle's, or null.
    static inline BattleObjectPoolMgr* Inst = nullptr;

    BattleObjectPoolMgr();
    ~BattleObjectPoolMgr();
    BattleObjectPoolMgr(const BattleObjectPoolMgr&) = delete;
    BattleObjectPoolMgr& operator=(const BattleObjectPoolMgr&) = delete;

    void OnInit();
    void OnUnInit();

    /// As its last user left it: the most recently freed one.
    template <class T>
    T* Alloc();
    template <class T>
    void Free(T* object);

    /// How many objects of all pools are in use.
    int CountInUse() const;

  private:
    struct Pools;
    std::unique_ptr<Pools> m_Pools;
};
