#pragma once

#include <cstdint>
#include <span>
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
    /// Consecutive triangles that are drawn with the same blending.
    struct Part {
        size_t begin = 0;  // its first corner
        bool isAdditive = false;
    };

    void UpdateColours(const Mesh& mesh);
    /// Adds a triangle of the mesh, unless it is invisible in these colours.
    void Add(const Mesh& mesh, std::span<const uint32_t> corners, const std::vector<Vec2>& uvs,
             const std::vector<uint32_t>& colours, bool isAdditive = false);

    std::vector<uint32_t> m_First, m_Second;  // colours of the layers, by vertex of the mesh
    std::vector<uint32_t> m_Light;            // added where the first is brighter than white

    std::vector<Part> m_Parts;
    std::vector<Vec3> m_Positions;  // of each corner, as are all below
    std::vector<Vec2> m_UVs;
    std::vector<uint32_t> m_Colours;
    std::vector<uint32_t> m_Indices;  // 0, 1, 2...; each part uses the beginning
};

}  // namespace engine
