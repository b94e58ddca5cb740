/*
 * Keeps one growing pool for each pooled class. The list in POOLS is expanded three times: to
 * visit the pools, to declare them, and to instantiate Alloc() and Free(). OnInit() must run
 * before anything is allocated through Inst; OnUnInit() counts what is still in use, then empties
 * the pools and clears Inst.
 */
#include "battle/skills/flow/BattleObjectPoolMgr.h"

#include "battle/actors/orders/CmdAFloorRuntime.h"
#include "battle/actors/orders/CmdAttackRuntime.h"
#include "battle/actors/orders/CmdMoveRuntime.h"
#include "battle/skills/buffs/Buff.h"
#include "battle/skills/casts/MobaSkill.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/flow/FlowVariables.h"
#include "battle/skills/flow/NodeKinds.h"
#include "battle/skills/flow/SkillRunTimeFlow.h"
#include "battle/skills/nodes/AllNodes.h"
#include "battle/skills/phases/SkillField.h"
#include "foundation/IncreasObjPoolNode.h"
#include "foundation/LogUtils.h"

namespace {

/// Number of objects that each pool starts with. When they run out, the pool adds 20 at a time.
template <class T>
constexpr int kPreInst = 40;
template <>
constexpr int kPreInst<HitNode> = 60;
template <>
constexpr int kPreInst<StartNode> = 60;
// FireOne() takes one of these for each unit that it fires, and CopyFrom() clones those it finds,
// so a single FireEach() can draw on this pool many times.
template <>
constexpr int kPreInst<VarBattleActor> = 160;
template <>
constexpr int kPreInst<VarPosition> = 60;
template <>
constexpr int kPreInst<SkillRunTimeFlow> = 100;
template <>
constexpr int kPreInst<SkillRuntime> = 60;
template <>
constexpr int kPreInst<Buff> = 100;

}  // namespace

// All classes with a pool.
#define POOLS(POOL)                          \
    NODE_KINDS(POOL)                         \
    POOL(VarBattleActor)                     \
    POOL(VarBattleActorList)                 \
    POOL(VarFlyInfo)                         \
    POOL(VarInt)                             \
    POOL(VarPosition)                        \
    POOL(VarString)                          \
    POOL(SkillRunTimeFlow)                   \
    POOL(SkillRuntime)                       \
    POOL(Buff)                               \
    POOL(MobaSkill)                          \
    POOL(SkillField_Common)                  \
    POOL(SkillField_OnlyAdd)                 \
    POOL(SkillField_TiggerHP)                \
    POOL(SkillField_TirggerOnce)             \
    POOL(SkillField_TriggerOnce_DelayEffect) \
    POOL(CmdMoveRuntime)                     \
    POOL(CmdAttackRuntime)                   \
    POOL(CmdAFloorRuntime)

struct BattleObjectPoolMgr::Pools {
    // Passes each pool with its starting size. Visitors take the pool as AnyObjPool, so one
    // visitor serves all classes.
    template <class Visit>
    void ForEach(Visit visit) {
#define POOL(Class, ...) visit(m_ObjectPool_##Class, kPreInst<Class>);
        POOLS(POOL)
#undef POOL
    }

// Declares a pool and an overload of Of() for its class. The pointer argument only selects the
// overload at compile time; its value is not used, which is why Alloc() can pass null.
#define POOL(Class, ...)                            \
    IncreasObjPoolNode<Class> m_ObjectPool_##Class; \
    IncreasObjPoolNode<Class>& Of(const Class*) {   \
        return m_ObjectPool_##Class;                \
    }
    POOLS(POOL)
#undef POOL
};

BattleObjectPoolMgr::BattleObjectPoolMgr() : m_Pools(std::make_unique<Pools>()) {}
BattleObjectPoolMgr::~BattleObjectPoolMgr() {
    // Another manager may have run OnInit() since and put itself into Inst; that entry must stay.
    if (Inst == this) Inst = nullptr;
}

void BattleObjectPoolMgr::OnInit() {
    Inst = this;
    // HitNode, for example, starts with 60 objects; needing a 61st at the same time makes its pool
    // grow to 80.
    m_Pools->ForEach([](AnyObjPool& pool, int count) { pool.PreInst(count, 20); });
}

void BattleObjectPoolMgr::OnUnInit() {
    // Has to come before the cleaning below, because the count is computed from the pools
    // themselves.
    if (const int count = CountInUse())
        LogUtils::LogError("BattleObjectPoolMgr objects that were not returned:{0}", count);
    m_Pools->ForEach([](AnyObjPool& pool, int) { pool.Clean(); });
    // Variables test Inst in OnUninit(), so any released after this point skip the return to a
    // pool.
    Inst = nullptr;
}

template <class T>
T* BattleObjectPoolMgr::Alloc() {
    return m_Pools->Of(static_cast<T*>(nullptr)).Alloc();
}

template <class T>
void BattleObjectPoolMgr::Free(T* object) {
    m_Pools->Of(object).Free(object);
}

int BattleObjectPoolMgr::CountInUse() const {
    int count = 0;
    m_Pools->ForEach([&count](const AnyObjPool& pool, int) {
        // Objects created minus objects waiting in the pool: 60 created and 45 free means 15 in
        // use.
        count += pool.GetNewCounter() - pool.GetFreeObjNum();
    });
    return count;
}

// The bodies of Alloc() and Free() are visible only in this file, so callers elsewhere link
// against these instantiations.
#define POOL(Class, ...)                                 \
    template Class* BattleObjectPoolMgr::Alloc<Class>(); \
    template void BattleObjectPoolMgr::Free<Class>(Class*);
POOLS(POOL)
