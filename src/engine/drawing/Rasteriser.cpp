/*
 * Paints a draw list into memory, limited to the runs of pixels that DirtyTiles reports. Drawing
 * clears these runs, restores or renews the cached background, and then paints the batches in
 * order. Each batch is taken apart into triangles and rectangles, these into rows, and the rows
 * into short runs that are sampled, multiplied and blended by the functions of PixelRow.h. The
 * style, slopes and colour of the current shape are members of the Painting, so they have to be
 * set before its rows are painted.
 */
#include "engine/drawing/Rasteriser.h"

#include <algorithm>
#include <optional>
#include <span>

#include "engine/drawing/AxisAlignedQuad.h"
#include "engine/drawing/PixelRow.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/Triangle.h"

namespace engine {
namespace {

constexpr uint32_t kWhitePixel = 0xffffffff;

/// Colour channels are interpolated in units of 1/kChannelStep.
constexpr int kChannelStep = 1 << 16;

/// The number of pixels painted at a time.
constexpr int kRun = 256;

/// Draws the parts of a picture that have changed.
class Painting {
  public:
    Painting(std::span<uint32_t> pixels, int width, int height, DirtyTiles& dirtyTiles)
        : m_Pixels(pixels), m_Width(width), m_Height(height), m_DirtyTiles(dirtyTiles) {}

    void Clear(uint32_t colour);
    void Copy(DirtyTiles::Background background, std::span<const uint32_t> from,
              std::span<uint32_t> to) const;
    void Draw(const DrawList& list, const DrawList::Batch& batch);

  private:
    uint32_t* PixelsAt(int64_t x, int y) { return &m_Pixels[static_cast<size_t>(y * m_Width + x)]; }
    /// Draws the triangle, or the upright rectangle, whose corners begin at `index`.
    void Add(const DrawList& list, uint32_t index, bool isRectangle);
    void PaintRow(Triangle& triangle, int y, std::span<const PixelRange> runs);
    void ComputeSlopes(Triangle& triangle, const Vertex& a, const Vertex& b, const Vertex& c);
    void Trim(Triangle& triangle) const;
    void Paint(int64_t x, int y, int count);
    const uint32_t* ColoursAt(int64_t x, int y, int count);
    const uint32_t* TexelsAt(int64_t x, int y, int count);

    std::span<uint32_t> m_Pixels;
    int m_Width, m_Height;
    DirtyTiles& m_DirtyTiles;

    const DrawStyle* m_Style = nullptr;
    PixelArea m_Clip{};

    // The triangle that is being painted.
    Slope m_TexelX{}, m_TexelY{};
    bool m_IsOneColour = false;
    uint32_t m_Colour = 0;
    Slope m_Channels[4]{};

