#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/Backdrop.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Texture.h"

namespace engine {

class UprightQuad;

/// Some of the tiles that make up a picture; `right` and `bottom` are the last ones.
struct TileArea {
    int left, top, right, bottom;
};

/// Finds out where a draw list shows something else than the one before it, and what of it is to be
/// seen there.
class Changes {
  public:
    static constexpr int kTile = 16;

    /// From the top of the picture to its bottom, band by band of so many rows, the part of each in
    /// which something differs; it may be empty. All does in a picture of another size.
    const std::vector<PixelArea>& Find(const DrawList& list, int width, int height);

    /// The pixels of a row of tiles in which a triangle is to be drawn: something differs there,
    /// and nothing that comes later hides it. It is named by the place of its first index; 0 will
    /// do for the background. Good until the next call.
    const std::vector<Stretch>& RunsOf(uint32_t triangle, const TileArea& tiles, int row);

    // Mostly a few things move over a ground that stands still. Whoever draws keeps a copy of that
    // and goes on from there.

    enum class Ground : uint8_t { None, Kept, New };
    /// Where the ground is to be taken from the copy, or into it. Good until the next call.
    const std::vector<Stretch>& RunsOf(Ground ground, int row);
    /// From here until EndGround only new ground is to be drawn. Answers where it ends in the list.
    uint32_t BeginGround();
    void EndGround();
    TileArea AllTiles() const;
    /// Those that it may change within `clip`, which has to have pixels.
    TileArea TilesUnder(const DrawList& list, uint32_t triangle, const Texture* texture,
                        const PixelArea& clip) const;

  private:
    void Add(const DrawList& list, const DrawList::Batch& batch);
    /// Forgets what comes before the triangle and is hidden by it in a row of tiles.
    void Hide(const UprightQuad& quad, const PixelArea& clip, int row, uint32_t triangle);
    void ChooseGround(size_t tile);
    template <class Takes>
    const std::vector<Stretch>& RunsWhere(int left, int right, const Takes& takes);

    int m_Width = 0, m_Height = 0, m_Across = 0;
    /// For each tile a number made of all triangles that are seen there, in their order.
    std::vector<uint64_t> m_Sums, m_LastSums;
    /// For each tile the first triangle that is to be drawn there.
    std::vector<uint32_t> m_FirstSeen;
    Backdrop m_Backdrop;
    std::vector<Ground> m_Grounds;
    std::vector<uint32_t> m_GroundEnds;  // where new ones end; elsewhere 0
    bool m_IsGround = false;             // only that is to be drawn
    std::vector<Stretch> m_Runs;
    std::vector<PixelArea> m_Bands;
};

}  // namespace engine
