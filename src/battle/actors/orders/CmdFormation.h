#pragma once

#include "battle/Fwd.h"
#include "battle/actors/orders/BattleFormationConfig.h"

/// Assigns positions around the target to the units of an order: a block for ground units, and one
/// for flying units. A block is computed when its first unit asks, and faces the way that this unit
/// goes.
class CmdFormation {
  public:
    void Clear();
    LogicVector3 GetActorFormationPos(BattleActor* actor, const TList<BattleActor*>& ctrlActor,
                                      const LogicVector3& targetPos);
    void State(StateVisitor& visit) const;

  private:
    struct Layer {
        bool isCalculated = false;
        TList<BattleActor*> actors;  ///< the unit for each position

        void State(StateVisitor& visit) const;
    };

    void Sort(const TList<BattleActor*>& ctrlActor, bool isGround);
    void CalcFormationPos(BattleFormationSystem& system, LogicVector3 dir, bool isGround);
    void PutOnReachableGround(const BattleMap& map);
    void MapPos2Actor(const TList<LogicVector3>& positions, TList<BattleActor*>& actors);

    BattleFormationRunInfo m_FormationInfo;
    Layer m_Ground;
    Layer m_Air;
    TList<BattleActor*> m_TempShortActorList;
    TList<BattleActor*> m_TempLongActorList;
    TList<int> m_ValidList;
    TList<int> m_InvalidList;
};
