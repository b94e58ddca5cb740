#pragma once

#include "base/ILogic.h"
#include "battle/Fwd.h"
#include "battle/actors/teams/TeamTypes.h"

/// An order of a team that its units are carrying out. Pooled: Clear() keeps m_CmdRuntimeState, so
/// IsFinished() is meaningless until the next DoCmd().
class CmdRuntime : public ILogic {
  public:
    BattleTeam* m_Owner = nullptr;
    int m_CmdID = 0;
    CmdRuntimeState m_CmdRuntimeState{};
    CmdRuntimeType m_CmdRuntimeType{};
    TList<BattleActor*> m_CtrlActor;
    bool m_bShowEffect = true;
    bool m_bOffSetPos = false;  ///< random positions around the target, no formation
    bool m_bPlayerOp = true;

    void OnCreate() override {}
    void OnDestory() override;
    virtual void Init(BattleTeam* team, int cmdID, bool bShowEffect, bool bOffSetPos);
    virtual void DoCmd(const TList<BattleActor*>& ctrlActor, const LogicVector3& targetPos,
                       bool bPlayerOp);
    virtual void DoCmd(const TList<BattleActor*>& ctrlActor, BattleActor* targetActor);
    virtual void Clear();
    virtual void FreeObjectPool() = 0;
    virtual void OnFixedUpdate(int elaspedTime);
    virtual LogicVector3 GetMoveTarget() const { return {}; }
    virtual BattleActor* GetAtkTarget() const { return nullptr; }
    virtual bool IsPlayerOp() const { return m_bPlayerOp; }
    /// True while a long-range unit lets the others go first.
    virtual bool IsInLongWaponAfloorWaitToMove(int /*objId*/) const { return false; }

    bool CanShowEffect() const { return m_bShowEffect; }
    bool IsFinished() const { return m_CmdRuntimeState == CmdRuntimeState::FINISHED; }
    void RemoveActor(BattleActor* actor) { m_CtrlActor.Remove(actor); }
    int GetCmdID() const { return m_CmdID; }
    const TList<BattleActor*>& GetCtrlActor() const { return m_CtrlActor; }
    CmdRuntimeType GetCmdRuntimeType() const { return m_CmdRuntimeType; }

    virtual void State(StateVisitor& visit) const;

  protected:
    CmdRuntime() = default;

    /// False for units that are dead, follow another order, or were reused.
    bool IsFollowedBy(const BattleActor* actor) const;
    /// Passes the unit's destination to its AI.
    void RequestPath(BattleActor* actor, const LogicVector3& targetPos,
                     const LogicVector3& formationPos);
    /// False in the frame in which the order was sent, as some units only receive it in the next.
    bool IsReceivedByAll() const;
    void NotifyStart() const;

  private:
    void AssignActors(const TList<BattleActor*>& ctrlActor);

    int m_SendTime = 0;
};
