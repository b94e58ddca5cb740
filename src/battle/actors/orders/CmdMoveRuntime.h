#pragma once

#include "battle/actors/orders/CmdFormation.h"
#include "battle/actors/orders/CmdRuntime.h"

/// Units go to a point. Finished when none of them follows the order any more.
class CmdMoveRuntime : public CmdRuntime {
  public:
    using CmdRuntime::DoCmd;

    void OnCreate() override;
    void DoCmd(const TList<BattleActor*>& ctrlActor, const LogicVector3& targetPos,
               bool bPlayerOp) override;
    void Clear() override;
    void FreeObjectPool() override;
    void OnFixedUpdate(int elaspedTime) override;
    LogicVector3 GetMoveTarget() const override { return m_TargetPos; }

    void State(StateVisitor& visit) const override;

  private:
    void SendCmdMove(BattleActor* actor);

    LogicVector3 m_TargetPos;
    CmdFormation m_Formation;
};
