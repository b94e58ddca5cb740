/*
 * Builds a strip of triangles along a line of points and turns it towards the camera at every
 * point. Build() refills the buffers and Batch() only refers to them, so a batch must not be used
 * after the next Build().
 */
#include "engine/drawing/Ribbon.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

namespace engine {

void Ribbon::Build(const Camera& camera, std::span<const Vec3> points, Ends first, Ends last) {
    m_Positions.clear();
    m_UVs.clear();
    m_Colours.clear();
    m_Indices.clear();
    if (points.size() < 2) return;

    float length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += Distance(points[i - 1], points[i]);
    // All points coincide, and passed / length would divide by zero.
    if (length <= 0) return;
    const Vec3 eye = camera.Owner()->Position(), forward = camera.Owner()->Forward();
    float passed = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        // The first and last point lack a neighbour, so the point itself takes its place.
        const Vec3 before = points[i > 0 ? i - 1 : 0];
        const Vec3 after = points[std::min(i + 1, points.size() - 1)];
        if (i > 0) passed += Distance(before, points[i]);
        const float fraction = passed / length;
        const Vec3 view = camera.orthographic ? forward : points[i] - eye;
        const Vec3 side =
            Normalized(Cross(view, after - before)) * (Lerp(first.width, last.width, fraction) / 2);
        const uint32_t colour = Packed(Lerp(first.colour, last.colour, fraction));
        m_Positions.insert(m_Positions.end(), {points[i] - side, points[i] + side});
        m_UVs.insert(m_UVs.end(), {{fraction, 0}, {fraction, 1}});
        m_Colours.insert(m_Colours.end(), {colour, colour});
        if (i == 0) continue;
        const auto at = static_cast<uint32_t>(2 * i);
        // Two triangles join this pair of corners to the previous one: for i = 1 they are 0, 1, 3
        // and 0, 3, 2.
        m_Indices.insert(m_Indices.end(), {at - 2, at - 1, at + 1, at - 2, at + 1, at});
    }
}

Bounds BoundsOf(std::span<const Vec3> points, float width) {
    Bounds bounds{points.empty() ? Vec3() : points.front(), {}};
    for (const Vec3 point : points) bounds.Include(point);
    // Extents count from the centre, so half the width is added on each side.
    bounds.extents += Vec3(width, width, width) / 2;
    return bounds;
}

}  // namespace engine
