/*
 * Turns a list of points into a camera-facing ribbon: the points are brought into world space if
 * needed, then built into a ribbon and passed on as one batch.
 */
#include "engine/drawing/LineRenderer.h"

#include <algorithm>

#include "engine/objects/Object.h"

namespace engine {

void LineRenderer::Describe(Fields& f) {
    f.Base<Renderer>();
    f("point", &LineRenderer::points);
    f("startWidth", &LineRenderer::startWidth);
    f("endWidth", &LineRenderer::endWidth);
    f("startColour", &LineRenderer::startColour);
    f("endColour", &LineRenderer::endColour);
    f("worldSpace", &LineRenderer::worldSpace);
}

void LineRenderer::SetPointCount(int count) {
    points.resize(static_cast<size_t>(std::max(count, 0)));
}

void LineRenderer::SetPoint(int index, Vec3 point) {
    if (index >= 0 && index < PointCount()) points[static_cast<size_t>(index)] = point;
}

// The span refers to `points` or to the shared buffer, so it holds only until the points change or
// the next call refills the buffer.
std::span<const Vec3> LineRenderer::WorldPoints() const {
    if (worldSpace) return points;
    m_WorldPoints.clear();
    for (const Vec3 point : points) m_WorldPoints.push_back(Owner()->PointToWorld(point));
    return m_WorldPoints;
}

Bounds LineRenderer::WorldBounds() const {
    return BoundsOf(WorldPoints(), std::max(startWidth, endWidth));
}

void LineRenderer::Draw(const Camera& camera, std::vector<WorldBatch>& out) {
    // Rebuilt for each call, since the ribbon's shape depends on the camera.
    m_Ribbon.Build(camera, WorldPoints(), {startWidth, startColour}, {endWidth, endColour});
    out.push_back(m_Ribbon.Batch(MaterialAt(0)));
}

}  // namespace engine
