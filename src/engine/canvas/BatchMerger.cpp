/*
 * Sorts incoming triangles into batches that can be drawn together without changing what covers
 * what. Each request is turned into a block of grid cells, which is compared with the cells of
 * recent batches to find one that it may join. The caller appends its vertices and indices to the
 * returned batch. MoveTo() hands the batches over in the order of their creation and starts again
 * at zero.
 */
#include "engine/canvas/BatchMerger.h"

#include <algorithm>

namespace engine {
namespace {

/// How many earlier batches are searched. Canvases alternate between few textures.
constexpr size_t kMaxSearchedBatches = 12;

bool IsSameOrder(const DrawOrder& a, const DrawOrder& b) {
    return a.camera == b.camera && a.sortingLayer == b.sortingLayer &&
           a.sortingOrder == b.sortingOrder && a.queue == b.queue && a.distance == b.distance;
}

}  // namespace

// With a screen 640 wide, an area from x = 100 to 200 covers columns 10 to 20: bits 0 to 20 are
// set first, then those below 10 are removed. Areas beyond the screen are clamped to its outermost
// cells.
BatchMerger::Cells BatchMerger::CellsOf(Rect area) const {
    static constexpr int kLast = 63;
    const auto cell = [](float at, float length) {
        return static_cast<int>(std::clamp<float>(at / length * (kLast + 1), 0, kLast));
    };
    const int left = cell(area.x, m_Screen.width), right = cell(area.Right(), m_Screen.width);
    const uint64_t upToRight = ~uint64_t{0} >> (kLast - right);
    return {cell(area.y, m_Screen.height), cell(area.Top(), m_Screen.height),
            upToRight & ~uint64_t{0} << left};
}

// Goes from the newest batch back. The style is compared before the cells, since triangles
// appended to a batch are drawn after its own and may overlap them.
BatchMerger::Batch* BatchMerger::Find(const DrawOrder& order, const DrawStyle& style,
                                      const Cells& cells) {
    const size_t end = m_Count > kMaxSearchedBatches ? m_Count - kMaxSearchedBatches : 0;
    for (size_t i = m_Count; i > end; --i) {
        Batch& batch = m_Batches[i - 1];
        if (!IsSameOrder(batch.order, order)) return nullptr;
        if (batch.style == style) return &batch;
        // This batch has another style and shares a cell, so the new triangles must come after it
        // and can't join anything earlier.
        for (int row = cells.firstRow; row <= cells.lastRow; ++row)
            if (batch.cells[static_cast<size_t>(row)] & cells.columns) return nullptr;
    }
    return nullptr;
}

BatchMerger::Batch& BatchMerger::FindOrAddBatch(const DrawOrder& order, const DrawStyle& style,
                                                Rect area) {
    const Cells cells = CellsOf(area);
    Batch* batch = Find(order, style, cells);
    if (!batch) {
        // Slots from m_Count on are left from earlier use and keep the memory of their lists.
        // Growing the vector can move all batches, which invalidates references returned before.
        if (m_Count == m_Batches.size()) m_Batches.emplace_back();
        batch = &m_Batches[m_Count++];
        batch->order = order;
        batch->style = style;
        batch->cells = {};
    }
    for (int row = cells.firstRow; row <= cells.lastRow; ++row)
        batch->cells[static_cast<size_t>(row)] |= cells.columns;
    return *batch;
}

void BatchMerger::MoveTo(DrawQueue& queue) {
    for (size_t i = 0; i < m_Count; ++i) {
        Batch& batch = m_Batches[i];
        queue.Add(batch.order, batch.style, batch.vertices, batch.indices);
        // An idle slot keeps no texture. Its lists must be emptied here, as FindOrAddBatch()
        // resets just order, style and cells.
        batch.style.texture = nullptr;
        batch.vertices.clear();
        batch.indices.clear();
    }
    m_Count = 0;
}

}  // namespace engine
