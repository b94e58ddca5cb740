#pragma once

#include <vector>

#include "engine/drawing/Renderer.h"
#include "engine/drawing/ResolvedMaterial.h"

namespace engine {

class Camera;

/// Projects the world to the screen, as seen by a camera during one frame.
class View {
  public:
    explicit View(const Camera& camera);

    /// May also be true for boxes just outside the view.
    bool Sees(const Bounds& bounds) const;
    /// Returns the distance along the view.
    float DistanceTo(Vec3 point) const { return m_ToView.TransformPoint(point).z; }
    Vec2 ToPixel(Vec3 point) const { return Pixel(m_ToView.TransformPoint(point)); }
    /// Appends the triangles, projected to the screen.
    void Project(const WorldBatch& batch, const ResolvedMaterial& material,
                 std::vector<Vertex>& vertices, std::vector<uint32_t>& indices) const;

  private:
    struct Corner;
    struct Polygon;
    class Projector;

    Vec2 Pixel(Vec3 inView) const {
        const float shrink = m_IsOrthographic ? 1 : 1 / inView.z;
        return {m_Centre.x + inView.x * shrink, m_Centre.y + inView.y * shrink};
    }

    Matrix m_ToView;  // x and y in pixels; in perspective, those at distance 1
    Vec2 m_Centre;    // of the screen; also half its size
    float m_Near, m_Far;
    bool m_IsOrthographic;
};

}  // namespace engine
