#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine_core/Vector.h"

namespace engine {

class Texture;

enum class Blend : uint8_t { Alpha, Additive };

struct Vertex {
    Vec2 position;                 // screen pixels, y from the bottom
    Vec2 uv;                       // 0..1, v from the bottom
    uint32_t colour = 0xffffffff;  // RGBA, red in the lowest byte
};

uint32_t Packed(Colour colour);
/// Returns a grey of the same brightness.
uint32_t Greyed(uint32_t colour);
uint32_t Mixed(uint32_t from, uint32_t to, float fraction);

/// How triangles are drawn.
struct DrawStyle {
    std::shared_ptr<const Texture> texture;  // null: plain colour
    Blend blend = Blend::Alpha;
    /// Both texture and colours are converted to grey.
    bool grey = false;
    bool clipped = false;
    Rect clip = {};  // screen pixels

    bool operator==(const DrawStyle&) const = default;
};

/// An area of pixels, with rows from the top.
struct PixelArea {
    int left, top, right, bottom;  // right and bottom are excluded
};
PixelArea ClipOf(const DrawStyle& style, int width, int height);

/// Everything that one frame shows, back to front: textured triangles with colour, blend mode
/// and clip rectangle. The window draws it, tests read it.
class DrawList {
  public:
    struct Batch : DrawStyle {
        uint32_t firstIndex = 0;
        uint32_t indexCount = 0;
    };

    void Clear();
    void Clear(Colour background);
    /// Adds triangles, to the last batch if it has the same style.
    void Add(const DrawStyle& style, std::span<const Vertex> vertices,
             std::span<const uint32_t> indices);
    /// Scales all positions, for a screen of another size.
    void Scale(Vec2 factor);

    Colour Background() const { return m_Background; }
    const std::vector<Batch>& Batches() const { return m_Batches; }
    const std::vector<Vertex>& Vertices() const { return m_Vertices; }
    const std::vector<uint32_t>& Indices() const { return m_Indices; }

  private:
    Colour m_Background = kBlack;
    std::vector<Batch> m_Batches;
    std::vector<Vertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
};

/// Returns the list of the last frame.
const DrawList& CurrentDrawList();

}  // namespace engine
