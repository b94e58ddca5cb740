/*
 * Turns a few points into a dense list of positions on a smooth curve through them. GetTrackPoint
 * extends the path by a control point at either end and then samples it evenly with Interp.
 */
#include "display/effects/CurveTools.h"

#include <algorithm>

using engine::Vec3;
using Points = std::vector<Vec3>;

void CurveTools::GetTrackPoint(const Points& points, int baseCount, Points& curvePoints) {
    curvePoints.clear();
    if (points.size() < 3) return;
    const Points path = PathControlPointGenerator(points);
    // With 4 points and a baseCount of 5, the count is 20 and the loop yields 19 positions, at
    // shares 0.05 to 0.95.
    const int count = baseCount * static_cast<int>(points.size());
    for (int i = 1; i < count; ++i)
        curvePoints.push_back(Interp(path, static_cast<float>(i) / static_cast<float>(count)));
}

Points CurveTools::PathControlPointGenerator(const Points& path) {
    Points all;
    if (path.size() < 2) return all;
    const Vec3 first = path.front(), last = path.back();
    const Vec3 second = path[1], beforeLast = path[path.size() - 2];
    const bool isClosed = first == last;
    // An open path is mirrored at its ends: 0, 10, 20 becomes -10, 0, 10, 20, 30.
    all.push_back(isClosed ? beforeLast : first + (first - second));
    all.insert(all.end(), path.begin(), path.end());
    all.push_back(isClosed ? second : last + (last - beforeLast));
    return all;
}

Vec3 CurveTools::Interp(const Points& pos, float t) {
    if (pos.size() < 4) return pos.empty() ? Vec3() : pos.back();
    const int sections = static_cast<int>(pos.size()) - 3;
    const float along = t * static_cast<float>(sections);
    // The clamp keeps t = 1 in the last section, where u becomes 1 and yields its end point. With
    // 6 control points there are 3 sections; t = 0.5 gives section 1 and u = 0.5.
    const int section = std::clamp(static_cast<int>(along), 0, sections - 1);
    const float u = along - static_cast<float>(section);
    const Vec3* p = &pos[static_cast<size_t>(section)];
    return (p[1] * 2 + (p[2] - p[0]) * u + (p[0] * 2 - p[1] * 5 + p[2] * 4 - p[3]) * (u * u) +
            (p[1] * 3 - p[0] - p[2] * 3 + p[3]) * (u * u * u)) *
           0.5f;
}
