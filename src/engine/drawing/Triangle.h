#pragma once

#include <algorithm>
#include <cstdint>

#include "engine_core/Vector.h"

namespace engine {

/// A value that changes linearly over a triangle. In integers, so that a pixel gets the same value
/// wherever drawing begins.
struct Slope {
    int64_t start, perX, perY;
    int64_t At(int64_t x, int64_t y) const { return start + perX * x + perY * y; }
};

/// Covers the pixels whose centre lies within it. Corners are rounded to 1/256 pixel; from there
/// on, all arithmetic is exact: triangles that share an edge leave no gap and cover no pixel twice.
class Triangle {
  public:
    /// In pixels, y downwards.
    Triangle(Vec2 a, Vec2 b, Vec2 c);

    /// Returns the slope of a value that is given at the three corners.
    Slope SlopeOf(double a, double b, double c) const;

    /// Extends the triangle to the parallelogram in which `b` lies between `a` and `c`.
    void ExtendToParallelogram();
    /// Excludes the pixels where `value` is below `min` or above `max`. Call it at most twice.
    void Clip(const Slope& value, int64_t min, int64_t max);

    /// The triangle covers rows from Top() to before Bottom(); none without an area.
    int Top() const { return m_Top; }
    int Bottom() const { return m_Bottom; }
    void GoToRow(int row);
    /// Reduces first..last to the pixels of the row that are covered, and goes on to the next row.
    void NextRow(int64_t& first, int64_t& last) {
        for (int i = 0; i < m_SideCount; ++i) m_Sides[i].NextRow(first, last);
    }

  private:
    struct Point {
        int64_t x = 0, y = 0;
    };
    static Point Snap(Vec2 corner);

    struct Side {
        bool isLeft = false;
        // Distance from the row's first pixel: pixels + remainder / denominator.
        int64_t pixels = 0, remainder = 0, pixelsPerRow = 0, remainderPerRow = 0;
        int64_t denominator = 1;

        void NextRow(int64_t& first, int64_t& last) {
            if (isLeft)
                first = std::max(first, -pixels);
            else
                last = std::min(last, pixels);
            pixels += pixelsPerRow;
            remainder += remainderPerRow;
            if (remainder < denominator) return;
            remainder -= denominator;
            ++pixels;
        }
    };
    /// Returns the side that keeps the pixels of a row where `inside` is at least 0.
    static Side SideAt(const Slope& inside, int row);
    /// Returns the line between two corners, for m_Inside.
    Slope Edge(Point from, Point to) const;

    Point m_A, m_B, m_C;
    int64_t m_Size = 0;  // twice the area; negative when the corners run anticlockwise
    int m_Top = 0, m_Bottom = 0;
    // Its three or four edges, and the limits set by Clip(). `m_Inside` is at least 0 on the side
    // that is kept.
    static constexpr int kMaxSides = 8;
    int m_SideCount = 3;
    Slope m_Inside[kMaxSides];
    Side m_Sides[kMaxSides];
};

}  // namespace engine
