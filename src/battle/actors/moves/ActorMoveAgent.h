#pragma once

#include "battle/Fwd.h"
#include "battle/actors/moves/MoveTypes.h"

/// Where a unit walks to.
struct ActorMovePosParam {
    ActorMoveTargetType moveTargetType{};
    LogicVector3 moveEndPos;    ///< the end of the whole path
    LogicVector3 curTargetPos;  ///< the current waypoint
    LogicVector3 nextTargetPos;
    bool bPathLastPoint = false;
    int targetCrowdSize = 0;
};

/// The path that a team order requests for a unit.
struct ActorCaculatePathRequest {
    int cmdID = 0;
    ActorCaculatePathState pathState{};
    LogicVector3 targetPos;
    LogicVector3 formationPos;
    TList<LogicVector3> pathList;

    void Clear();
    void RemovePosPreIndex(int index);
    void State(StateVisitor& visit) const;
};

/// Moves a unit towards a point, one step per logic frame. A unit has an agent for each
/// ActorMoveType, and uses one of them at a time.
class ActorMoveAgent {
  public:
    ActorMoveAgent(BattleActor* owner, ActorMoveType type)
        : m_Owner(owner), m_ActorMoveType(type) {}
    virtual ~ActorMoveAgent() = default;

    virtual void State(StateVisitor& visit) const;

    virtual void Init();
    virtual void Clear() { m_MapAstarFind = nullptr; }
    virtual ActorMoveStatus OnFixedUpdate(int /*elaspedTime*/) {
        return ActorMoveStatus::MOVESTATUS_STOP;
    }
    virtual void OnPositionMove(BattleActorPosChangeReason /*reason*/) {}
    virtual void MoveToPos(const ActorMovePosParam& param) { m_ActorMovePosParam = param; }
    virtual void StopMove() {}
    virtual LogicVector3 GetCrowdMoveDir() const { return {}; }
    virtual const TList<LogicVector3>* GetGizmosPath() const { return nullptr; }
    virtual bool HasNewWayPoint() const { return false; }
    virtual LogicVector3 GetNewTargetWayPointPos() const { return {}; }

    ActorMoveType GetActorMoveType() const { return m_ActorMoveType; }
    int GetMoveAgentSpeed() const { return m_MoveSpeedD4; }
    const LogicVector3& GetNextTargetPos() const { return m_ActorMovePosParam.nextTargetPos; }

  protected:
    /// The unit's speed with its team's bonus.
    int SpeedWithTeam() const;
    /// Faces in the direction of `offset`, unless a cast prevents it, and notifies the display.
    void TurnTo(const LogicVector3& offset);

    BattleActor* const m_Owner;
    const ActorMoveType m_ActorMoveType;
    MapAstarFind* m_MapAstarFind = nullptr;
    ActorMovePosParam m_ActorMovePosParam;
    int m_MoveSpeedD4 = 0;  // of the last frame; 10000: 1 m/s
    bool m_bAstarFailed = false;
};

/// Created for every unit, but not used by any.
class ActorNormalMoveAgent : public ActorMoveAgent {
  public:
    explicit ActorNormalMoveAgent(BattleActor* owner)
        : ActorMoveAgent(owner, ActorMoveType::NORMAL) {}
    ActorMoveStatus OnFixedUpdate(int elaspedTime) override;
    void MoveToPos(const ActorMovePosParam& param) override;

  private:
    void UpdateCell(const LogicVector3& curPos);
};

/// Flies straight to its target, over all obstacles. Never reports its arrival.
class ActorFlightMoveAgent : public ActorMoveAgent {
  public:
    explicit ActorFlightMoveAgent(BattleActor* owner)
        : ActorMoveAgent(owner, ActorMoveType::FLIGHT) {}
    ActorMoveStatus OnFixedUpdate(int elaspedTime) override;
    void MoveToPos(const ActorMovePosParam& param) override;
};
