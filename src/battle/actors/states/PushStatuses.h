#pragma once

#include "battle/actors/states/BuffStatuses.h"

/// Thrown back: a step in each frame, whatever stands there.
class BehaviorStatusBeatBack : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;
    /// The third component of `vec` is the speed; only the display reads the acceleration.
    void SetBeatBackParam(const LogicVector3& dir, const LogicVector3& vec,
                          const LogicVector3& acc);

  private:
    LogicVector3 m_Dir;
    LogicVector3 m_Vec;
};

/// Runs away from who frightened it, until something is in the way.
class BehaviorStatusFear : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    void Clear() override;
    void OnEnter() override;
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;
    void SetFearParam(const LogicVector3& dir);

  private:
    void Flee(int elapsedTime);
    /// Where it stands after this frame: at `to`, or still at `from`.
    LogicVector3 GoOrStay(const LogicVector3& from, const LogicVector3& to);
    void SetFearBlock(bool isForGood);

    LogicVector3 m_Dir;
    bool m_bTrigBlock = false;  // for the rest of the state
    int m_bBlockFrame = 0;      // frames it has been held up by others
};

/// Dragged along by a skill, which does the moving.
class BehaviorStatusDrag : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void SetDargParam(const LogicVector3& targetPos, const LogicVector3& dir, int vec, int acc);
};
