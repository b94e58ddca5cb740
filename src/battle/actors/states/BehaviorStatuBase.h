#pragma once

#include "battle/Fwd.h"

enum class ActorBehaviorRunStatus : int32_t { START, RUNNING, FINISHED };

/// A state of a unit, such as moving, casting or stunned. Created once per unit, and reused.
class BehaviorStatuBase {
  public:
    BehaviorStatuBase(BattleActor* owner, ActorBehaviorType type) : m_Owner(owner), m_Type(type) {}
    virtual ~BehaviorStatuBase() = default;

    virtual void State(StateVisitor& visit) const = 0;

    virtual void Init() {}
    virtual void Clear() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::START; }
    virtual void OnEnter() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::RUNNING; }
    /// Entered while already active.
    virtual void OnReEnter() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::RUNNING; }
    virtual void OnExit() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::FINISHED; }
    /// True when the state overrides OnFixedUpdate(). A unit only updates its states while one of
    /// these is active.
    virtual bool NeedsUpdate() const { return false; }
    /// Runs one logic frame. FINISHED ends the state.
    virtual ActorBehaviorRunStatus OnFixedUpdate(int /*elapsedTime*/) {
        return m_ActorBehaviorRunStatus;
    }

    ActorBehaviorType GetType() const { return m_Type; }
    ActorBehaviorRunStatus GetRunStatus() const { return m_ActorBehaviorRunStatus; }

  protected:
    BattleActor* const m_Owner;
    const ActorBehaviorType m_Type;
    ActorBehaviorRunStatus m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::START;
};
