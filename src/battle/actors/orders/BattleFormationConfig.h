#pragma once

#include "battle/Names.h"

/// How a block of so many units is laid out.
struct BattleFormationLayer {
    int width = 0;   ///< places in a row
    int height = 0;  ///< most rows
    int minCnt = 0;
    int maxCnt = 0;
};

/// Keeps flyers from places that are far from them.
struct ConditionsActor {
    int minCnt = 0;
    int maxCnt = 0;
    int minActorRadius = 0;  ///< in ring radii
    int minCullRing = 0;
    int maxCullRing = 0;
};

/// Keeps flyers from rings that their weapon does not reach over.
struct ConditionsAttackDis {
    int minCnt = 0;
    int maxCnt = 0;
    int maxActorAtkRadius = 0;  ///< in ring radii
    int minCullRing = 0;
    int maxCullRing = 0;
};

struct BattleFormationAirPos {
    int ring = 0;
    LogicVector3 center;  ///< from the target
};

struct BattleFormationConfig {
    int gridSize = 0;  ///< from place to place
    TList<BattleFormationLayer> layers;
    int gridSizeMultiple = 0;
    TList<BattleFormationLayer> layersMultiple;  ///< for short and long weapons together
    TList<ConditionsActor> conditionsActor;
    TList<ConditionsAttackDis> conditionsAttackDis;
    int ringRadius = 0;
    TList<BattleFormationAirPos> AirPos;
    int fixedSpeed = 0;
    int fixedMoveTime = 0;
};

/// What a formation is asked for, and its places.
struct BattleFormationRunInfo {
    LogicVector3 center;
    LogicVector3 direction_ground;  ///< level, 10000 long
    LogicVector3 direction_air;
    TList<LogicVector3> layout_ground;  ///< short weapons first
    int shortCnt_ground = 0;
    TList<LogicVector3> layout_air;
    int shortCnt_air = 0;

    void Clear();
    void State(StateVisitor& visit) const;
};
