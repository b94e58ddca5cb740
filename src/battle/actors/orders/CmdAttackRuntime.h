#pragma once

#include "battle/actors/orders/CmdRuntime.h"

/// Units attack one target; flying units take positions around it. When the target is lost, they
/// attack-move to where it was last seen.
class CmdAttackRuntime : public CmdRuntime {
  public:
    using CmdRuntime::DoCmd;

    void OnCreate() override;
    void DoCmd(const TList<BattleActor*>& ctrlActor, BattleActor* targetActor) override;
    void Clear() override;
    void FreeObjectPool() override;
    void OnFixedUpdate(int elaspedTime) override;
    BattleActor* GetAtkTarget() const override;

    void State(StateVisitor& visit) const override;

  private:
    bool IsTargetLost() const;
    void FollowTarget();
    void CalcFormationPos_Air();
    void ContinueWithoutTarget();

    InstHandle<BattleActor> m_TargetActor;
    LogicVector3 m_TargetPos;
    LogicVector3 m_LastCalFormationPos;
    int m_LastCalFormationTime = 0;
    TList<BattleActor*> m_TempShortActorList;
    TList<BattleActor*> m_TempLongActorList;
    TList<LogicVector3> m_TempShortPosList;
    TList<LogicVector3> m_TempLongPosList;
};
