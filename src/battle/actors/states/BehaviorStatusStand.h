#pragma once

#include "battle/actors/states/BuffStatuses.h"

/// Holds the unit's position. It could also push overlapping flying units apart, but no table has
/// the values for that yet.
class BehaviorStatusStand : public BehaviorStatusPlain {
  public:
    /// How standing flying units push each other.
    struct Scatter {
        int warnRadius = 0;
        int64_t fixedSpeed = 0;
        int fixedMoveTime = 0;  // ms
        TList<LogicVector3> randomDir;
    };

    explicit BehaviorStatusStand(BattleActor* owner);

    void State(StateVisitor& visit) const override;
    void OnEnter() override;
    void OnReEnter() override { OnEnter(); }
    void OnExit() override;

    /// Unused. Would run in each frame of a standing flying unit.
    void UpdateMoveAndCollideState(int elapsedTime);

    Scatter m_Scatter;

  private:
    enum class MoveState : int32_t { NONE, MOVING, STOP };

    void UpdateCollideState();
    void UpdateMoveState(int delayTime);
    void FindOverlapping();
    /// The way along `direction` in the last `delayTime` ms, under constant acceleration. Sets
    /// `speed` to the final speed.
    LogicVector3 Advance(LogicVector3 direction, int64_t acceleration, int64_t& speed,
                         int delayTime) const;
    void NotifyDisplay(bool isMoving) const;

    MoveState m_MoveState = MoveState::MOVING;
    int64_t m_InitSpeedH = 0, m_InitSpeedV = 0;  // along m_Dir, and across it
    LogicVector3 m_AcceSpeedDir;
    LogicVector3 m_Dir;
    int m_ElapseTime = 0;  // ms
    bool bInterSect = false;
    TList<BattleActor*> m_AirActorList;
};
