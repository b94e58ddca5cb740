#include "engine/drawing/Tiling.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

/// Tolerance for rounding errors in coordinates that should be 0 or 1.
constexpr float kSlack = 1e-4f;

/// If a picture repeats more often, it would only be noise, and is stretched instead.
constexpr int kMaxRepeats = 256;

using Coordinate = float Vec2::*;

/// A triangle cut by four lines has seven corners at most.
struct Polygon {
    Vertex corners[7];
    int count = 0;

    void Add(const Vertex& corner) { corners[count++] = corner; }
};

Vertex Mix(const Vertex& a, const Vertex& b, float t) {
    return {a.position + (b.position - a.position) * t, a.uv + (b.uv - a.uv) * t,
            Mixed(a.colour, b.colour, t)};
}

/// Returns the part where `side * (coordinate - edge)` is at least 0.
Polygon Cut(const Polygon& polygon, Coordinate coordinate, float edge, float side) {
    Polygon kept;
    for (int i = 0; i < polygon.count; ++i) {
        const Vertex& a = polygon.corners[i];
        const Vertex& b = polygon.corners[(i + 1) % polygon.count];
        const float beyondA = side * (a.uv.*coordinate - edge);
        const float beyondB = side * (b.uv.*coordinate - edge);
        if (beyondA >= 0) kept.Add(a);
        if ((beyondA > 0 && beyondB < 0) || (beyondA < 0 && beyondB > 0))
            kept.Add(Mix(a, b, beyondA / (beyondA - beyondB)));
    }
    return kept;
}

/// Calls `use(piece)` for the part of a polygon in each repeat along one axis, moved to 0..1.
template <class Use>
void ForEachRepeat(const Polygon& polygon, Coordinate coordinate, const Use& use) {
    float low = polygon.corners[0].uv.*coordinate, high = low;
    for (int i = 1; i < polygon.count; ++i) {
        low = std::min(low, polygon.corners[i].uv.*coordinate);
        high = std::max(high, polygon.corners[i].uv.*coordinate);
    }
    const float first = std::floor(low + kSlack);
    const float last = std::max(first, std::ceil(high - kSlack) - 1);
    if (!(last - first < kMaxRepeats)) return use(polygon);
    // Counts in integers, as adding 1 to a very large float does not change it.
    const int more = static_cast<int>(last - first);
    for (int i = 0; i <= more; ++i) {
        const float repeat = first + static_cast<float>(i);
        Polygon piece = polygon;
        if (i > 0) piece = Cut(piece, coordinate, repeat, 1);
        if (i < more) piece = Cut(piece, coordinate, repeat + 1, -1);
        for (int k = 0; k < piece.count; ++k) piece.corners[k].uv.*coordinate -= repeat;
        if (piece.count >= 3) use(piece);
    }
}

}  // namespace

bool NeedsTiling(std::span<const Vertex> vertices) {
    const auto isBeyond = [](float c) { return !(c >= -kSlack && c <= 1 + kSlack); };
    return std::ranges::any_of(vertices, [&](const Vertex& vertex) {
        return isBeyond(vertex.uv.x) || isBeyond(vertex.uv.y);
    });
}

void AppendTiled(std::span<const Vertex> vertices, std::span<const uint32_t> indices,
                 std::vector<Vertex>& outVertices, std::vector<uint32_t>& outIndices) {
    const auto base = outVertices.size();
    const auto append = [&](const Polygon& piece) {
        const auto first = static_cast<uint32_t>(outVertices.size() - base);
        outVertices.insert(outVertices.end(), piece.corners, piece.corners + piece.count);
        for (uint32_t i = 2; i < static_cast<uint32_t>(piece.count); ++i)
            outIndices.insert(outIndices.end(), {first, first + i - 1, first + i});
    };
    for (size_t i = 0; i + 2 < indices.size(); i += 3) {
        Polygon triangle;
        for (size_t corner = 0; corner < 3; ++corner) triangle.Add(vertices[indices[i + corner]]);
        ForEachRepeat(triangle, &Vec2::x,
                      [&](const Polygon& strip) { ForEachRepeat(strip, &Vec2::y, append); });
    }
}

}  // namespace engine
