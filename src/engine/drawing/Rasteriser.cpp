#include "engine/drawing/Rasteriser.h"

#include <algorithm>
#include <span>

#include "engine/drawing/PixelRow.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/Triangle.h"

namespace engine {
namespace {

constexpr uint32_t kWhitePixel = 0xffffffff;

/// Channels of colours run in smaller steps than whole ones.
constexpr int kChannelStep = 1 << 16;

/// So many pixels of a row are painted at a time.
constexpr int kRun = 256;

/// Fills some areas of a picture, one below the other.
class Painting {
  public:
    Painting(std::span<uint32_t> pixels, int width, int height,
             const std::vector<PixelArea>& areas);

    void Clear(uint32_t colour);
    void Use(const DrawStyle& style);
    void Add(const Vertex& a, const Vertex& b, const Vertex& c);

  private:
    uint32_t* PixelsAt(int64_t x, int y) { return &m_Pixels[static_cast<size_t>(y * m_Width + x)]; }
    void Spread(const Triangle& triangle, const Vertex& a, const Vertex& b, const Vertex& c);
    void Paint(int64_t x, int y, int count);
    const uint32_t* ColoursAt(int64_t x, int y, int count);
    const uint32_t* TexelsAt(int64_t x, int y, int count);

    std::span<uint32_t> m_Pixels;
    int m_Width, m_Height;
    const std::vector<PixelArea>& m_Areas;
    PixelArea m_Around;  // all areas

    const DrawStyle* m_Style = nullptr;
    PixelArea m_Clip{};

    // Of the triangle that is being painted.
    Slope m_TexelX{}, m_TexelY{};
    bool m_IsOneColour = false;
    uint32_t m_Colour = 0;
    Slope m_Channels[4]{};

