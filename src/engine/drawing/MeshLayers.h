#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/Renderer.h"

namespace engine {

class Mesh;

/// The triangles of a mesh with a second texture layer or a brightness, see Mesh::normals.
class MeshLayers {
  public:
    /// False when the mesh has neither, so that it can be drawn as it is.
    static bool IsIn(const Mesh& mesh);

    void Build(const Mesh& mesh);
    /// Appends the result of Build(), which must stay unchanged until it has been drawn.
    void Draw(const Material* material, const Matrix& pose, std::vector<WorldBatch>& out) const;

  private:
    std::vector<Vec3> m_Positions;  // those of the mesh, twice: the second half is for the layer
    std::vector<Vec2> m_UVs;
    std::vector<uint32_t> m_Colours, m_Indices;
    std::vector<uint32_t> m_Light;  // what brightness above 1 adds; empty: nothing
};

}  // namespace engine
