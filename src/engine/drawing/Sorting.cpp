/*
 * Gathers triangles in shared vertex and index arrays, with one Item for each Add that records its
 * ranges. MoveTo sorts small keys instead of the items, then hands the ranges to the DrawList in
 * key order. It clears the arrays but keeps their memory, so the next frame can fill them without
 * allocating again.
 */
#include "engine/drawing/Sorting.h"

#include <algorithm>
#include <bit>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Tiling.h"

namespace engine {
namespace {

/// Returns 16 bits of a sort key.
uint64_t Bits(int value, int lowest) {
    // Subtracting in 64 bits cannot overflow, and the clamp keeps a value out of the neighbouring
    // fields of the key. A sorting order of 5 becomes 32773.
    return static_cast<uint64_t>(
        std::clamp(static_cast<int64_t>(value) - lowest, int64_t{0}, int64_t{0xffff}));
}

uint64_t IndexOf(const Camera* camera) {
    const auto& cameras = Camera::All();
    // A camera that is not found gets the number of cameras, and so sorts after the last one.
    return static_cast<uint64_t>(std::ranges::find(cameras, camera) - cameras.begin());
}

/// Returns a key that increases as the distance decreases. The bits of non-negative floats sort
/// like their values.
uint32_t Nearness(float distance) {
    const auto bits = std::bit_cast<uint32_t>(distance + 0.0f);  // -0 becomes 0
    constexpr uint32_t kSign = 0x80000000;
    // Inverting makes larger distances smaller: 1 becomes 0x407fffff and 2 becomes 0x3fffffff.
    // Negative distances keep their sign bit, so they come after all others, and their bits
    // already grow as they move further below zero.
    return bits & kSign ? bits : ~(bits | kSign);
}

}  // namespace

void DrawQueue::Add(const DrawOrder& order, const DrawStyle& style,
                    std::span<const Vertex> vertices, std::span<const uint32_t> indices) {
    if (indices.empty()) return;
    const auto firstVertex = static_cast<uint32_t>(m_Vertices.size());
    const auto firstIndex = static_cast<uint32_t>(m_Indices.size());
    if (style.texture && NeedsTiling(vertices)) {
        AppendTiled(vertices, indices, m_Vertices, m_Indices);
    } else {
        m_Vertices.insert(m_Vertices.end(), vertices.begin(), vertices.end());
        // The indices stay relative to this item's own vertices, as MoveTo passes on just that
        // part of the array.
        m_Indices.insert(m_Indices.end(), indices.begin(), indices.end());
    }
    // The counts come from how far the arrays have grown, because tiling can append other numbers
    // than were passed in.
    m_Items.push_back({order, style, firstVertex,
                       static_cast<uint32_t>(m_Vertices.size()) - firstVertex, firstIndex,
                       static_cast<uint32_t>(m_Indices.size()) - firstIndex});
}

void DrawQueue::MoveTo(DrawList& list) {
    m_SortKeys.clear();
    for (const Item& item : m_Items) {
        const DrawOrder& order = item.order;
        const uint64_t key = IndexOf(order.camera) << 48 | Bits(order.sortingLayer, -1) << 32 |
                             Bits(order.sortingOrder, kLowestSortingOrder) << 16 |
                             Bits(order.queue, 0);
        // The position in m_Items is compared last. It keeps equal items in the order of their
        // addition, which the sort alone does not promise.
        m_SortKeys.push_back(
            {key, Nearness(order.distance), static_cast<uint32_t>(m_SortKeys.size())});
    }
    std::ranges::sort(m_SortKeys);
    for (const SortKey& sortKey : m_SortKeys) {
        const Item& item = m_Items[sortKey.item];
        list.Add(item.style, std::span(m_Vertices).subspan(item.firstVertex, item.vertexCount),
                 std::span(m_Indices).subspan(item.firstIndex, item.indexCount));
    }
    m_Items.clear();
    m_Vertices.clear();
    m_Indices.clear();
}

DrawQueue& FrameQueue() {
    static auto* const queue = new DrawQueue;
    return *queue;
}

}  // namespace engine
