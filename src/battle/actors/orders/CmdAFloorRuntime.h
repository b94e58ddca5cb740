#pragma once

#include <array>

#include "battle/actors/orders/CmdFormation.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/orders/CmdRuntimeDriverGroup.h"

/// An attack-move: units go to a point and attack enemies on the way. Depending on the team's
/// settings, ground units go in groups whose long-range units let the others go first.
class CmdAFloorRuntime : public CmdRuntime {
  public:
    static constexpr int m_MaxAfloorGroupCnt = 20;

    using CmdRuntime::DoCmd;

    void OnCreate() override;
    void DoCmd(const TList<BattleActor*>& ctrlActor, const LogicVector3& targetPos,
               bool bPlayerOp) override;
    void Clear() override;
    void FreeObjectPool() override;
    void OnFixedUpdate(int elaspedTime) override;
    LogicVector3 GetMoveTarget() const override { return m_TargetPos; }
    bool IsInLongWaponAfloorWaitToMove(int objId) const override;

    void State(StateVisitor& visit) const override;

  private:
    void FormGroups();
    void StartGroup(CmdRuntimeDriverGroup& group);
    void SendLongWeaponActors(CmdRuntimeDriverGroup& group);
    void SendActorsInReach(CmdRuntimeDriverGroup& group);
    /// Sends units that no longer need to wait. True while others still wait.
    bool UpdateGroups();
    void SendCmdAFloor(BattleActor* actor);

    LogicVector3 m_TargetPos;
    CmdFormation m_Formation;
    int m_CurAfloorGroupCnt = 0;
    std::array<CmdRuntimeDriverGroup, m_MaxAfloorGroupCnt> m_AfloorGroups;
    TList<BattleActor*> m_TempActorList;  ///< not in a group yet
    TList<LogicVector3> m_TempPathList;
};
