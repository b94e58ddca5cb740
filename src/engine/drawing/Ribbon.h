#pragma once

#include <span>
#include <vector>

#include "engine/drawing/Renderer.h"

namespace engine {

/// A ribbon along a line of points that always faces the camera.
class Ribbon {
  public:
    struct Ends {
        float width;
        Colour colour;
    };
    /// Width, colour and texture are interpolated from the first point to the last.
    void Build(const Camera& camera, std::span<const Vec3> points, Ends first, Ends last);
    WorldBatch Batch(const Material* material) const {
        return {material, nullptr, m_Positions, m_UVs, m_Colours, m_Indices};
    }

  private:
    std::vector<Vec3> m_Positions;
    std::vector<Vec2> m_UVs;
    std::vector<uint32_t> m_Colours;
    std::vector<uint32_t> m_Indices;
};

/// Returns a box around all points, enlarged by the width.
Bounds BoundsOf(std::span<const Vec3> points, float width);

}  // namespace engine
