/*
 * Finds what changed between two frames by keeping a checksum for each tile of 16 by 16 pixels.
 * `Find` folds the shapes of the draw list, from back to front, into the sums of the tiles they
 * may touch, starts a tile afresh where a quad hides it, and compares the result with the previous
 * sums. Changed tiles then ask `StaticBackground` whether their lower layers can be copied or
 * stored. The other methods read the arrays that `Find` fills, so it comes first in each frame;
 * `BeginBackground` and `EndBackground` enclose the pass that draws new background.
 */
#include "engine/drawing/DirtyTiles.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <span>
#include <utility>

#include "engine/drawing/AxisAlignedQuad.h"
#include "engine/drawing/Texture.h"

namespace engine {
namespace {

// The result depends on the order of the values, so two overlapping triangles that swap places
// change the sum. The multiplication spreads low bits upwards, and the shift brings high bits back
// down.
uint64_t Joined(uint64_t sum, uint64_t value) {
    sum = (sum ^ value) * 0x9e3779b97f4a7c15;
    return sum ^ sum >> 32;
}

// Compares bit patterns, not values: 0.0 and -0.0 count as different, which merely causes a
// redraw.
uint64_t SumOf(const Vertex& vertex) {
    const auto position = std::bit_cast<uint64_t>(vertex.position);
    return Joined(Joined(position, std::bit_cast<uint64_t>(vertex.uv)), vertex.colour);
}

// `Version()` stands for the texture here, with 0 for none. The clip is given in whole pixels, so
// clip rectangles that round to the same pixels give the same sum.
uint64_t SumOf(const DrawStyle& style, const PixelArea& clip) {
    uint64_t sum = style.texture ? style.texture->Version() : 0;
    sum = Joined(sum, static_cast<uint64_t>(style.blend) << 1 | uint64_t{style.grey});
    for (const int edge : {clip.left, clip.top, clip.right, clip.bottom})
        sum = Joined(sum, static_cast<uint64_t>(edge));
    return sum;
}

// Rounds up, so that a partial tile at the edge counts: 32 pixels give 2 tiles, 33 give 3.
int TilesAlong(int length) {
    return (length + DirtyTiles::kTileSize - 1) / DirtyTiles::kTileSize;
}

/// Returns the pixel at a position, limited to `min`..`max`; `min` for NaN.
int PixelAt(float position, int min, int max) {
    // The limits are applied before the cast, because casting an infinite or too large float to
    // int is undefined. `std::max` returns its first argument when the second is NaN, so the order
    // of the arguments matters.
    return static_cast<int>(
        std::min(static_cast<float>(max), std::max(static_cast<float>(min), position)));
}

/// Larger than the position of any triangle.
constexpr uint32_t kNone = ~0u;

// Starts inside out, so that the first `Include` sets both corners.
struct Box {
    Vec2 min{INFINITY, INFINITY}, max{-INFINITY, -INFINITY};