    // Scratch space for one run. kRun has to be a multiple of four, as Sample() may fill up the
    // last group of four pixels.
    uint32_t m_Texels[kRun], m_Colours[kRun];
};

void Painting::Clear(uint32_t colour) {
    const TileArea tiles = m_DirtyTiles.AllTiles();
    for (int y = 0; y < m_Height; ++y)
        for (const PixelRange& run : m_DirtyTiles.RunsOf(0, tiles, y / DirtyTiles::kTileSize))
            std::fill_n(PixelsAt(run.first, y), run.Length(), colour);
}

void Painting::Copy(DirtyTiles::Background background, std::span<const uint32_t> from,
                    std::span<uint32_t> to) const {
    for (int y = 0; y < m_Height; ++y)
        for (const PixelRange& run : m_DirtyTiles.RunsOf(background, y / DirtyTiles::kTileSize)) {
            const auto start = static_cast<size_t>(y * m_Width + run.first);
            std::copy_n(&from[start], run.Length(), &to[start]);
        }
}

void Painting::Draw(const DrawList& list, const DrawList::Batch& batch) {
    m_Style = &batch;
    m_Clip = ClipOf(batch, m_Width, m_Height);
    if (m_Clip.left >= m_Clip.right || m_Clip.top >= m_Clip.bottom) return;
    if (batch.texture && batch.texture->Pixels().empty()) return;
    const uint32_t end = batch.firstIndex + batch.indexCount;
    // A shape takes three indices, or more if it is a rectangle; one or two left over at the end
    // are ignored.
    for (uint32_t index = batch.firstIndex; index + 2 < end;) {
        const uint32_t count = ShapeIndexCount(list, batch, index);
        Add(list, index, count > 3);
        index += count;
    }
}

void Painting::Add(const DrawList& list, uint32_t index, bool isRectangle) {
    const auto corner = [&](uint32_t i) -> const Vertex& {
        return list.Vertices()[list.Indices()[index + i]];
    };
    const auto positionOf = [&](uint32_t i) {
        const Vec2 position = corner(i).position;
        // Positions count upwards from the bottom, pixel rows from the top: at a height of 100, y
        // = 30 becomes 70.
        return Vec2(position.x, static_cast<float>(m_Height) - position.y);
    };
    std::optional<Triangle> triangle;  // made when needed, as most have nothing to paint
    const TileArea tiles = m_DirtyTiles.TilesUnder(list, index, m_Style->texture.get(), m_Clip);
    for (int row = tiles.top; row <= tiles.bottom; ++row) {
        const auto& runs = m_DirtyTiles.RunsOf(index, tiles, row);
        if (runs.empty()) continue;
        if (!triangle) {
            // Three corners are enough for a rectangle too: the shape is extended from them, and
            // their slopes continue over the rest.
            triangle.emplace(positionOf(0), positionOf(1), positionOf(2));
            if (isRectangle) triangle->ExtendToParallelogram();
            ComputeSlopes(*triangle, corner(0), corner(1), corner(2));
        }
        const int top = std::max({m_Clip.top, triangle->Top(), row * DirtyTiles::kTileSize});
        const int bottom =
            std::min({m_Clip.bottom, triangle->Bottom(), (row + 1) * DirtyTiles::kTileSize});
        // Tile rows without runs are skipped, so the triangle has to be moved to the first row to
        // paint here; from there, PaintRow() takes it along row by row.
        if (top < bottom) triangle->GoToRow(top);
        for (int y = top; y < bottom; ++y) PaintRow(*triangle, y, runs);
    }
}

void Painting::PaintRow(Triangle& triangle, int y, std::span<const PixelRange> runs) {
    int64_t first = m_Clip.left, last = m_Clip.right - 1;
    triangle.NextRow(first, last);
    for (const PixelRange& run : runs) {
        // `last` is inclusive, but `run.end` is not. The buffers hold kRun pixels, so a run of 600
        // is painted in pieces of 256, 256 and 88.
        const int64_t end = std::min<int64_t>(last + 1, run.end);
        for (int64_t x = std::max<int64_t>(first, run.first); x < end; x += kRun)
            Paint(x, y, static_cast<int>(std::min<int64_t>(end - x, kRun)));
    }
}

void Painting::ComputeSlopes(Triangle& triangle, const Vertex& a, const Vertex& b,
                             const Vertex& c) {
    const auto slopeOf = [&](const auto& valueOf) {
        return triangle.SlopeOf(valueOf(a), valueOf(b), valueOf(c));
    };
    if (const Texture* texture = m_Style->texture.get()) {
        constexpr double kPixel = 1LL << 32;
        // Subtracting 0.5 puts whole numbers at pixel centres, as TexelWalk expects: at a width of
        // 4, u = 0.125 gives 0, the centre of the first pixel. For the rows, `1 - v` makes them
        // count from the top.
        m_TexelX = slopeOf(
            [=](const Vertex& v) { return (double{v.uv.x} * texture->Width() - 0.5) * kPixel; });
        m_TexelY = slopeOf(
            [=](const Vertex& v) { return ((1.0 - v.uv.y) * texture->Height() - 0.5) * kPixel; });
        Trim(triangle);
    }
    const auto colourOf = [this](const Vertex& v) {
        return m_Style->grey ? Greyed(v.colour) : v.colour;
    };
    m_Colour = colourOf(a);
    m_IsOneColour = m_Colour == colourOf(b) && m_Colour == colourOf(c);
    // m_Channels keeps the values of an earlier shape in this case, so ColoursAt() has to check
    // m_IsOneColour before it reads them.
    if (m_IsOneColour) return;
    for (int channel = 0; channel < 4; ++channel)
        m_Channels[channel] = slopeOf([=](const Vertex& v) {
            // The added half makes the later division round to the nearest: 100 is stored as 100.5
            // units, so small errors in either direction still give 100.
            return ((colourOf(v) >> 8 * channel & 255) + 0.5) * kChannelStep;
        });
}

/// Skips the transparent edges of the texture.
void Painting::Trim(Triangle& triangle) const {
    if (triangle.Bottom() - triangle.Top() < Texture::kMinHeightToTrim) return;
    const auto keep = [&](const Slope& texel, PixelRange visible) {
        // This is 1/256 pixel, more than the half weight that Sample() adds. Interpolation mixes
        // in a visible pixel from almost one pixel away, so for visible columns 10 to 19, with
        // `end` 20, positions from 9 to 20 are kept.
        constexpr int64_t kRounding = 1 << 24;
        triangle.Clip(texel, ((visible.first - 1LL) << 32) - kRounding,
                      (int64_t{visible.end} << 32) + kRounding);
    };
    const Texture::VisibleArea& visible = m_Style->texture->GetVisibleArea();
    if (visible.isUnbounded) return;
    keep(m_TexelX, visible.across);
    keep(m_TexelY, visible.down);
}

void Painting::Paint(int64_t x, int y, int count) {
    const uint32_t* colours = nullptr;
    // White counts as 1 in Multiply(), so the texels can be blended directly, even from the
    // texture's own memory.
    if (m_Style->texture && m_IsOneColour && m_Colour == kWhitePixel) {
        colours = TexelsAt(x, y, count);
    } else if (m_Style->texture && m_IsOneColour) {
        Multiply(TexelsAt(x, y, count), m_Colour, count, m_Colours);
        colours = m_Colours;
    } else {
        // `colours` points to m_Colours, and Multiply() writes its products to the same place, so
        // the blending below receives them without another assignment.
        colours = ColoursAt(x, y, count);
        if (m_Style->texture) Multiply(TexelsAt(x, y, count), colours, count, m_Colours);
    }
    uint32_t* const pixels = PixelsAt(x, y);
    if (m_Style->blend == Blend::Additive)
        BlendAdditive(colours, count, pixels);
    else
        BlendAlpha(colours, count, pixels);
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
    // Sample() may return the texture's own pixels, which must stay as they are, so the grey ones
    // go to m_Texels.
    std::transform(texels, texels + count, m_Texels, Greyed);
    return m_Texels;
}

/// Converts a colour that is premultiplied by its alpha.
uint32_t Unpremultiply(uint32_t colour) {
    const uint32_t alpha = colour >> 24;
    // An alpha of 0 would divide by zero, and with 255 both forms are equal.
    if (alpha == 0 || alpha == 255) return colour;
    uint32_t straight = colour & kOpaque;
    // A channel of 64 with alpha 128 becomes (64 * 255 + 64) / 128 = 128. The limit of 255 stops a
    // channel that exceeds its alpha from spilling into the next one.
    for (int shift = 0; shift < 24; shift += 8)
        straight |= std::min(((colour >> shift & 255) * 255 + alpha / 2) / alpha, 255u) << shift;
    return straight;
}

/// Gives transparent pixels the colour of a visible neighbour: scaled or displaced pictures mix
/// adjacent pixels, and their edges would become dark.
void ExtendColours(std::vector<uint32_t>& pixels, size_t width) {
    const auto extend = [&pixels](size_t i, size_t other) {
        uint32_t &a = pixels[i], &b = pixels[other];
        if ((a ^ b) >> 24 == 0) return;  // equally transparent, as most are
        // Just the colour is copied and alpha stays 0, so a filled pixel does not pass its colour
        // on, and colours spread by one pixel. If several neighbours are visible, the last one
        // visited wins.
        if (a >> 24 == 0) a = b & ~kOpaque;
        if (b >> 24 == 0) b = a & ~kOpaque;
    };
    for (size_t i = 1; i < pixels.size(); ++i) {
        extend(i, i - 1);
        if (i >= width) extend(i, i - width);
    }
}

}  // namespace

const std::vector<PixelArea>& Rasteriser::Draw(const DrawList& list, int width, int height) {
    const auto& areas = m_DirtyTiles.Find(list, width, height);
    const auto differs = [](const PixelArea& area) { return area.left < area.right; };
    if (std::ranges::none_of(areas, differs)) return areas;
    // Unchanged tiles rely on resize() keeping the pixels of a picture of the same size. It has to
    // come before the Painting, which holds a span of them.
    m_Pixels.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
    Painting painting(m_Pixels, width, height, m_DirtyTiles);
    const Colour clearColour = list.Background();
    // The background is premultiplied like the blended result: red 1 with alpha 0.5 is stored as
    // 0.5.
    painting.Clear(Packed((clearColour * clearColour.a).WithAlpha(clearColour.a)));
    painting.Copy(DirtyTiles::Background::Cached, m_CachedBackground, m_Pixels);
    // Batches that begin before this index are painted first, and the result is copied to the
    // cache before later ones can cover it. If it is 0, no batch qualifies and the cache is not
    // resized.
    const uint32_t endOfBackground = m_DirtyTiles.BeginBackground();
    if (endOfBackground > 0) m_CachedBackground.resize(m_Pixels.size());
    for (const DrawList::Batch& batch : list.Batches())
        if (batch.firstIndex < endOfBackground) painting.Draw(list, batch);
    painting.Copy(DirtyTiles::Background::New, m_Pixels, m_CachedBackground);
    m_DirtyTiles.EndBackground();
    // Goes through all batches again, including those of the background; the runs from
    // m_DirtyTiles decide what is painted of each.
    for (const DrawList::Batch& batch : list.Batches()) painting.Draw(list, batch);
    return areas;
}

std::vector<uint32_t> Rasterise(const DrawList& list, int width, int height) {
    Rasteriser rasteriser;
    rasteriser.Draw(list, width, height);
    std::vector<uint32_t> pixels = std::move(rasteriser).TakePixels();
    // Alpha is the highest byte, so this is true for alpha 255 alone, where premultiplied and
    // straight colours are the same.
    const auto isOpaque = [](uint32_t pixel) { return pixel >= kOpaque; };
    if (list.Background().a == 1 || std::ranges::all_of(pixels, isOpaque)) return pixels;
    std::ranges::transform(pixels, pixels.begin(), Unpremultiply);
    // Has to follow the conversion: Unpremultiply() leaves pixels with alpha 0 alone, so
    // premultiplied colours copied into them would stay too dark.
    ExtendColours(pixels, static_cast<size_t>(width));
    return pixels;
}

}  // namespace engine
