#pragma once

#include <span>
#include <vector>

#include "engine/drawing/Renderer.h"

namespace engine {

/// A band along a line of points that always turns its face to the camera.
class Ribbon {
  public:
    struct Ends {
        float width;
        Colour colour;
    };
    /// Width and colour run evenly from the first point to the last, and so does the picture.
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

/// What holds all of the points, and the width around them.
Bounds BoundsOf(std::span<const Vec3> points, float width);

}  // namespace engine
