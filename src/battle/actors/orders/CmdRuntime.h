#pragma once

#include "base/ILogic.h"
#include "battle/Names.h"
#include "battle/actors/teams/TeamTypes.h"

/// One order of a team while its units carry it out. Pooled: Clear() ends a use and leaves the
/// state as it is, so FINISHED means nothing before the next DoCmd().
class CmdRuntime : public ILogic {
  public:
    BattleTeam* m_Owner = nullptr;
    int m_CmdID = 0;
    CmdRuntimeState m_CmdRuntimeState{};
    CmdRuntimeType m_CmdRuntimeType{};
    TList<BattleActor*> m_CtrlActor;
    bool m_bShowEffect = true;
    bool m_bOffSetPos = false;  ///< scatter around the target, without a formation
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
    /// A long-range unit that lets the others go first.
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

    /// Neither dead nor following another order by now. Its memory may be somebody else's.
    bool IsWithUs(const BattleActor* actor) const;
    /// Tells the unit's mind where its place is.
    void RequestPath(BattleActor* actor, const LogicVector3& targetPos,
                     const LogicVector3& formationPos);
    /// An order given from within the frame of a unit reaches it in the next one. Before that
    /// nobody can say that it is over.
    bool HasReachedAll() const;
    void TellStart() const;

  private:
    void Take(const TList<BattleActor*>& ctrlActor);

    int m_SendTime = 0;
};
