#pragma once

#include <cstdint>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"

namespace engine {

/// Triangles and what they wear, corner by corner. All lists but the positions may be empty.
class Mesh : public Asset {
  public:
    std::vector<Vec3> positions;
    std::vector<Vec2> uvs, uv2s;
    std::vector<Colour> colours;
    std::vector<Vec3> normals;
    std::vector<uint32_t> indices;
    /// Decides whether the mesh is seen. Set it, or have it measured after the positions changed.
    Bounds bounds;

    int VertexCount() const { return static_cast<int>(positions.size()); }
    void MeasureBounds();
    void Clear();
    /// Everything but the path.
    void CopyFrom(const Mesh& other);
};

}  // namespace engine
