#pragma once

#include <cstdint>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"

namespace engine {

/// Triangles, with the attributes of each corner. All lists except the positions may be empty.
class Mesh : public Asset {
  public:
    std::vector<Vec3> positions;
    std::vector<Vec2> uvs, uv2s;
    std::vector<Colour> colours;
    /// Not directions: x and y hold the colour of a second texture layer, which `uv2s` place over
    /// the first, as red * 256 + green and blue * 256 + alpha. z is the brightness of the first.
    std::vector<Vec3> normals;
    std::vector<uint32_t> indices;
    /// Decides whether the mesh is visible. Set it or call MeasureBounds() when positions change.
    Bounds bounds;

    int VertexCount() const { return static_cast<int>(positions.size()); }
    void MeasureBounds();
    void Clear();
    /// Copies everything except the path.
    void CopyFrom(const Mesh& other);
};

}  // namespace engine
