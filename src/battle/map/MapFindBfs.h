/*
 * Declares a path finder whose four queries override those of MapAstarFind, so code that works
 * through the base class gets these answers without knowing the type. The grid and its cell
 * lookups are inherited.
 */
#pragma once

#include "battle/map/MapAstarFind.h"

/// The grid of every battle. Reports that there is a path but adds no points to it, which means
/// straight ahead.
class MapFindBfs : public MapAstarFind {
  public:
    // The list is not cleared either: a caller that reuses one must empty it first, or old points
    // would pass for the new path.
    bool FindPosPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                     int targetCrowdSize, TList<LogicVector3>& pathList,
                     uint8_t legionType) override;
    bool FindOptimalPosPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                            int targetCrowdSize, TList<LogicVector3>& pathList, uint8_t legionType,
                            int maxTimeComplexity) override;
    bool FindTargetPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                        int targetCrowdSize, int minLayer, int maxLayer,
                        TList<LogicVector3>& pathList, uint8_t legionType) override;
    bool FindTargetOptimalPath(const LogicVector3& start, const LogicVector3& end, int crowdSize,
                               int targetCrowdSize, int minLayer, int maxLayer,
                               TList<LogicVector3>& pathList, uint8_t legionType,
                               int maxTimeComplexity) override;
};