    void Include(Vec2 position) {
        min = {std::min(min.x, position.x), std::min(min.y, position.y)};
        max = {std::max(max.x, position.x), std::max(max.y, position.y)};
    }
    // Without an overlap, `min` ends up beyond `max`; loops over the resulting tiles may then have
    // nothing to do.
    void ClipTo(const Box& other) {
        min = {std::max(min.x, other.min.x), std::max(min.y, other.min.y)};
        max = {std::min(max.x, other.max.x), std::min(max.y, other.max.y)};
    }
};

/// Returns a box around the part of the screen in which a triangle shows its texture, without the
/// texture's transparent edges.
Box VisibleBox(const Vertex& a, const Vertex& b, const Vertex& c, const Texture& texture) {
    // Texel rows count from the top but v from the bottom: with a height of 64, v = 0.75 is row
    // 16.
    const auto texel = [&](const Vertex& vertex) {
        return Vec2(vertex.uv.x * static_cast<float>(texture.Width()),
                    (1 - vertex.uv.y) * static_cast<float>(texture.Height()));
    };
    Box texels;
    for (const Vertex* corner : {&a, &b, &c}) texels.Include(texel(*corner));
    const auto& [across, down, isUnbounded] = texture.GetVisibleArea();
    texels.ClipTo({Vec2(static_cast<float>(across.first - 1), static_cast<float>(down.first - 1)),
                   Vec2(static_cast<float>(across.end + 1), static_cast<float>(down.end + 1))});

    const auto cross = [](Vec2 x, Vec2 y) { return x.x * y.y - x.y * y.x; };
    const Vec2 from = texel(a), toB = texel(b) - from, toC = texel(c) - from;
    const float size = cross(toB, toC);
    // `size` is twice the triangle's area in texels, and the divisor below. If it is under 1, or
    // NaN, which the negated comparison also catches, the infinite box leaves the caller's box as
    // it is.
    if (!(std::abs(size) >= 1)) return {{-INFINITY, -INFINITY}, {INFINITY, INFINITY}};
    Box box;
    for (const float x : {texels.min.x, texels.max.x})
        for (const float y : {texels.min.y, texels.max.y}) {
            // Maps a texel back to the screen by solving at = s * toB + t * toC. With toB = (10,
            // 0), toC = (0, 20) and at = (5, 10), `size` is 200 and both s and t are 100 / 200 =
            // 0.5, the middle of the side from b to c.
            const Vec2 at = Vec2(x, y) - from;
            box.Include(a.position + (b.position - a.position) * (cross(at, toC) / size) +
                        (c.position - a.position) * (cross(toB, at) / size));
        }
    return {box.min - Vec2(1, 1), box.max + Vec2(1, 1)};
}

}  // namespace

const std::vector<PixelArea>& DirtyTiles::Find(const DrawList& list, int width, int height) {
    const int down = TilesAlong(height);
    // The previous sums must be moved away before `assign` overwrites `m_Sums`; the older buffer
    // is reused.
    std::swap(m_Sums, m_LastSums);
    // With no previous sums, the size check in the loop below makes every tile count as changed.
    if (width != m_Width || height != m_Height) m_LastSums.clear();
    m_Width = width, m_Height = height, m_TilesAcross = TilesAlong(width);
    const size_t count = static_cast<size_t>(m_TilesAcross) * static_cast<size_t>(down);
    // Starting from the background colour makes a change of it visible in each tile, except where
    // `Hide` resets the sum later.
    m_Sums.assign(count, Packed(list.Background()));
    m_FirstVisible.assign(count, 0);
    m_Backgrounds.assign(count, Background::None);
    m_BackgroundEnds.assign(count, 0);
    m_StaticBackground.BeginPicture(count);
    for (const DrawList::Batch& batch : list.Batches()) Add(list, batch);

    m_Bands.clear();
    size_t tile = 0;
    for (int row = 0; row < down; ++row) {
        const int top = row * kTileSize;
        PixelArea& band =
            m_Bands.emplace_back(PixelArea{0, top, 0, std::min(top + kTileSize, height)});
        // `tile` advances in the loop's header, so that `continue` cannot leave it behind `left`.
        for (int left = 0; left < width; left += kTileSize, ++tile) {
            if (tile < m_LastSums.size() && m_Sums[tile] == m_LastSums[tile]) {
                // No triangle's position reaches `kNone`, so `RunsOf` leaves this tile out even if
                // the band spans it.
                m_FirstVisible[tile] = kNone;
                continue;
            }
            UpdateBackground(tile);
            // A `right` of 0 means that nothing in this row has changed yet. If only the tiles at
            // 16 and 64 differ, the band becomes 16 to 80.
            if (band.right == 0) band.left = left;
            band.right = std::min(left + kTileSize, width);
        }
    }
    return m_Bands;
}

TileArea DirtyTiles::AllTiles() const {
    return {0, 0, m_TilesAcross - 1, TilesAlong(m_Height) - 1};
}

// Screen positions count from the bottom and tiles from the top, so the box's upper edge gives the
// first row: with a height of 100, y = 90 is pixel 10, in row 0.
TileArea DirtyTiles::TilesUnder(const DrawList& list, uint32_t triangle, const Texture* texture,
                                const PixelArea& clip) const {
    const auto corner = [&](uint32_t i) -> const Vertex& {
        return list.Vertices()[list.Indices()[triangle + i]];
    };
    Box box;
    for (const uint32_t i : {0, 1, 2}) box.Include(corner(i).position);
    // Trimming costs more than the plain box, so it is kept for triangles of some height whose
    // texture has a bounded visible area.
    if (texture && box.max.y - box.min.y >= Texture::kMinHeightToTrim &&
        !texture->GetVisibleArea().isUnbounded)
        box.ClipTo(VisibleBox(corner(0), corner(1), corner(2), *texture));
    const auto height = static_cast<float>(m_Height);
    return {PixelAt(box.min.x, clip.left, clip.right - 1) / kTileSize,
            PixelAt(height - box.max.y, clip.top, clip.bottom - 1) / kTileSize,
            PixelAt(box.max.x, clip.left, clip.right - 1) / kTileSize,
            PixelAt(height - box.min.y, clip.top, clip.bottom - 1) / kTileSize};
}

// Joins neighbouring tiles into one run and cuts the last one at the picture's edge. Tiles 1, 2
// and 4 give 16 to 48 and 64 to 80. Both `RunsOf` overloads share `m_Runs`, so a call of either
// replaces the other's result.
template <class Matches>
const std::vector<PixelRange>& DirtyTiles::RunsWhere(int first, int last, const Matches& matches) {
    m_Runs.clear();
    for (int column = first; column <= last; ++column) {
        if (!matches(column)) continue;
        const int left = column * kTileSize;
        if (m_Runs.empty() || m_Runs.back().end != left) m_Runs.push_back({left, left});
        m_Runs.back().end = std::min(left + kTileSize, m_Width);
    }
    return m_Runs;
}

const std::vector<PixelRange>& DirtyTiles::RunsOf(uint32_t triangle, const TileArea& tiles,
                                                  int row) {
    const auto start = static_cast<size_t>(row * m_TilesAcross);
    const uint32_t *const firstVisible = &m_FirstVisible[start], *const ends =
                                                                     &m_BackgroundEnds[start];
    return RunsWhere(tiles.left, tiles.right, [&](int column) {
        // In the background pass, tiles without new background have an end of 0, which excludes
        // every triangle.
        return triangle >= firstVisible[column] && (!m_IsBackground || triangle < ends[column]);
    });
}

const std::vector<PixelRange>& DirtyTiles::RunsOf(Background background, int row) {
    const Background* const backgrounds = &m_Backgrounds[static_cast<size_t>(row * m_TilesAcross)];
    return RunsWhere(0, m_TilesAcross - 1,
                     [&](int column) { return backgrounds[column] == background; });
}

// For a cached background, drawing starts right after the cached part. For a new one,
// `m_FirstVisible` stays as it is until `EndBackground`, since the background itself must still be
// drawn. If both ends are 0, the tile is drawn normally.
void DirtyTiles::UpdateBackground(size_t tile) {
    if (const uint32_t end = m_StaticBackground.EndOfCached(tile)) {
        m_Backgrounds[tile] = Background::Cached;
        m_FirstVisible[tile] = end;
    } else if ((m_BackgroundEnds[tile] = m_StaticBackground.ChooseBackground(tile))) {
        m_Backgrounds[tile] = Background::New;
    }
}

// The result is the largest end of all tiles, so single tiles may stop earlier. Needs at least one
// tile.
uint32_t DirtyTiles::BeginBackground() {
    m_IsBackground = true;
    return *std::ranges::max_element(m_BackgroundEnds);
}

void DirtyTiles::EndBackground() {
    m_IsBackground = false;
    // Keeps the next pass from drawing the new background again. The maximum leaves `kNone` and
    // the starts after cached background untouched.
    for (size_t tile = 0; tile < m_BackgroundEnds.size(); ++tile)
        m_FirstVisible[tile] = std::max(m_FirstVisible[tile], m_BackgroundEnds[tile]);
}

void DirtyTiles::Add(const DrawList& list, const DrawList::Batch& batch) {
    const PixelArea clip = ClipOf(batch, m_Width, m_Height);
    if (clip.left >= clip.right || clip.top >= clip.bottom) return;
    const uint64_t style = SumOf(batch, clip);
    const uint32_t end = batch.firstIndex + batch.indexCount;
    // One or two leftover indices at the end of a batch are ignored.
    for (uint32_t index = batch.firstIndex; index + 2 < end;) {
        const uint32_t count = ShapeIndexCount(list, batch, index);
        const auto quad =
            count == 6 ? AxisAlignedQuad::At(list, batch, index, m_Height) : std::nullopt;
        uint64_t sum = style;
        for (const uint32_t corner : std::span(&list.Indices()[index], count))
            sum = Joined(sum, SumOf(list.Vertices()[corner]));
        // The first triangle alone decides the tiles, so a shape of six indices must lie within
        // that triangle's box.
        const TileArea tiles = TilesUnder(list, index, batch.texture.get(), clip);
        for (int row = tiles.top; row <= tiles.bottom; ++row) {
            // Must come before the shape's own sum is joined, or the reset would discard the quad
            // as well.
            if (quad) Hide(*quad, clip, row, index);
            for (int column = tiles.left; column <= tiles.right; ++column) {
                const auto tile = static_cast<size_t>(row * m_TilesAcross + column);
                m_Sums[tile] = Joined(m_Sums[tile], sum);
                // Passes the sum as it stands after this shape, with the position where the shape
                // ends in the list.
                m_StaticBackground.Add(tile, m_Sums[tile], index + count);
            }
        }
        index += count;
    }
}

void DirtyTiles::Hide(const AxisAlignedQuad& quad, const PixelArea& clip, int row,
                      uint32_t triangle) {
    const int top = row * kTileSize, bottom = std::min(top + kTileSize, m_Height);
    // A clip that cuts through the row leaves part of each tile uncovered, so nothing may be
    // discarded.
    if (top < clip.top || bottom > clip.bottom) return;
    const PixelRange hidden = quad.HiddenColumns(top, bottom);
    const int left = std::max(hidden.first, clip.left), right = std::min(hidden.end, clip.right);
    // Only fully covered tiles count, but a partial last tile is full once the picture's edge is
    // reached. In a width of 100, columns 20 to 100 hide tiles 2 to 6, while 20 to 90 hide tiles 2
    // to 4.
    const int end = right == m_Width ? m_TilesAcross : right / kTileSize;
    for (int column = TilesAlong(left); column < end; ++column) {
        const auto tile = static_cast<size_t>(row * m_TilesAcross + column);
        m_Sums[tile] = 0;
        m_FirstVisible[tile] = triangle;
        m_StaticBackground.Hide(tile);
    }
}

}  // namespace engine
