#include "engine/drawing/View.h"

#include <algorithm>
#include <cmath>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"

namespace engine {
namespace {

/// An orthographic camera also shows objects at its own position, despite rounding errors: windows
/// place things there.
constexpr float kOrthographicNear = -0.01f;
/// In perspective, positions are divided by the distance, so it must not be 0.
constexpr float kMinNear = 0.001f;

/// Textures are interpolated linearly on the screen, which is wrong in perspective. Edges are
/// halved until the texture is displaced by at most this many pixels.
constexpr float kMaxShift = 1;

/// Enough for a floor that reaches to the horizon.
constexpr int kMaxHalvings = 16;

}  // namespace

/// A corner relative to the camera, before it is projected.
struct View::Corner {
    Vec3 inView;
    Vec2 uv;
    uint32_t colour;

    static Corner Between(const Corner& a, const Corner& b, float t) {
        return {LerpUnclamped(a.inView, b.inView, t), LerpUnclamped(a.uv, b.uv, t),
                Mixed(a.colour, b.colour, t)};
    }
};

/// A triangle cut by five planes has eight corners at most.
struct View::Polygon {
    Corner corners[8];
    int count = 0;

    /// Keeps the part where `x * p.x + y * p.y + z * p.z + w` is at least 0.
    void Cut(Vec4 plane);
};

void View::Polygon::Cut(Vec4 plane) {
    const auto height = [&](const Corner& corner) {
        return Dot(corner.inView, Vec3(plane.x, plane.y, plane.z)) + plane.w;
    };
    const Polygon old = *this;
    count = 0;
    for (int i = 0; i < old.count; ++i) {
        const Corner &a = old.corners[i], &b = old.corners[(i + 1) % old.count];
        const float atA = height(a), atB = height(b);
        if (atA >= 0) corners[count++] = a;
        if ((atA >= 0) != (atB >= 0)) corners[count++] = Corner::Between(a, b, atA / (atA - atB));
    }
}

/// Projects triangles to the screen in perspective.
class View::Projector {
  public:
    Projector(const View& view, int halvings, std::vector<Vertex>& vertices,
              std::vector<uint32_t>& indices)
        : m_View(view), m_MaxHalvings(halvings), m_Vertices(vertices), m_Indices(indices) {}

    void Add(const Corner& a, const Corner& b, const Corner& c) {
        Polygon polygon{{a, b, c}, 3};
        // Clips to the screen, to avoid cutting invisible parts into small pieces.
        const Vec2 half = m_View.m_Centre * 1.05f;
        for (const Vec4 plane :
             {Vec4{0, 0, 1, -m_View.m_Near}, Vec4{1, 0, half.x, 0}, Vec4{-1, 0, half.x, 0},
              Vec4{0, 1, half.y, 0}, Vec4{0, -1, half.y, 0}})
            polygon.Cut(plane);
        for (int i = 2; i < polygon.count; ++i)
            AddSubdivided(polygon.corners[0], polygon.corners[i - 1], polygon.corners[i], 0);
    }

  private:
    /// Returns how many pixels a texture would be displaced halfway along an edge. This depends on
    /// the edge alone, so that the triangles on both sides are cut alike.
    float ShiftAlong(const Corner& a, const Corner& b) const {
        const float length = Distance(m_View.Pixel(a.inView), m_View.Pixel(b.inView));
        return length * std::abs(a.inView.z - b.inView.z) / (a.inView.z + b.inView.z) / 2;
    }

    void AddSubdivided(const Corner& a, const Corner& b, const Corner& c, int halvings) {
        const float ab = ShiftAlong(a, b), bc = ShiftAlong(b, c), ca = ShiftAlong(c, a);
        const float max = std::max({ab, bc, ca});
        if (max > kMaxShift && halvings < m_MaxHalvings) {
            if (max == ab) return Halve(a, b, c, halvings);
            if (max == bc) return Halve(b, c, a, halvings);
            return Halve(c, a, b, halvings);
        }
        for (const Corner* corner : {&a, &b, &c}) {
            m_Indices.push_back(static_cast<uint32_t>(m_Vertices.size()));
            m_Vertices.push_back({m_View.Pixel(corner->inView), corner->uv, corner->colour});
        }
    }
    void Halve(const Corner& a, const Corner& b, const Corner& c, int halvings) {
        // The middle on the screen, not in the world.
        const Corner middle = Corner::Between(a, b, a.inView.z / (a.inView.z + b.inView.z));
        AddSubdivided(a, middle, c, halvings + 1);
        AddSubdivided(middle, b, c, halvings + 1);
    }

    const View& m_View;
    int m_MaxHalvings;
    std::vector<Vertex>& m_Vertices;
    std::vector<uint32_t>& m_Indices;
};

View::View(const Camera& camera)
    : m_Centre(camera.PixelSize() / 2),
      m_Near(camera.orthographic ? std::min(camera.nearPlane, kOrthographicNear)
                                 : std::max(camera.nearPlane, kMinNear)),
      m_Far(camera.farPlane),
      m_IsOrthographic(camera.orthographic) {
    const Vec2 half = camera.HalfViewAt(1);
    m_ToView =
        Matrix::FromPose({}, {}, {m_Centre.x / half.x, m_Centre.y / half.y, 1}) * camera.View();
}

bool View::Sees(const Bounds& bounds) const {
    const Bounds inView = m_ToView.Box(bounds);
    const float nearest = inView.centre.z - inView.extents.z,
                farthest = inView.centre.z + inView.extents.z;
    if (farthest < m_Near || nearest > m_Far) return false;
    const float widest = m_IsOrthographic ? 1 : farthest;
    return std::abs(inView.centre.x) - inView.extents.x <= m_Centre.x * widest &&
           std::abs(inView.centre.y) - inView.extents.y <= m_Centre.y * widest;
}

void View::Project(const WorldBatch& batch, const ResolvedMaterial& material,
                   std::vector<Vertex>& vertices, std::vector<uint32_t>& indices) const {
    for (const uint32_t index : batch.indices)
        if (index >= batch.positions.size()) return;
    const Matrix toView = batch.pose ? m_ToView * *batch.pose : m_ToView;
    const auto cornerAt = [&](size_t i) -> Corner {
        return {toView.TransformPoint(batch.positions[i]),
                material.Placed(i < batch.uvs.size() ? batch.uvs[i] : Vec2()),
                material.Tinted(i < batch.colours.size() ? batch.colours[i] : 0xffffffff)};
    };
    if (!m_IsOrthographic) {
        const int halvings = batch.texture || material.texture ? kMaxHalvings : 0;
        Projector projector(*this, halvings, vertices, indices);
        const auto& corners = batch.indices;
        for (size_t i = 0; i + 2 < corners.size(); i += 3)
            projector.Add(cornerAt(corners[i]), cornerAt(corners[i + 1]), cornerAt(corners[i + 2]));
        return;
    }
    const auto first = static_cast<uint32_t>(vertices.size());
    for (size_t i = 0; i < batch.positions.size(); ++i) {
        const Corner corner = cornerAt(i);
        vertices.push_back({Pixel(corner.inView), corner.uv, corner.colour});
    }
    for (const uint32_t index : batch.indices) indices.push_back(first + index);
}

}  // namespace engine
