#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/drawing/Sorting.h"

namespace engine {

/// Leaves few batches of many graphics: triangles may join an earlier batch of their style when
/// nothing that was added since touches them. So all pictures of a list become one batch and all
/// its texts another.
class BatchMerger {
  public:
    struct Batch {
        DrawOrder order;
        DrawStyle style;
        std::vector<Vertex> vertices;
        std::vector<uint32_t> indices;
        /// The part of the screen it covers, in cells; one number a row, one bit a column.
        std::array<uint64_t, 64> cells;
    };

    void SetScreen(Rect screen) { m_Screen = screen; }
    /// Where to append triangles that cover `area`. Good until the next call.
    Batch& For(const DrawOrder& order, const DrawStyle& style, Rect area);
    /// Hands everything over, in order.
    void MoveTo(DrawQueue& queue);

  private:
    struct Cells {
        int firstRow, lastRow;
        uint64_t columns;
    };
    Cells CellsOf(Rect area) const;
    Batch* Find(const DrawOrder& order, const DrawStyle& style, const Cells& cells);

    Rect m_Screen;
    std::vector<Batch> m_Batches;  // kept for their memory
    size_t m_Count = 0;            // in use
};

}  // namespace engine
