#pragma once

#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/map/GroundTypes.h"

/// Moves heroes and everybody on foot, straight through blocked cells and other units.
///
/// There is a second way of moving, along cells that units hold. Nothing chooses it, and nobody
/// finds it a way.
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

    /// Along cells when a standing unit is in the way.
    void ModifyMoveDoType(const ActorMovePosParam& param);

    void State(StateVisitor& visit) const override;

  private:
    static constexpr int m_MaxAstarStopLayer = 7;
    static constexpr int m_AstarFindPathFailedWaitFrame = 1;

    /// One frame's step towards a place; true when it arrives.
    bool StepTo(const LogicVector3& target, int elaspedTime, LogicVector3& place) const;
    ActorMoveStatus UpdateLineMove(int elaspedTime);
    ActorMoveStatus UpdateAstarMove(int elaspedTime);
    /// Bits of CellBlockType under the new place.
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
