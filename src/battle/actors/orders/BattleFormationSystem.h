#pragma once

#include "battle/actors/orders/BattleFormationConfig.h"

/// Where the units of a group stand when they arrive together. One for a battle.
class BattleFormationSystem {
  public:
    Battle* m_Battle = nullptr;
    BattleFormationConfig m_FormationConfig;

    /// Reads the formation file. Without it there are no places, and units go to the target itself.
    void OnInit(Battle* battle);
    void OnUnInit() { m_Battle = nullptr; }

    bool IsLoaded() const { return m_FormationConfig.layers.Count() > 0; }
    int GetGridSize() const { return m_FormationConfig.gridSize; }
    int GetFixSpeed() const { return m_FormationConfig.fixedSpeed; }
    int GetFixMoveTime() const { return m_FormationConfig.fixedMoveTime; }

    /// Fills the empty layout of the ground or of the air: first the places of those with short
    /// weapons. No layout fits so many: one line in the log, and no places.
    void CalcFormationPos(int shortCnt, int longCnt, bool isAir, BattleFormationRunInfo& info);
    /// Places for flyers around a target, one for each unit of both lists.
    void CalcFormationPos_Air(const LogicVector3& center, BattleActor* targetActor,
                              const TList<BattleActor*>& shortActorList,
                              const TList<BattleActor*>& longActorList,
                              TList<LogicVector3>& shortPosList, TList<LogicVector3>& longPosList);
    /// Whether a flyer with a long weapon must not take such a place.
    bool CalcFormationPos_Air_Filter(int totalNum, int ring, int64_t distanceSqr,
                                     int64_t attackDistance) const;
    /// How deep the block is.
    int GetFormationRowLength(int shortCnt, int longCnt) const;

  private:
    TList<bool> m_AiFormationFlags;  ///< taken places, by the index of the air slot
};
