#pragma once

#include "battle/Names.h"

/// Long-range units of an attack-move that let the others around them go first.
class CmdRuntimeDriverGroup {
  public:
    TList<BattleActor*> longWeaponActor;
    TList<BattleActor*> shortWeaponActor;
    TList<LogicVector3> shortStartPosList;  ///< where those at the same index set off
    TList<int64_t> m_ShortDistanceList;     ///< squared; who is so far off is not waited for
    bool bFinished = false;
    LogicVector3 m_TargetPos;  ///< the first point of the common path
    BattleActor* m_TargetActor = nullptr;

    /// For the units of this order.
    void Clear(int cmdID);
    /// Asks for at least one long-range unit.
    void CalCommonPath(TList<LogicVector3>& outPathList, const LogicVector3& targetPos);
    bool IsAllShortWeaponActorFinish() const;
    bool IsLongWeaponCanMove() const;
    /// The dead, and whoever follows another order by now.
    void DropLostActors();

    void State(StateVisitor& visit) const;

  private:
    BattleActor* FrontActor() const;
    bool IsShortWeaponActorsDiverging() const;

    int m_CmdID = 0;
};