    uint32_t m_Texels[kRun], m_Colours[kRun];
};

Painting::Painting(std::span<uint32_t> pixels, int width, int height,
                   const std::vector<PixelArea>& areas)
    : m_Pixels(pixels),
      m_Width(width),
      m_Height(height),
      m_Areas(areas),
      m_Around{width, height, 0, 0} {
    for (const PixelArea& area : areas)
        if (area.left < area.right)
            m_Around = {std::min(m_Around.left, area.left), std::min(m_Around.top, area.top),
                        std::max(m_Around.right, area.right),
                        std::max(m_Around.bottom, area.bottom)};
}

void Painting::Clear(uint32_t colour) {
    for (const PixelArea& area : m_Areas)
        for (int y = area.top; y < area.bottom; ++y)
            std::fill_n(PixelsAt(area.left, y), area.right - area.left, colour);
}

void Painting::Use(const DrawStyle& style) {
    m_Style = &style;
    const PixelArea clip = ClipOf(style, m_Width, m_Height);
    m_Clip = {std::max(clip.left, m_Around.left), std::max(clip.top, m_Around.top),
              std::min(clip.right, m_Around.right), std::min(clip.bottom, m_Around.bottom)};
    if (style.texture && style.texture->Pixels().empty()) m_Clip = {};  // nothing to show
}

void Painting::Add(const Vertex& a, const Vertex& b, const Vertex& c) {
    const auto fromTop = [this](const Vertex& vertex) {
        return Vec2(vertex.position.x, static_cast<float>(m_Height) - vertex.position.y);
    };
    Triangle triangle(fromTop(a), fromTop(b), fromTop(c));
    const int top = std::max(m_Clip.top, triangle.Top());
    const int bottom = std::min(m_Clip.bottom, triangle.Bottom());
    if (top >= bottom) return;
    Spread(triangle, a, b, c);
    triangle.GoToRow(top);
    for (int y = top; y < bottom; ++y) {
        const PixelArea& area = m_Areas[static_cast<size_t>(y / Changes::kTile)];
        int64_t first = std::max(m_Clip.left, area.left);
        int64_t last = std::min(m_Clip.right, area.right) - 1;
        triangle.NextRow(first, last);
        for (; first <= last; first += kRun)
            Paint(first, y, static_cast<int>(std::min<int64_t>(last - first + 1, kRun)));
    }
}

void Painting::Spread(const Triangle& triangle, const Vertex& a, const Vertex& b, const Vertex& c) {
    const auto spread = [&](const auto& valueOf) {
        return triangle.Between(valueOf(a), valueOf(b), valueOf(c));
    };
    if (const Texture* texture = m_Style->texture.get()) {
        constexpr double kPixel = 1LL << 32;
        m_TexelX = spread(
            [=](const Vertex& v) { return (double{v.uv.x} * texture->Width() - 0.5) * kPixel; });
        m_TexelY = spread(
            [=](const Vertex& v) { return ((1.0 - v.uv.y) * texture->Height() - 0.5) * kPixel; });
    }
    const auto colourOf = [this](const Vertex& v) {
        return m_Style->grey ? Greyed(v.colour) : v.colour;
    };
    m_Colour = colourOf(a);
    m_IsOneColour = m_Colour == colourOf(b) && m_Colour == colourOf(c);
    if (m_IsOneColour) return;
    for (int channel = 0; channel < 4; ++channel)
        m_Channels[channel] = spread([=](const Vertex& v) {
            return ((colourOf(v) >> 8 * channel & 255) + 0.5) * kChannelStep;
        });
}

void Painting::Paint(int64_t x, int y, int count) {
    const uint32_t* colours = nullptr;
    if (m_Style->texture && m_IsOneColour && m_Colour == kWhitePixel) {
        colours = TexelsAt(x, y, count);
    } else {
        colours = ColoursAt(x, y, count);
        if (m_Style->texture) Multiply(TexelsAt(x, y, count), colours, count, m_Colours);
    }
    uint32_t* const pixels = PixelsAt(x, y);
    if (m_Style->blend == Blend::Additive)
        Brighten(colours, count, pixels);
    else
        Cover(colours, count, pixels);
}

const uint32_t* Painting::ColoursAt(int64_t x, int y, int count) {
    if (m_IsOneColour) {
        std::fill_n(m_Colours, count, m_Colour);
        return m_Colours;
    }
    std::fill_n(m_Colours, count, 0);
    for (int channel = 0; channel < 4; ++channel)
        for (int i = 0; i < count; ++i)
            m_Colours[i] |= static_cast<uint32_t>(m_Channels[channel].At(x + i, y) / kChannelStep)
                            << 8 * channel;
    return m_Colours;
}

const uint32_t* Painting::TexelsAt(int64_t x, int y, int count) {
    const uint32_t* texels = Sample(
        *m_Style->texture, {m_TexelX.At(x, y), m_TexelY.At(x, y), m_TexelX.perX, m_TexelY.perX},
        count, m_Texels);
    if (!m_Style->grey) return texels;
    std::transform(texels, texels + count, m_Texels, Greyed);
    return m_Texels;
}

}  // namespace

const std::vector<PixelArea>& Rasteriser::Draw(const DrawList& list, int width, int height) {
    const auto& areas = m_Changes.Find(list, width, height);
    m_Pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
    Painting painting(m_Pixels, width, height, areas);
    painting.Clear(Packed(list.Background()));
    const auto& vertices = list.Vertices();
    for (const DrawList::Batch& batch : list.Batches()) {
        painting.Use(batch);
        for (uint32_t i = 0; i + 2 < batch.indexCount; i += 3) {
            const uint32_t* const corners = &list.Indices()[batch.firstIndex + i];
            painting.Add(vertices[corners[0]], vertices[corners[1]], vertices[corners[2]]);
        }
    }
    return areas;
}

std::vector<uint32_t> Rasterise(const DrawList& list, int width, int height) {
    Rasteriser rasteriser;
    rasteriser.Draw(list, width, height);
    return std::move(rasteriser).Take();
}

}  // namespace engine
