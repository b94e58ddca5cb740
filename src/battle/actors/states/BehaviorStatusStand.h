#pragma once

#include "battle/actors/states/BuffStatuses.h"

/// Holds its position. Flyers that stand in each other could be pushed apart, with values that no
/// table gives yet.
class BehaviorStatusStand : public BehaviorStatusPlain {
  public:
    /// How wide and how hard standing flyers push each other.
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

    /// Nobody calls it: a frame of a standing flyer would.
    void UpdateMoveAndCollideState(int elapsedTime);

    Scatter m_Scatter;

  private:
    enum class MoveState : int32_t { NONE, MOVING, STOP };

    void UpdateCollideState();
    void UpdateMoveState(int delayTime);
    void FindOverlapping();
    /// The way along `direction` in the last `delayTime` ms, under constant acceleration. `speed`
    /// becomes that at their end.
    LogicVector3 Advance(LogicVector3 direction, int64_t acceleration, int64_t& speed,
                         int delayTime) const;
    void TellDisplay(bool isMoving) const;

    MoveState m_MoveState = MoveState::MOVING;
    int64_t m_InitSpeedH = 0, m_InitSpeedV = 0;  // along m_Dir, and across it
    LogicVector3 m_AcceSpeedDir;
    LogicVector3 m_Dir;
    int m_ElapseTime = 0;  // ms
    bool bInterSect = false;
    TList<BattleActor*> m_AirActorList;
};
