#pragma once

#include "battle/Fwd.h"

/// The layout of a block of minCnt to maxCnt units.
struct BattleFormationLayer {
    int width = 0;   ///< positions in a row
    int height = 0;  ///< maximum number of rows
    int minCnt = 0;
    int maxCnt = 0;
};

/// Excludes positions too far from a flying unit.
struct ConditionsActor {
    int minCnt = 0;
    int maxCnt = 0;
    int minActorRadius = 0;  ///< times ringRadius; compared with a squared distance
    int minCullRing = 0;
    int maxCullRing = 0;
};

/// Excludes rings out of a flying unit's attack range.
struct ConditionsAttackDis {
    int minCnt = 0;
    int maxCnt = 0;
    int maxActorAtkRadius = 0;  ///< in ring radii
    int minCullRing = 0;
    int maxCullRing = 0;
};

struct BattleFormationAirPos {
    int ring = 0;
    LogicVector3 center;  ///< relative to the target
};

struct BattleFormationConfig {
    int gridSize = 0;  ///< distance between positions
    TList<BattleFormationLayer> layers;
    int gridSizeMultiple = 0;
    TList<BattleFormationLayer> layersMultiple;  ///< when both weapon ranges are present
    TList<ConditionsActor> conditionsActor;
    TList<ConditionsAttackDis> conditionsAttackDis;
    int ringRadius = 0;
    TList<BattleFormationAirPos> AirPos;
    int fixedSpeed = 0;
    int fixedMoveTime = 0;
};

/// The input and the positions of a formation.
struct BattleFormationRunInfo {
    LogicVector3 center;
    LogicVector3 direction_ground;  ///< horizontal; length 10000
    LogicVector3 direction_air;
    TList<LogicVector3> layout_ground;  ///< short-range units first
    int shortCnt_ground = 0;
    TList<LogicVector3> layout_air;
    int shortCnt_air = 0;

    void Clear();
    void State(StateVisitor& visit) const;
};
