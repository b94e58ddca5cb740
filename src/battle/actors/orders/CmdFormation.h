#pragma once

#include "battle/Names.h"
#include "battle/actors/orders/BattleFormationConfig.h"

/// The places of the units of one order around its target: one block for those on the ground and
/// one for flyers. Each is worked out when its first unit asks, and faces the way that unit goes.
class CmdFormation {
  public:
    void Clear();
    LogicVector3 GetActorFormationPos(BattleActor* actor, const TList<BattleActor*>& ctrlActor,
                                      const LogicVector3& targetPos);
    void State(StateVisitor& visit) const;

  private:
    void CalcFormationPos(const LogicVector3& dir, bool isGround);
    void PutOnReachableGround();
    void MapPos2Actor(bool isGround);
    void Sort(const TList<BattleActor*>& ctrlActor, bool isGround);

    Battle* m_Battle = nullptr;
    bool m_bCalcFormation_Ground = false;
    bool m_bCalcFormation_Air = false;
    BattleFormationRunInfo m_FormationInfo;
    TList<BattleActor*> m_Pos2Actor_ground;  ///< who has the place of the same index
    TList<BattleActor*> m_Pos2Actor_air;
    TList<BattleActor*> m_TempShortActorList;
    TList<BattleActor*> m_TempLongActorList;
    TList<int> m_ValidList;
    TList<int> m_InvalidList;
};
