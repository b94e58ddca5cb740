#pragma once

#include <array>
#include <memory>

#include "battle/actors/states/BehaviorStatuBase.h"

/// Holds the states of a unit, and runs the active ones. Several can be active at a time; callers
/// must end those that exclude each other.
class alignas(64) ActorBehaviorMgr {
  public:
    explicit ActorBehaviorMgr(BattleActor* owner);
    ~ActorBehaviorMgr();

    void State(StateVisitor& visit) const;

    void Init();
    void Clear();
    void OnFixedUpdate(int elapsedTime);

    void OnEnterStatus(ActorBehaviorType type);
    void OnLeaveStatus(ActorBehaviorType type);
    void OnEndAllRunStatus();

    /// Also returns inactive states, as some get parameters before they are entered.
    BehaviorStatuBase* GetBehaviorStatu(ActorBehaviorType type) const;
    template <class T>
    T* GetBehaviorStatu(ActorBehaviorType type) const {
        return static_cast<T*>(GetBehaviorStatu(type));
    }
    bool HasBehaviorStatuRun(ActorBehaviorType type) const {
        return m_CurRunType >> static_cast<int>(type) & 1;
    }
    /// One bit per type.
    uint32_t GetRunTypes() const { return m_CurRunType; }
    /// In the order in which they were entered.
    const TList<BehaviorStatuBase*>& GetRunBehaviors() const { return m_RunBehaviorList; }

  private:
    static constexpr int kTypes = 20;

    void OnExitBehaviorNode(BehaviorStatuBase* status);
    void SetRunTypes(uint32_t types);

    BattleActor* m_Owner;
    TList<BehaviorStatuBase*> m_RunBehaviorList;
    uint32_t m_CurRunType = 0;  // one bit per type
    uint32_t m_TypesWithUpdate = 0;
    std::array<std::unique_ptr<BehaviorStatuBase>, kTypes> m_BehaviorStatuList;  // by type
};

/// Creates the state of a type for a new unit.
std::unique_ptr<BehaviorStatuBase> CreateBehaviorStatu(BattleActor* owner, ActorBehaviorType type);
