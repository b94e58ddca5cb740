#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

/// Knows of each tile of a picture what has stood still there behind all that moves. Whoever keeps
/// that need not draw it again.
///
/// A piece is what a tile shows of one triangle, or of two that make up a quad. It goes by the sum
/// of all pieces up to it, and by the place in the list of triangles where it ends.
class Backdrop {
  public:
    void BeginPicture(size_t tiles);
    void Add(size_t tile, uint64_t sum, uint32_t end);
    /// Nothing that was added before can be seen there.
    void Hide(size_t tile);

    // Once all pieces are added:

    /// Where the rest begins behind what was kept there; 0 when that is no longer the same.
    uint32_t EndOfKept(size_t tile) const { return m_Tiles[tile].endOfKept; }
    /// Where that ends which is to be kept there from now on; 0 when nothing is worth it.
    uint32_t Keep(size_t tile);

  private:
    struct Pieces {
        uint64_t sum = 0;
        int count = 0;
    };
    struct Tile {
        Pieces kept, still;
        uint32_t endOfKept = 0, endOfStill = 0;
        int count = 0;  // added so far
    };
    /// More are rarely to be had, and each costs memory for all tiles.
    static constexpr int kMostPieces = 16;

    std::vector<Tile> m_Tiles;
    std::vector<uint64_t> m_Sums, m_LastSums;  // all first pieces, all second ones, ...
    size_t m_Next = 0;
};

}  // namespace engine
