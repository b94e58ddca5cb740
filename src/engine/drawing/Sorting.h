#pragma once

#include <compare>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

class Camera;

/// The range of sorting orders, for canvases and renderers.
inline constexpr int kLowestSortingOrder = -32768, kHighestSortingOrder = 32767;

/// The place of triangles in the frame's drawing order, compared field by field. Equal ones keep
/// the order in which they were added.
struct DrawOrder {
    const Camera* camera = nullptr;  // by depth; null: in front of all cameras
    int sortingLayer = 0;
    int sortingOrder = 0;
    int queue = 3000;    // of the material
    float distance = 0;  // along the camera's view; the farthest is drawn first
};

/// Collects the triangles of canvases and renderers during Phase::Drawing, in any order, and sorts
/// them into one DrawList.
class DrawQueue {
  public:
    /// Indices are relative to `vertices`. Texture coordinates beyond 0..1 repeat the picture.
    void Add(const DrawOrder& order, const DrawStyle& style, std::span<const Vertex> vertices,
             std::span<const uint32_t> indices);
    /// Appends everything to the list in drawing order, and empties the queue.
    void MoveTo(DrawList& list);

  private:
    struct Item {
        DrawOrder order;
        DrawStyle style;
        uint32_t firstVertex, vertexCount, firstIndex, indexCount;
    };
    struct SortKey {
        uint64_t order;
        uint32_t nearness;
        uint32_t item;
        auto operator<=>(const SortKey&) const = default;
    };
    std::vector<Item> m_Items;
    std::vector<SortKey> m_SortKeys;
    std::vector<Vertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
};

/// The queue of the current frame.
DrawQueue& FrameQueue();

}  // namespace engine
