/*
 * Divides the picture into tiles and gives each a running sum over the background and the
 * triangles that touch it, in drawing order; a tile whose sum equals that of the previous picture
 * need not be drawn again. A quad that hides a tile completely restarts its sum, so changes behind
 * it do not count. Find has to come first, as it fills the state of the tiles that RunsOf reads.
 * New ground is drawn between BeginGround and EndGround, and the rest afterwards.
 */
#include "engine/drawing/Changes.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <span>
#include <utility>

#include "engine/drawing/Texture.h"
#include "engine/drawing/UprightQuad.h"

namespace engine {
namespace {

// The result depends on order, so the same triangles stacked differently give another sum. The
// shift brings the high bits, which the multiplication mixes best, down into the low ones.
uint64_t Joined(uint64_t sum, uint64_t value) {
    sum = (sum ^ value) * 0x9e3779b97f4a7c15;
    return sum ^ sum >> 32;
}

uint64_t SumOf(const Vertex& vertex) {
    const auto position = std::bit_cast<uint64_t>(vertex.position);
    return Joined(Joined(position, std::bit_cast<uint64_t>(vertex.uv)), vertex.colour);
}

uint64_t SumOf(const DrawStyle& style, const PixelArea& clip) {
    uint64_t sum = style.texture ? style.texture->Version() : 0;
    sum = Joined(sum, static_cast<uint64_t>(style.blend) << 1 | uint64_t{style.grey});
    for (const int edge : {clip.left, clip.top, clip.right, clip.bottom})
        sum = Joined(sum, static_cast<uint64_t>(edge));
    return sum;
}

int TilesAlong(int length) {
    return (length + Changes::kTile - 1) / Changes::kTile;
}

/// Returns the pixel at a place, limited to `least`..`most`; `least` for NaN.
int PixelAt(float place, int least, int most) {
    // The order of arguments matters: std::max keeps its first one when the comparison with NaN is
    // false. Limiting before the cast keeps infinities out of the int.
    return static_cast<int>(
        std::min(static_cast<float>(most), std::max(static_cast<float>(least), place)));
}

/// Larger than the position of any triangle.
constexpr uint32_t kNone = ~0u;

// Starts inside out, so that the first Include sets all four edges. CutTo can leave it inside out
// again where boxes do not meet.
struct Box {
    Vec2 least{INFINITY, INFINITY}, most{-INFINITY, -INFINITY};

