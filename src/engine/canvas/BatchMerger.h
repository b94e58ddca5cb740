#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/drawing/Sorting.h"

namespace engine {

/// Merges the triangles of many graphics into few batches. Triangles join an earlier batch of their
/// style if nothing added since overlaps them. So all pictures of a list become one batch, and all
/// its texts another.
class BatchMerger {
  public:
    struct Batch {
        DrawOrder order;
        DrawStyle style;
        std::vector<Vertex> vertices;
        std::vector<uint32_t> indices;
        /// The part of the screen it covers, in a grid of 64 by 64 cells: one number per row, one
        /// bit per column.
        std::array<uint64_t, 64> cells;
    };

    void SetScreen(Rect screen) { m_Screen = screen; }
    /// Returns the batch to which to add triangles that cover `area`. Valid until the next call.
    Batch& FindOrAddBatch(const DrawOrder& order, const DrawStyle& style, Rect area);
    /// Moves all batches to the queue, in order.
    void MoveTo(DrawQueue& queue);

  private:
    struct Cells {
        int firstRow, lastRow;
        uint64_t columns;
    };
    Cells CellsOf(Rect area) const;
    Batch* Find(const DrawOrder& order, const DrawStyle& style, const Cells& cells);

    Rect m_Screen;
    std::vector<Batch> m_Batches;  // reused, to avoid allocations
    size_t m_Count = 0;            // in use
};

}  // namespace engine
