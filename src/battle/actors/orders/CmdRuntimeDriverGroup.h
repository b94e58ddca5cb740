#pragma once

#include "battle/Fwd.h"

/// A group in an attack-move. Its long-range units let the others go first.
class CmdRuntimeDriverGroup {
  public:
    TList<BattleActor*> longWeaponActor;
    TList<BattleActor*> shortWeaponActor;
    TList<LogicVector3> shortStartPosList;  ///< start positions of shortWeaponActor
    TList<int64_t> m_ShortDistanceList;     ///< squared; waiting ends when a unit is farther away
    bool bFinished = false;
    LogicVector3 m_TargetPos;  ///< the first point of the common path
    BattleActor* m_TargetActor = nullptr;

    /// Empties the group, for units of the order `cmdID`.
    void Clear(int cmdID);
    /// Requires at least one long-range unit.
    void CalCommonPath(TList<LogicVector3>& outPathList, const LogicVector3& targetPos);
    bool IsAllShortWeaponActorFinish() const;
    bool IsLongWeaponCanMove() const;
    /// Removes units that are dead or follow another order.
    void DropLostActors();

    void State(StateVisitor& visit) const;

  private:
    BattleActor* FrontActor() const;
    bool IsShortWeaponActorsDiverging() const;

    int m_CmdID = 0;
};
