#include "engine/drawing/Rasteriser.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

/// Corners snap to 1/256 pixel, and everything that decides which pixels a triangle covers is
/// exact from there: neighbours that share an edge leave no gap and cover no pixel twice.
constexpr int64_t kSubpixels = 256;

/// Beyond this many pixels a corner is nonsense, and would overflow the sums below.
constexpr float kFarthest = 4e6f;

struct Channels {
    float r = 0, g = 0, b = 0, a = 0;  // 0..255

    static Channels Of(uint32_t pixel) {
        return {static_cast<float>(pixel & 255), static_cast<float>(pixel >> 8 & 255),
                static_cast<float>(pixel >> 16 & 255), static_cast<float>(pixel >> 24)};
    }
    friend Channels operator+(Channels a, Channels b) {
        return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a};
    }
    Channels Times(Channels k) const { return {r * k.r, g * k.g, b * k.b, a * k.a}; }
    friend Channels operator*(Channels a, float k) { return {a.r * k, a.g * k, a.b * k, a.a * k}; }
};

uint32_t Packed(Channels colour) {
    const auto byte = [](float value) {
        return static_cast<uint32_t>(std::clamp(value, 0.0f, 255.0f) + 0.5f);
    };
    return byte(colour.r) | byte(colour.g) << 8 | byte(colour.b) << 16 | byte(colour.a) << 24;
}

/// Between the four nearest pixels; the outermost go on beyond the edges.
Channels Sample(const Texture& texture, Vec2 uv) {
    const int width = texture.Width(), height = texture.Height();
    const float x = std::clamp(uv.x * width - 0.5f, 0.0f, width - 1.0f);
    const float y = std::clamp((1 - uv.y) * height - 0.5f, 0.0f, height - 1.0f);
    const int left = static_cast<int>(x), top = static_cast<int>(y);
    const float right = x - left, below = y - top;
    const uint32_t* row = texture.Pixels().data() + static_cast<size_t>(top) * width;
    const uint32_t* next = top + 1 < height ? row + width : row;
    const int beside = std::min(left + 1, width - 1);
    if (right == 0 && below == 0) return Channels::Of(row[left]);
    return (Channels::Of(row[left]) * (1 - right) + Channels::Of(row[beside]) * right) *
               (1 - below) +
           (Channels::Of(next[left]) * (1 - right) + Channels::Of(next[beside]) * right) * below;
}

struct Point {
    int64_t x, y;  // subpixels, y downwards
};

int64_t FloorDivide(int64_t value, int64_t divisor) {
    const int64_t quotient = value / divisor;
    return quotient - (value % divisor < 0);
}

/// The line from one corner of a triangle to the next: at least 0 on the inner side.
class Edge {
  public:
    Edge(Point a, Point b)
        : m_PerX(a.y - b.y), m_PerY(b.x - a.x), m_Start(-(m_PerX * a.x + m_PerY * a.y)) {}

    int64_t At(Point p) const { return m_PerX * p.x + m_PerY * p.y + m_Start; }

    /// Narrows the pixels first..last of a row to those whose centre lies within. A centre on the
    /// line itself belongs to one of the two triangles that meet there.
    void Narrow(int row, int64_t& first, int64_t& last) const {
        const bool takesLine = m_PerX > 0 || (m_PerX == 0 && m_PerY > 0);
        const int64_t start = At({kSubpixels / 2, row * kSubpixels + kSubpixels / 2}) - !takesLine;
        const int64_t step = m_PerX * kSubpixels;
        if (step > 0)
            first = std::max(first, -FloorDivide(start, step));
        else if (step < 0)
            last = std::min(last, FloorDivide(start, -step));
        else if (start < 0)
            last = first - 1;
    }

  private:
    int64_t m_PerX, m_PerY, m_Start;
};

/// Values that are given at the corners of a triangle and run evenly between them.
struct Shade {
    Vec2 uv;
    Channels colour;

    friend Shade operator+(Shade a, Shade b) { return {a.uv + b.uv, a.colour + b.colour}; }
    friend Shade operator*(Shade a, float k) { return {a.uv * k, a.colour * k}; }
};

class Painting {
  public:
    Painting(int width, int height, uint32_t background)
        : m_Width(width),
          m_Height(height),
          m_Pixels(static_cast<size_t>(width) * static_cast<size_t>(height), background) {}

