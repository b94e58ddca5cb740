/*
 * Builds the vertex and index lists of an element, with quads split into two triangles each. Parts
 * record only where their indices start, so a part reaches up to the start of the next one, and
 * UseTexture() has to come before the triangles it is meant for.
 */
#include "engine/canvas/MeshBuilder.h"

namespace engine {

void MeshBuilder::Clear() {
    vertices.clear();
    indices.clear();
    parts.clear();
}

int MeshBuilder::Vertex(const UIVertex& vertex) {
    vertices.push_back(vertex);
    return static_cast<int>(vertices.size()) - 1;
}

void MeshBuilder::Triangle(int a, int b, int c) {
    for (const int corner : {a, b, c}) indices.push_back(static_cast<uint32_t>(corner));
}

void MeshBuilder::Quad(const UIVertex (&corners)[4]) {
    const int first = static_cast<int>(vertices.size());
    vertices.insert(vertices.end(), corners, corners + 4);
    // With 4 vertices present, the indices are 4, 5, 6 and 6, 7, 4.
    Triangle(first, first + 1, first + 2);
    Triangle(first + 2, first + 3, first);
}

void MeshBuilder::Quad(Rect area, Rect uv, Colour colour) {
    Quad({{{area.x, area.y}, {uv.x, uv.y}, colour},
          {{area.x, area.Top()}, {uv.x, uv.Top()}, colour},
          {{area.Right(), area.Top()}, {uv.Right(), uv.Top()}, colour},
          {{area.Right(), area.y}, {uv.Right(), uv.y}, colour}});
}

void MeshBuilder::UseTexture(std::shared_ptr<const Texture> texture) {
    const auto first = static_cast<uint32_t>(indices.size());
    if (!parts.empty() && parts.back().texture == texture) return;
    // The last part has no triangles yet, so it changes its texture instead of staying behind
    // empty.
    if (!parts.empty() && parts.back().firstIndex == first)
        parts.back().texture = std::move(texture);
    else
        parts.push_back({std::move(texture), first});
}

}  // namespace engine
