#pragma once

#include <compare>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/drawing/DrawList.h"

namespace engine {

class Camera;

/// The sorting orders there are, for canvases and renderers alike.
inline constexpr int kLowestSortingOrder = -32768, kHighestSortingOrder = 32767;

/// Where something stands among all else of the frame, compared from the top down. What is equal
/// in everything stays in the order in which it was handed over.
struct DrawOrder {
    const Camera* camera = nullptr;  // by depth; none: over what all cameras show
    int sortingLayer = 0;
    int sortingOrder = 0;
    int queue = 3000;    // of the material
    float distance = 0;  // along the camera's view; far things come first
};

/// Where canvases and renderers meet: they hand over their triangles in Phase::Drawing, in any
/// order, and the frame ends in one sorted DrawList.
class DrawQueue {
  public:
    /// The indices count from the first of `vertices`. Texture coordinates beyond 0..1 repeat the
    /// picture.
    void Add(const DrawOrder& order, const DrawStyle& style, std::span<const Vertex> vertices,
             std::span<const uint32_t> indices);
    /// Appends everything to the list, sorted, and is empty afterwards.
    void MoveTo(DrawList& list);

  private:
    struct Item {
        DrawOrder order;
        DrawStyle style;
        uint32_t firstVertex, vertexCount, firstIndex, indexCount;
    };
    struct Place {
        uint64_t order;
        uint32_t nearness;
        uint32_t item;
        auto operator<=>(const Place&) const = default;
    };
    std::vector<Item> m_Items;
    std::vector<Place> m_Places;
    std::vector<Vertex> m_Vertices;
    std::vector<uint32_t> m_Indices;
};

/// That of the running frame.
DrawQueue& FrameQueue();

}  // namespace engine
