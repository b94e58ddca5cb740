/*
 * Finds how many of the first pieces in each tile are the same as in the last picture, by
 * comparing running checksums. BeginPicture comes first, then Add and Hide in drawing order, and
 * then the questions about the cached background. Two arrays of checksums swap roles with each
 * picture.
 */
#include "engine/drawing/StaticBackground.h"

#include <algorithm>
#include <utility>

namespace engine {

void StaticBackground::BeginPicture(size_t tiles) {
    std::swap(m_Sums, m_LastSums);
    if (m_Tiles.size() != tiles) {
        m_Tiles.assign(tiles, {});
        // The place of a checksum depends on the number of tiles, so old ones are useless once
        // that changes.
        m_LastSums.assign(tiles * kMaxPieces, 0);
    }
    m_Sums.resize(m_LastSums.size());
    for (size_t tile = 0; tile < tiles; ++tile) Hide(tile);
    // A background chosen while something moved across the tile may be small, so every tile chooses
    // again every few seconds.
    constexpr size_t kRefreshInterval = 256;
    m_Next = (m_Next + 1) % kRefreshInterval;
    // With m_Next at 5, this resets tiles 5, 261, 517 and so on. Spreading the work avoids
    // redrawing all backgrounds in one picture.
    for (size_t tile = m_Next; tile < tiles; tile += kRefreshInterval) m_Tiles[tile].cached = {};
}

// Leaves `cached` alone, so that the pieces added from here on can still match it.
void StaticBackground::Hide(size_t tile) {
    Tile& at = m_Tiles[tile];
    at.still = {};
    at.endOfCached = at.endOfStill = 0;
    at.count = 0;
}

void StaticBackground::Add(size_t tile, uint64_t sum, uint32_t end) {
    Tile& at = m_Tiles[tile];
    if (at.count == kMaxPieces) return;
    const size_t index = static_cast<size_t>(at.count) * m_Tiles.size() + tile;
    // The counts are equal only while every earlier piece has matched. After the first difference,
    // later pieces no longer count as still.
    const bool isStill = at.still.count == at.count && m_LastSums[index] == sum;
    m_Sums[index] = sum;
    ++at.count;
    // The checksum covers all pieces so far, so one comparison confirms the whole cached
    // background.
    if (at.cached.count == at.count && at.cached.sum == sum) at.endOfCached = end;
    if (!isStill) return;
    at.still = {sum, at.count};
    at.endOfStill = end;
}

uint32_t StaticBackground::ChooseBackground(size_t tile) {
    constexpr int kMinPieces = 2;
    Tile& at = m_Tiles[tile];
    const bool isWorthIt = at.still.count >= kMinPieces;
    at.cached = isWorthIt ? at.still : Pieces{};
    return isWorthIt ? at.endOfStill : 0;
}

}  // namespace engine
