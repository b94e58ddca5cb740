#pragma once

#include <optional>

#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/states/BuffStatuses.h"
#include "engine_core/Callback.h"

using OnFinishMovePathCallback = engine::Callback<void()>;

/// Moves the unit to a position. Callers set the target, enter the state, wait for the callback and
/// leave the state again: it never ends by itself.
///
/// A recorded path is passed to the move agent point by point. The callback is called once per
/// move, possibly from within the call that starts the move.
class BehaviorStatusMoving : public BehaviorStatusPlain {
  public:
    explicit BehaviorStatusMoving(BattleActor* owner);

    void State(StateVisitor& visit) const override;
    void Init() override;
    void Clear() override;
    void OnEnter() override;
    void OnReEnter() override { OnEnter(); }
    void OnExit() override;
    bool NeedsUpdate() const override { return true; }
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;

    // --- target; set it before entering the state ---
    bool SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize);
    void SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize,
                      OnFinishMovePathCallback callback);
    /// Uses a transfer door where needed. Adds the points of the path to `pathList`.
    void SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize,
                      TList<LogicVector3>& pathList, OnFinishMovePathCallback callback);
    /// Moves along these points.
    void SetMoveParam(const TList<LogicVector3>& pathList, OnFinishMovePathCallback callback);
    /// Flying units keep their height.
    void BackFormationSetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos,
                                   int targetCrowdSize, OnFinishMovePathCallback callback);

    void StartPathMove();
    void StopMove();
    bool IsTargetPosMoveFinish();
    /// True when no recorded point is left. The path is cleared when its end is reached.
    bool IsRunLastPoint() const { return m_MovePathList.Count() == 0; }
    bool IsRunToLastPoint() const {
        return !IsRunLastPoint() && m_MovePathList.Count() == m_CurMoveIndex + 1;
    }
    bool IsPathRunFinished() { return IsTargetPosMoveFinish() && IsRunLastPoint(); }
    LogicVector3 GetNextTargetPos() const;
    const TList<LogicVector3>& GetGizmosPath() const { return m_MovePathList; }

  private:
    void Record(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize,
                OnFinishMovePathCallback callback);
    void PlanPathTo(const LogicVector3& target);
    void FindPath(const LogicVector3& end);
    void RecalculateMovePathToMove();
    void MoveToPos(const LogicVector3& pos);
    /// Sends the agent to the next recorded point; false when it was at the last one.
    bool ContinuePath();
    bool IsAt(const LogicVector3& pos) const;
    std::optional<LogicVector3> FindTransferDoor(const LogicVector3& target);
    void NotifyDisplay(ActorDisplayMoveStatus status) const;

    ActorMoveTargetType m_ActorMoveTargetType{};
    LogicVector3 m_MoveTargetPos;
    int m_TargetCrowdSize = 0;
    TList<LogicVector3> m_MovePathList;
    int m_CurMoveIndex = -1;  // index of the recorded point that it moves to; -1: none
    OnFinishMovePathCallback m_FinishCallBack;
    ActorMoveStatus m_ActorMoveStatus{};
    ActorMoveStatus m_LastActorMoveStatus{};
    bool m_bFixedPathMode = false;
    bool m_IsRecordedOnly = false;  // the agent has not been given a target yet
    LogicVector3 m_PathMoveTarget;  // the agent's last target
};

/// Moves a flying unit back into its formation after an attack.
class BehaviorStatusAtkBackFormation : public BehaviorStatusPlain {
  public:
    explicit BehaviorStatusAtkBackFormation(BattleActor* owner);

    void State(StateVisitor& visit) const override;
    void OnEnter() override;
    void OnReEnter() override { OnEnter(); }
    void OnExit() override;
    bool NeedsUpdate() const override { return true; }
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;
    void SetAtkBackFormationParam(const LogicVector3& targetPos, OnFinishMovePathCallback callback);

  private:
    void StopMove();

    LogicVector3 m_MoveTargetPos;
    OnFinishMovePathCallback m_FinishCallBack;
    bool m_IsMoving = false;
};
