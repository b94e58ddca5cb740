#include "engine/canvas/Shadow.h"

#include <utility>

#include "engine/maths/EightDirections.h"
#include "engine/objects/Classes.h"

namespace engine {

void Shadow::Describe(Fields& f) {
    f("colour", &Shadow::colour);
    f("spread", &Shadow::spread);
}

// The copies' corners are added after the original ones, whose indices others rely on. Their
// triangles come first, so that they are drawn behind.
void Shadow::ChangeMesh(MeshBuilder& mesh) {
    constexpr Vec2 kOffset{0, -2}, kOutlineOffset{0, -1};  // more would leave a gap at the top
    const size_t vertices = mesh.vertices.size();
    const auto indices = std::exchange(mesh.indices, {});
    const auto parts = std::exchange(mesh.parts, {});
    const auto addTriangles = [&](size_t firstVertex) {
        for (size_t i = 0; i < parts.size(); ++i) {
            const size_t end = i + 1 < parts.size() ? parts[i + 1].firstIndex : indices.size();
            mesh.UseTexture(parts[i].texture);
            for (size_t at = parts[i].firstIndex; at < end; ++at)
                mesh.indices.push_back(indices[at] + static_cast<uint32_t>(firstVertex));
        }
    };
    const auto addCopy = [&](Vec2 moved) {
        addTriangles(mesh.vertices.size());
        for (size_t i = 0; i < vertices; ++i) {
            UIVertex corner = mesh.vertices[i];
            corner.position = corner.position + Vec3(moved.x, moved.y, 0);
            corner.colour = colour.WithAlpha(colour.a * corner.colour.a);
            mesh.vertices.push_back(corner);
        }
    };
    if (spread > 0)
        for (const Vec2 direction : kEightDirections) addCopy(kOutlineOffset + direction * spread);
    else
        addCopy(kOffset);
    addTriangles(0);
}

}  // namespace engine
