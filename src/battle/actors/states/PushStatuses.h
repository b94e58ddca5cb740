#pragma once

#include "battle/actors/states/BuffStatuses.h"

/// Knocked back: one step per frame, ignoring obstacles.
class BehaviorStatusBeatBack : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void State(StateVisitor& visit) const override;
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;
    /// `vec.z` is the speed. Only the display uses the acceleration.
    void SetBeatBackParam(const LogicVector3& dir, const LogicVector3& vec,
                          const LogicVector3& acc);

  private:
    LogicVector3 m_Dir;
    LogicVector3 m_Vec;
};

/// Flees in a fixed direction until an obstacle stops it.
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
    /// The position after this frame: `to`, or `from` when blocked.
    LogicVector3 TryStep(const LogicVector3& from, const LogicVector3& to);
    void SetFearBlock(bool isPermanent);

    LogicVector3 m_Dir;
    bool m_bTrigBlock = false;  // blocked for the rest of the state
    int m_bBlockFrame = 0;      // frames blocked by other units
};

/// Dragged by a skill, which moves the unit itself.
class BehaviorStatusDrag : public BehaviorStatusByBuff {
  public:
    using BehaviorStatusByBuff::BehaviorStatusByBuff;
    void SetDargParam(const LogicVector3& targetPos, const LogicVector3& dir, int vec, int acc);
};