    void Include(Vec2 place) {
        least = {std::min(least.x, place.x), std::min(least.y, place.y)};
        most = {std::max(most.x, place.x), std::max(most.y, place.y)};
    }
    void CutTo(const Box& other) {
        least = {std::max(least.x, other.least.x), std::max(least.y, other.least.y)};
        most = {std::min(most.x, other.most.x), std::min(most.y, other.most.y)};
    }
};

/// Returns a box around the part of the screen in which a triangle shows its texture, without the
/// texture's transparent edges.
Box SeenBox(const Vertex& a, const Vertex& b, const Vertex& c, const Texture& texture) {
    const auto texel = [&](const Vertex& vertex) {
        return Vec2(vertex.uv.x * static_cast<float>(texture.Width()),
                    (1 - vertex.uv.y) * static_cast<float>(texture.Height()));
    };
    Box texels;
    for (const Vertex* corner : {&a, &b, &c}) texels.Include(texel(*corner));
    const auto& [across, down, isAll] = texture.WhereSeen();
    texels.CutTo({Vec2(static_cast<float>(across.first - 1), static_cast<float>(down.first - 1)),
                  Vec2(static_cast<float>(across.end + 1), static_cast<float>(down.end + 1))});

    const auto cross = [](Vec2 x, Vec2 y) { return x.x * y.y - x.y * y.x; };
    const Vec2 from = texel(a), toB = texel(b) - from, toC = texel(c) - from;
    const float size = cross(toB, toC);
    // A triangle with hardly any area in the texture, or with NaN, cannot be mapped back reliably;
    // the endless box then trims nothing.
    if (!(std::abs(size) >= 1)) return {{-INFINITY, -INFINITY}, {INFINITY, INFINITY}};
    Box box;
    // The map from texture to screen is affine, so the four corners of the box are enough. The two
    // quotients are the shares of b and c: with toB (10, 0) and toC (0, 10), the offset (5, 0)
    // gives 0.5 and 0, halfway to b.
    for (const float x : {texels.least.x, texels.most.x})
        for (const float y : {texels.least.y, texels.most.y}) {
            const Vec2 at = Vec2(x, y) - from;
            box.Include(a.position + (b.position - a.position) * (cross(at, toC) / size) +
                        (c.position - a.position) * (cross(toB, at) / size));
        }
    return {box.least - Vec2(1, 1), box.most + Vec2(1, 1)};
}

}  // namespace

const std::vector<PixelArea>& Changes::Find(const DrawList& list, int width, int height) {
    const int down = TilesAlong(height);
    std::swap(m_Sums, m_LastSums);
    if (width != m_Width || height != m_Height) m_LastSums.clear();
    m_Width = width, m_Height = height, m_Across = TilesAlong(width);
    const size_t count = static_cast<size_t>(m_Across) * static_cast<size_t>(down);
    m_Sums.assign(count, Packed(list.Background()));
    m_FirstSeen.assign(count, 0);
    m_Grounds.assign(count, Ground::None);
    m_GroundEnds.assign(count, 0);
    m_Backdrop.BeginPicture(count);
    for (const DrawList::Batch& batch : list.Batches()) Add(list, batch);

    m_Bands.clear();
    size_t tile = 0;
    for (int row = 0; row < down; ++row) {
        const int top = row * kTile;
        PixelArea& band = m_Bands.emplace_back(PixelArea{0, top, 0, std::min(top + kTile, height)});
        for (int left = 0; left < width; left += kTile, ++tile) {
            if (tile < m_LastSums.size() && m_Sums[tile] == m_LastSums[tile]) {
                m_FirstSeen[tile] = kNone;
                continue;
            }
            ChooseGround(tile);
            // A right edge of 0 marks a band that is still empty. Unchanged tiles between the
            // first and last changed ones stay inside it: at width 100, changes in columns 2 and 5
            // give 32 to 96.
            if (band.right == 0) band.left = left;
            band.right = std::min(left + kTile, width);
        }
    }
    return m_Bands;
}

TileArea Changes::AllTiles() const {
    return {0, 0, m_Across - 1, TilesAlong(m_Height) - 1};
}

TileArea Changes::TilesUnder(const DrawList& list, uint32_t triangle, const Texture* texture,
                             const PixelArea& clip) const {
    const auto corner = [&](uint32_t i) -> const Vertex& {
        return list.Vertices()[list.Indices()[triangle + i]];
    };
    Box box;
    for (const uint32_t i : {0, 1, 2}) box.Include(corner(i).position);
    if (texture && box.most.y - box.least.y >= Texture::kWorthTrimming &&
        !texture->WhereSeen().isAll)
        box.CutTo(SeenBox(corner(0), corner(1), corner(2), *texture));
    const auto height = static_cast<float>(m_Height);
    // Rows count from the top but positions from the bottom, so the highest y gives the top row. A
    // triangle outside the clip is moved to its nearest edge and still counts there.
    return {PixelAt(box.least.x, clip.left, clip.right - 1) / kTile,
            PixelAt(height - box.most.y, clip.top, clip.bottom - 1) / kTile,
            PixelAt(box.most.x, clip.left, clip.right - 1) / kTile,
            PixelAt(height - box.least.y, clip.top, clip.bottom - 1) / kTile};
}

// Joins neighbouring columns into one run: 2, 3 and 5 give 32 to 64 and 80 to 96. The last run is
// cut where its tile sticks out of the picture.
template <class Takes>
const std::vector<Stretch>& Changes::RunsWhere(int first, int last, const Takes& takes) {
    m_Runs.clear();
    for (int column = first; column <= last; ++column) {
        if (!takes(column)) continue;
        const int left = column * kTile;
        if (m_Runs.empty() || m_Runs.back().end != left) m_Runs.push_back({left, left});
        m_Runs.back().end = std::min(left + kTile, m_Width);
    }
    return m_Runs;
}

const std::vector<Stretch>& Changes::RunsOf(uint32_t triangle, const TileArea& tiles, int row) {
    const auto start = static_cast<size_t>(row * m_Across);
    const uint32_t *const firstSeen = &m_FirstSeen[start], *const ends = &m_GroundEnds[start];
    return RunsWhere(tiles.left, tiles.right, [&](int column) {
        return triangle >= firstSeen[column] && (!m_IsGround || triangle < ends[column]);
    });
}

const std::vector<Stretch>& Changes::RunsOf(Ground ground, int row) {
    const Ground* const grounds = &m_Grounds[static_cast<size_t>(row * m_Across)];
    return RunsWhere(0, m_Across - 1, [&](int column) { return grounds[column] == ground; });
}

// With a kept ground, drawing starts behind the copy. With a new one, m_FirstSeen stays for now,
// so that the ground itself gets drawn, and EndGround moves it on.
void Changes::ChooseGround(size_t tile) {
    if (const uint32_t end = m_Backdrop.EndOfKept(tile)) {
        m_Grounds[tile] = Ground::Kept;
        m_FirstSeen[tile] = end;
    } else if ((m_GroundEnds[tile] = m_Backdrop.Keep(tile))) {
        m_Grounds[tile] = Ground::New;
    }
}

uint32_t Changes::BeginGround() {
    m_IsGround = true;
    // Needs at least one tile; 0 means that no tile has new ground.
    return *std::ranges::max_element(m_GroundEnds);
}

void Changes::EndGround() {
    m_IsGround = false;
    // Taking the larger value leaves unchanged and kept tiles alone, as their ground end is 0.
    for (size_t tile = 0; tile < m_GroundEnds.size(); ++tile)
        m_FirstSeen[tile] = std::max(m_FirstSeen[tile], m_GroundEnds[tile]);
}

void Changes::Add(const DrawList& list, const DrawList::Batch& batch) {
    const PixelArea clip = ClipOf(batch, m_Width, m_Height);
    if (clip.left >= clip.right || clip.top >= clip.bottom) return;
    const uint64_t style = SumOf(batch, clip);
    const uint32_t end = batch.firstIndex + batch.indexCount;
    for (uint32_t index = batch.firstIndex; index + 2 < end;) {
        const uint32_t count = CountOfShape(list, batch, index);
        const auto quad = count == 6 ? UprightQuad::At(list, batch, index, m_Height) : std::nullopt;
        uint64_t sum = style;
        for (const uint32_t corner : std::span(&list.Indices()[index], count))
            sum = Joined(sum, SumOf(list.Vertices()[corner]));
        const TileArea tiles = TilesUnder(list, index, batch.texture.get(), clip);
        for (int row = tiles.top; row <= tiles.bottom; ++row) {
            // Has to come before the sums: Hide clears what lies behind, then the quad itself is
            // added to the cleared tile.
            if (quad) Hide(*quad, clip, row, index);
            for (int column = tiles.left; column <= tiles.right; ++column) {
                const auto tile = static_cast<size_t>(row * m_Across + column);
                m_Sums[tile] = Joined(m_Sums[tile], sum);
                m_Backdrop.Add(tile, m_Sums[tile], index + count);
            }
        }
        index += count;
    }
}

void Changes::Hide(const UprightQuad& quad, const PixelArea& clip, int row, uint32_t triangle) {
    const int top = row * kTile, bottom = std::min(top + kTile, m_Height);
    if (top < clip.top || bottom > clip.bottom) return;
    const Stretch hidden = quad.Hiding(top, bottom);
    const int left = std::max(hidden.first, clip.left), right = std::min(hidden.end, clip.right);
    // Only tiles that are covered whole count: the left edge rounds up and the right one down,
    // except at the picture's edge, where a cut-off tile is whole. At width 100, hiding 20 to 90
    // gives columns 2 to 4, and 20 to 100 gives 2 to 6.
    const int end = right == m_Width ? m_Across : right / kTile;
    for (int column = TilesAlong(left); column < end; ++column) {
        const auto tile = static_cast<size_t>(row * m_Across + column);
        m_Sums[tile] = 0;
        m_FirstSeen[tile] = triangle;
        m_Backdrop.Hide(tile);
    }
}

}  // namespace engine
