#include "engine/drawing/Changes.h"

#include <algorithm>
#include <bit>
#include <span>
#include <utility>

#include "engine/drawing/Texture.h"

namespace engine {
namespace {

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

/// A place that is no number counts as `least`.
int PixelAt(float place, int least, int most) {
    return static_cast<int>(
        std::min(static_cast<float>(most), std::max(static_cast<float>(least), place)));
}

}  // namespace

const std::vector<PixelArea>& Changes::Find(const DrawList& list, int width, int height) {
    const int across = TilesAlong(width), down = TilesAlong(height);
    std::swap(m_Sums, m_LastSums);
    if (width != m_Width || height != m_Height) m_LastSums.clear();
    m_Width = width, m_Height = height;
    m_Sums.assign(static_cast<size_t>(across) * static_cast<size_t>(down),
                  Packed(list.Background()));
    for (const DrawList::Batch& batch : list.Batches()) Add(list, batch);

    m_Bands.clear();
    size_t tile = 0;
    for (int row = 0; row < down; ++row) {
        const int top = row * kTile;
        PixelArea& band = m_Bands.emplace_back(PixelArea{0, top, 0, std::min(top + kTile, height)});
        for (int left = 0; left < width; left += kTile, ++tile) {
            if (tile < m_LastSums.size() && m_Sums[tile] == m_LastSums[tile]) continue;
            if (band.right == 0) band.left = left;
            band.right = std::min(left + kTile, width);
        }
    }
    return m_Bands;
}

void Changes::Add(const DrawList& list, const DrawList::Batch& batch) {
    const PixelArea clip = ClipOf(batch, m_Width, m_Height);
    if (clip.left >= clip.right || clip.top >= clip.bottom) return;
    const int across = TilesAlong(m_Width);
    const uint64_t style = SumOf(batch, clip);
    for (uint32_t i = 0; i + 2 < batch.indexCount; i += 3) {
        const uint32_t* const corners = &list.Indices()[batch.firstIndex + i];
        uint64_t sum = style;
        Vec2 least = list.Vertices()[*corners].position, most = least;
        for (const uint32_t corner : std::span(corners, 3)) {
            const Vertex& vertex = list.Vertices()[corner];
            sum = Joined(sum, SumOf(vertex));
            least = {std::min(least.x, vertex.position.x), std::min(least.y, vertex.position.y)};
            most = {std::max(most.x, vertex.position.x), std::max(most.y, vertex.position.y)};
        }
        const auto height = static_cast<float>(m_Height);
        const int left = PixelAt(least.x, clip.left, clip.right - 1) / kTile;
        const int right = PixelAt(most.x, clip.left, clip.right - 1) / kTile;
        const int top = PixelAt(height - most.y, clip.top, clip.bottom - 1) / kTile;
        const int bottom = PixelAt(height - least.y, clip.top, clip.bottom - 1) / kTile;
        for (int row = top; row <= bottom; ++row)
            for (int column = left; column <= right; ++column) {
                uint64_t& tile = m_Sums[static_cast<size_t>(row * across + column)];
                tile = Joined(tile, sum);
            }
    }
}

}  // namespace engine
