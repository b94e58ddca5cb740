#pragma once

#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/states/BuffStatuses.h"
#include "engine_core/Callback.h"

using OnFinishMovePathCallback = engine::Callback<void()>;

/// Walks to a place. Whoever wants it sets the target, enters the state, waits for the callback and
/// leaves the state again: it never ends by itself.
///
/// A recorded path is handed to the agent point by point. The callback comes once for each move,
/// and may come from within the call that begins it.
class BehaviorStatusMoving : public BehaviorStatusPlain {
  public:
    explicit BehaviorStatusMoving(BattleActor* owner);

    void State(StateVisitor& visit) const override;
    void Init() override;
    void Clear() override;
    void OnEnter() override;
    void OnReEnter() override { OnEnter(); }
    void OnExit() override;
    bool HasFrames() const override { return true; }
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;

    // --- where to, before the state is entered ---
    bool SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize);
    void SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize,
                      OnFinishMovePathCallback callback);
    /// Through transfer doors, where the way leads through one. The points are added to `pathList`.
    void SetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos, int targetCrowdSize,
                      TList<LogicVector3>& pathList, OnFinishMovePathCallback callback);
    /// Along these points.
    void SetMoveParam(const TList<LogicVector3>& pathList, OnFinishMovePathCallback callback);
    /// Flyers keep their height.
    void BackFormationSetMoveParam(ActorMoveTargetType type, const LogicVector3& targetPos,
                                   int targetCrowdSize, OnFinishMovePathCallback callback);

    void StartPathMove();
    void StopMove();
    bool IsTargetPosMoveFinish();
    /// No recorded point is left: the path is forgotten when its end is reached.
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
    bool GoOnAlongPath();
    bool IsAt(const LogicVector3& pos) const;
    bool FindTransferDoor(const LogicVector3& target, LogicVector3& door);
    void Tell(ActorDisplayMoveStatus status) const;

    ActorMoveTargetType m_ActorMoveTargetType{};
    LogicVector3 m_MoveTargetPos;
    int m_TargetCrowdSize = 0;
    TList<LogicVector3> m_MovePathList;
    int m_CurMoveIndex = -1;  // of the recorded point the agent is sent to; -1 for none
    OnFinishMovePathCallback m_FinishCallBack;
    ActorMoveStatus m_ActorMoveStatus{};
    ActorMoveStatus m_LastActorMoveStatus{};
    bool m_bFixedPathMode = false;
    bool m_IsRecordedOnly = false;  // the agent has not been given a target yet
    LogicVector3 m_PathMoveTarget;  // what it was given last
};

/// A flyer's way back to its place in the formation, after an attack.
class BehaviorStatusAtkBackFormation : public BehaviorStatusPlain {
  public:
    explicit BehaviorStatusAtkBackFormation(BattleActor* owner);

    void State(StateVisitor& visit) const override;
    void OnEnter() override;
    void OnReEnter() override { OnEnter(); }
    void OnExit() override;
    bool HasFrames() const override { return true; }
    ActorBehaviorRunStatus OnFixedUpdate(int elapsedTime) override;
    void SetAtkBackFormationParam(const LogicVector3& targetPos, OnFinishMovePathCallback callback);

  private:
    void StopMove();

    LogicVector3 m_MoveTargetPos;
    OnFinishMovePathCallback m_FinishCallBack;
    bool m_IsMoving = false;
};
