#pragma once

#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/map/GroundTypes.h"

/// Moves heroes and ground units in a straight line, through blocked cells and other units.
/// A second mode moves along free cells. It is unused: nothing selects it, or finds a path for it.
class ActorCrowdMoveAgent : public ActorMoveAgent {
  public:
    explicit ActorCrowdMoveAgent(BattleActor* owner)
        : ActorMoveAgent(owner, ActorMoveType::CROWD) {}

    void Init() override;
    void Clear() override;
    ActorMoveStatus OnFixedUpdate(int elaspedTime) override;
    void MoveToPos(const ActorMovePosParam& param) override;
    void StopMove() override;
    const TList<LogicVector3>* GetGizmosPath() const override { return &m_AstarPathList; }

    /// Selects the second mode when a standing unit is in the way.
    void ModifyMoveDoType(const ActorMovePosParam& param);

    void State(StateVisitor& visit) const override;

  private:
    static constexpr int m_MaxAstarStopLayer = 7;
    static constexpr int m_AstarFindPathFailedWaitFrame = 1;

    /// Calculates one frame's step towards `target`; true when it arrives.
    bool StepTo(const LogicVector3& target, int elaspedTime, LogicVector3& pos) const;
    ActorMoveStatus UpdateLineMove(int elaspedTime);
    ActorMoveStatus UpdateAstarMove(int elaspedTime);
    /// Returns the CellBlockType bits under the new position.
    uint32_t BlockOnEntering(int cellX, int cellZ);
    ActorMoveStatus OnBlocked();
    ActorMoveStatus OnPathEnd();
    bool CheckMoveFinished() const;
    void OnSyncDisplay(const LogicVector3& target, bool bBlock) const;

    int m_CrowdSize = 3;
    LogicVector3 m_StartMoveTarget;
    int m_WaitRepathFrame = 0;
    bool m_bLinePathCheckStaticBlock = false;
    bool m_bAstarRepath = false;
    int m_AstarPathStartTime = 0;
    ActorMoveDoType m_MoveDoType{};
    TList<LogicVector3> m_AstarPathList;
    int m_AstarMoveIndex = 0;
    BattleActor* m_NearestGate = nullptr;
};