    void Use(const DrawStyle& style) {
        m_Style = &style;
        m_Clip = ClipOf(style, m_Width, m_Height);
        m_Texture = style.texture.get();
        if (m_Texture && m_Texture->Pixels().empty()) m_Clip = {};  // nothing to show
    }
    void Triangle(const Vertex& a, const Vertex& b, const Vertex& c);
    std::vector<uint32_t> Take() { return std::move(m_Pixels); }

  private:
    Point Snap(Vec2 position) const {
        return {std::llround(position.x * kSubpixels),
                std::llround((static_cast<float>(m_Height) - position.y) * kSubpixels)};
    }
    Shade ShadeOf(const Vertex& vertex) const {
        return {vertex.uv, Channels::Of(m_Style->grey ? Greyed(vertex.colour) : vertex.colour)};
    }
    void Blend(uint32_t& pixel, const Shade& shade) const;

    int m_Width, m_Height;
    std::vector<uint32_t> m_Pixels;
    const DrawStyle* m_Style = nullptr;
    const Texture* m_Texture = nullptr;
    PixelArea m_Clip{};
};

void Painting::Blend(uint32_t& pixel, const Shade& shade) const {
    Channels colour = shade.colour;
    if (m_Texture) {
        const Channels texel = Sample(*m_Texture, shade.uv);
        colour = colour.Times(m_Style->grey ? Channels::Of(Greyed(Packed(texel))) : texel) *
                 (1 / 255.0f);
    }
    const float alpha = colour.a / 255;
    if (alpha <= 0) return;
    const Channels old = Channels::Of(pixel);
    if (m_Style->blend == Blend::Additive) {
        colour.a = 0;
        pixel = Packed(old + colour * alpha);
    } else {
        colour.a = 255;
        pixel = Packed(old * (1 - alpha) + colour * alpha);
    }
}

void Painting::Triangle(const Vertex& va, const Vertex& vb, const Vertex& vc) {
    for (const Vertex* vertex : {&va, &vb, &vc})
        if (!(std::abs(vertex->position.x) < kFarthest && std::abs(vertex->position.y) < kFarthest))
            return;
    const Point a = Snap(va.position);
    Point b = Snap(vb.position), c = Snap(vc.position);
    Shade toB = ShadeOf(vb) + ShadeOf(va) * -1, toC = ShadeOf(vc) + ShadeOf(va) * -1;
    int64_t size = Edge(a, b).At(c);
    if (size == 0) return;
    if (size < 0) {
        std::swap(b, c);
        std::swap(toB, toC);
        size = -size;
    }
    const Edge edges[] = {Edge(a, b), Edge(b, c), Edge(c, a)};
    const auto pixel = [](int64_t subpixels) {
        return static_cast<int>(FloorDivide(subpixels, kSubpixels));
    };
    const int top = std::max(m_Clip.top, pixel(std::min({a.y, b.y, c.y})));
    const int bottom = std::min(m_Clip.bottom, pixel(std::max({a.y, b.y, c.y})) + 1);
    const Shade atA = ShadeOf(va);
    const auto shadeAt = [&](int64_t x, int row) {
        const Point centre{x * kSubpixels + kSubpixels / 2, row * kSubpixels + kSubpixels / 2};
        const auto share = [&](const Edge& edge) {
            return static_cast<float>(static_cast<double>(edge.At(centre)) /
                                      static_cast<double>(size));
        };
        return atA + toB * share(edges[2]) + toC * share(edges[0]);
    };
    for (int row = top; row < bottom; ++row) {
        int64_t first = m_Clip.left, last = m_Clip.right - 1;
        for (const Edge& edge : edges) edge.Narrow(row, first, last);
        if (first > last) continue;
        Shade shade = shadeAt(first, row);
        const Shade step = (shadeAt(last, row) + shade * -1) *
                           (1 / static_cast<float>(std::max<int64_t>(last - first, 1)));
        uint32_t* const line = m_Pixels.data() + static_cast<size_t>(row) * m_Width;
        for (int64_t x = first; x <= last; ++x, shade = shade + step) Blend(line[x], shade);
    }
}

}  // namespace

std::vector<uint32_t> Rasterise(const DrawList& list, int width, int height) {
    Painting painting(width, height, Packed(list.Background()));
    const auto& vertices = list.Vertices();
    const auto& indices = list.Indices();
    for (const DrawList::Batch& batch : list.Batches()) {
        painting.Use(batch);
        for (uint32_t i = 0; i + 2 < batch.indexCount; i += 3) {
            const uint32_t* corner = &indices[batch.firstIndex + i];
            painting.Triangle(vertices[corner[0]], vertices[corner[1]], vertices[corner[2]]);
        }
    }
    return painting.Take();
}

}  // namespace engine
