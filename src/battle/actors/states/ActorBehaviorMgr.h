#pragma once

#include <array>
#include <memory>

#include "battle/actors/states/BehaviorStatuBase.h"

/// The states of a unit, and which of them run. Several may run at a time; which exclude each other
/// is up to those who enter and leave them.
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

    /// Whether it runs or not: some are told what to do before they are entered.
    BehaviorStatuBase* GetBehaviorStatu(ActorBehaviorType type) const;
    template <class T>
    T* GetBehaviorStatu(ActorBehaviorType type) const {
        return static_cast<T*>(GetBehaviorStatu(type));
    }
    bool HasBehaviorStatuRun(ActorBehaviorType type) const {
        return m_CurRunType >> static_cast<int>(type) & 1;
    }
    /// A bit for each type.
    uint32_t GetRunTypes() const { return m_CurRunType; }
    /// In the order in which they were entered.
    const TList<BehaviorStatuBase*>& GetRunBehaviors() const { return m_RunBehaviorList; }

  private:
    static constexpr int kTypes = 20;

    void OnExitBehaviorNode(BehaviorStatuBase* status);
    void SetRunTypes(uint32_t types);

    BattleActor* m_Owner;
    TList<BehaviorStatuBase*> m_RunBehaviorList;
    uint32_t m_CurRunType = 0;  // a bit for each type
    uint32_t m_TypesWithFrames = 0;
    std::array<std::unique_ptr<BehaviorStatuBase>, kTypes> m_BehaviorStatuList;  // by type
};

/// The state of a type, for a new unit.
std::unique_ptr<BehaviorStatuBase> CreateBehaviorStatu(BattleActor* owner, ActorBehaviorType type);
