#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine_core/Vector.h"

/// A smooth way through points.
class CurveTools {
  public:
    /// `baseCount` places for each point, without the ends. None for fewer than three points.
    static void GetTrackPoint(const std::vector<engine::Vec3>& points, int baseCount,
                              std::vector<engine::Vec3>& curvePoints);
    /// The path with a point more at either end, which say how it begins and ends. A closed one
    /// goes on where it began.
    static std::vector<engine::Vec3> PathControlPointGenerator(
        const std::vector<engine::Vec3>& path);
    /// The place at a share of the way; `pos` has the points at the ends.
    static engine::Vec3 Interp(const std::vector<engine::Vec3>& pos, float t);
};
