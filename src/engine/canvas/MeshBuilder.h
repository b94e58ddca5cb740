#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine_core/Vector.h"

namespace engine {

class Texture;

struct UIVertex {
    Vec3 position;  // local to the rectangle's pivot
    Vec2 uv;
    Colour colour;
};

/// The triangles of one UI element. They are divided into parts of one texture each; texts with
/// pictures have several.
class MeshBuilder {
  public:
    void Clear();
    void Quad(Rect area, Rect uv, Colour colour);
    void Quad(const UIVertex (&corners)[4]);  // lower left, upper left, upper right, lower right
    void Triangle(int a, int b, int c);
    int Vertex(const UIVertex& vertex);
    /// Sets the texture for the triangles added after this.
    void UseTexture(std::shared_ptr<const Texture> texture);

    struct Part {
        std::shared_ptr<const Texture> texture;
        uint32_t firstIndex;
    };
    std::vector<UIVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Part> parts;
};

}  // namespace engine
