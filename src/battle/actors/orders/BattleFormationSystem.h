#pragma once

#include "battle/actors/orders/BattleFormationConfig.h"

/// Computes the positions of a group's units around their destination. One per battle.
class BattleFormationSystem {
  public:
    Battle* m_Battle = nullptr;
    BattleFormationConfig m_FormationConfig;

    /// Reads the formation file. Without it, all units go to the target itself.
    void OnInit(Battle* battle);
    void OnUnInit() { m_Battle = nullptr; }

    bool IsLoaded() const { return m_FormationConfig.layers.Count() > 0; }
    int GetGridSize() const { return m_FormationConfig.gridSize; }
    int GetFixSpeed() const { return m_FormationConfig.fixedSpeed; }
    int GetFixMoveTime() const { return m_FormationConfig.fixedMoveTime; }

    /// Fills the empty ground or air layout, short-range units first. Logs an error and adds
    /// nothing when there is no layout for so many units.
    void CalcFormationPos(int shortCnt, int longCnt, bool isAir, BattleFormationRunInfo& info);
    /// Positions for flying units around a target, one for each unit of both lists.
    void CalcFormationPos_Air(const LogicVector3& center, BattleActor* targetActor,
                              const TList<BattleActor*>& shortActorList,
                              const TList<BattleActor*>& longActorList,
                              TList<LogicVector3>& shortPosList, TList<LogicVector3>& longPosList);
    /// True when a long-range flying unit must not use the position.
    bool CalcFormationPos_Air_Filter(int totalNum, int ring, int64_t distanceSqr,
                                     int64_t attackDistance) const;
    /// The formation's depth.
    int GetFormationRowLength(int shortCnt, int longCnt) const;

  private:
    TList<bool> m_AiFormationFlags;  ///< taken positions, by air slot
};
