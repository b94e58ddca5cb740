/*
 * Value types for flat areas and 3D boxes. Rect stores a corner and a size, Bounds a centre and
 * half sizes; edges and corners are computed on each call, so they cannot go stale.
 */
#pragma once

#include "engine_core/Vector.h"

namespace engine {

/// Lower left corner and size; y grows upwards.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vec2 Centre() const { return {x + width / 2, y + height / 2}; }
    Vec2 Size() const { return {width, height}; }
    // The right and top edges are excluded, so a point on the border between two neighbours lies
    // in only one of them. Likewise, rectangles that merely touch do not overlap.
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < Right() && p.y < Top(); }
    bool Overlaps(const Rect& b) const {
        return x < b.Right() && b.x < Right() && y < b.Top() && b.y < Top();
    }
    Rect Intersection(const Rect& b) const;
    bool operator==(const Rect&) const = default;
};

struct Bounds {
    Vec3 centre, extents;  // extents: half the size

    Vec3 Min() const { return centre - extents; }
    Vec3 Max() const { return centre + extents; }
    void Include(Vec3 point);
};

}  // namespace engine
