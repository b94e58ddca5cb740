#pragma once

// Not used by the game yet.

#include <vector>

#include "engine_core/Vector.h"

/// Smooth curves through points (Catmull-Rom splines).
class CurveTools {
  public:
    /// Calculates `baseCount` positions per point, without the ends. None for fewer than 3 points.
    static void GetTrackPoint(const std::vector<engine::Vec3>& points, int baseCount,
                              std::vector<engine::Vec3>& curvePoints);
    /// Returns the path with an extra control point at either end, which gives the curve its
    /// direction there. A closed path continues at its other end.
    static std::vector<engine::Vec3> PathControlPointGenerator(
        const std::vector<engine::Vec3>& path);
    /// Returns the position at share `t` of the way. `pos` includes the extra control points.
    static engine::Vec3 Interp(const std::vector<engine::Vec3>& pos, float t);
};
