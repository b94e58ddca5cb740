#pragma once

#include "battle/Names.h"

enum class ActorBehaviorRunStatus : int32_t { START, RUNNING, FINISHED };

bool Flies(const BattleActor& actor);

/// What a unit does or suffers: walks, casts, is stunned. Made once for each unit, and entered
/// again and again.
class BehaviorStatuBase {
  public:
    BehaviorStatuBase(BattleActor* owner, ActorBehaviorType type) : m_Owner(owner), m_Type(type) {}
    virtual ~BehaviorStatuBase() = default;

    virtual void State(StateVisitor& visit) const = 0;

    virtual void Init() {}
    virtual void Clear() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::START; }
    virtual void OnEnter() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::RUNNING; }
    /// Entered while it runs.
    virtual void OnReEnter() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::RUNNING; }
    virtual void OnExit() { m_ActorBehaviorRunStatus = ActorBehaviorRunStatus::FINISHED; }
    /// Whether it overrides the next one. Most units are in a state that only waits to be left.
    virtual bool HasFrames() const { return false; }
    /// One logic frame. FINISHED ends it.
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
