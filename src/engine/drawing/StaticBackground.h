#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

/// Finds the static background in each tile of a picture: what is drawn first there and has not
/// changed. The caller can keep it instead of drawing it again.
///
/// A piece is the part of a triangle, or of two that form a quad, within a tile.
class StaticBackground {
  public:
    void BeginPicture(size_t tiles);
    /// Adds a piece in drawing order. `sum` is the checksum of all pieces up to this one, by which
    /// it is recognised in the next picture. `end` is where it ends in the list of triangles.
    void Add(size_t tile, uint64_t sum, uint32_t end);
    /// Discards the pieces added to this tile so far, as something covers them.
    void Hide(size_t tile);

    // Once all pieces are added:

    /// Returns where the triangles after the cached background begin; 0 when that has changed.
    uint32_t EndOfCached(size_t tile) const { return m_Tiles[tile].endOfCached; }
    /// Chooses a new background to keep and returns where it ends; 0 when none is worth keeping.
    uint32_t ChooseBackground(size_t tile);

  private:
    struct Pieces {
        uint64_t sum = 0;
        int count = 0;
    };
    struct Tile {
        Pieces cached, still;
        uint32_t endOfCached = 0, endOfStill = 0;
        int count = 0;  // added so far
    };
    /// More static pieces are rare, and each takes memory in all tiles.
    static constexpr int kMaxPieces = 16;

    std::vector<Tile> m_Tiles;
    std::vector<uint64_t> m_Sums, m_LastSums;  // first pieces of all tiles, then second ones, ...
    size_t m_Next = 0;
};

}  // namespace engine
