#pragma once

#include <cstdint>
#include <vector>

#include "engine/drawing/DrawList.h"
#include "engine/drawing/StaticBackground.h"
#include "engine/drawing/Texture.h"

namespace engine {

class AxisAlignedQuad;

/// A range of a picture's tiles; `right` and `bottom` are included.
struct TileArea {
    int left, top, right, bottom;
};

/// Finds the tiles in which a draw list differs from the previous one, and the triangles that are
/// visible there.
class DirtyTiles {
  public:
    static constexpr int kTileSize = 16;

    /// Compares a list with the previous one. Returns an area for each row of tiles, from the top,
    /// that contains all differences; it may be empty. After a change of size, everything differs.
    const std::vector<PixelArea>& Find(const DrawList& list, int width, int height);

    /// Returns the pixels of a row of tiles in which a triangle must be drawn: something differs
    /// there, and nothing later covers it. `triangle` is the position of its first index; for the
    /// background colour, use 0. Valid until the next call.
    const std::vector<PixelRange>& RunsOf(uint32_t triangle, const TileArea& tiles, int row);

    // Usually a few things move in front of a static background. The caller keeps a copy of it
    // and draws the rest on top.

    enum class Background : uint8_t { None, Cached, New };
    /// Returns the pixels to copy from the cached background (Cached) or into it (New). Valid until
    /// the next call.
    const std::vector<PixelRange>& RunsOf(Background background, int row);
    /// Until EndBackground(), RunsOf() only returns where new background must be drawn. Returns
    /// where the background ends in the list.
    uint32_t BeginBackground();
    void EndBackground();
    TileArea AllTiles() const;
    /// Returns the tiles that a triangle may change within `clip`, which must not be empty.
    TileArea TilesUnder(const DrawList& list, uint32_t triangle, const Texture* texture,
                        const PixelArea& clip) const;

  private:
    void Add(const DrawList& list, const DrawList::Batch& batch);
    /// Discards what is drawn before `triangle`, the quad's first one, in those tiles of the row
    /// that the quad covers completely.
    void Hide(const AxisAlignedQuad& quad, const PixelArea& clip, int row, uint32_t triangle);
    void UpdateBackground(size_t tile);
    template <class Matches>
    const std::vector<PixelRange>& RunsWhere(int left, int right, const Matches& matches);

    int m_Width = 0, m_Height = 0, m_TilesAcross = 0;
    /// For each tile, a checksum of the triangles that are visible there, in order.
    std::vector<uint64_t> m_Sums, m_LastSums;
    /// For each tile, the first triangle to draw there.
    std::vector<uint32_t> m_FirstVisible;
    StaticBackground m_StaticBackground;
    std::vector<Background> m_Backgrounds;
    std::vector<uint32_t> m_BackgroundEnds;  // where new background ends; otherwise 0
    bool m_IsBackground = false;             // only background is being drawn
    std::vector<PixelRange> m_Runs;
    std::vector<PixelArea> m_Bands;
};

}  // namespace engine
