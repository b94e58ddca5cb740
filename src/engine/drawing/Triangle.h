#pragma once

#include <algorithm>
#include <cstdint>

#include "engine_core/Vector.h"

namespace engine {

/// A value that runs evenly over a triangle. In whole numbers, so that a pixel gets the same one
/// wherever drawing begins.
struct Slope {
    int64_t start, perX, perY;
    int64_t At(int64_t x, int64_t y) const { return start + perX * x + perY * y; }
};

/// Covers the pixels whose middle lies within it. Corners snap to 1/256 pixel, and from there all
/// is exact: neighbours that share an edge leave no gap and cover no pixel twice.
class Triangle {
  public:
    /// In pixels, y downwards.
    Triangle(Vec2 a, Vec2 b, Vec2 c);

    /// From what it is at the three corners.
    Slope Between(double a, double b, double c) const;

    /// Covers the other half, too, of the parallelogram in which `b` lies between `a` and `c`.
    void AddOtherHalf();
    /// Leaves out the pixels where it is below `least` or above `most`. Twice at most.
    void Keep(const Slope& value, int64_t least, int64_t most);

    /// Its rows run from `Top` to before `Bottom`; without an area it has none.
    int Top() const { return m_Top; }
    int Bottom() const { return m_Bottom; }
    void GoToRow(int row);
    /// Leaves of the pixels first..last of the row those that are covered, and goes on to the next.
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
        // How many pixels lie between the row's first one and the side, and what is left of one.
        int64_t pixels = 0, rest = 0, pixelsPerRow = 0, restPerRow = 0;
        int64_t restsOfAPixel = 1;

        void NextRow(int64_t& first, int64_t& last) {
            if (isLeft)
                first = std::max(first, -pixels);
            else
                last = std::min(last, pixels);
            pixels += pixelsPerRow;
            rest += restPerRow;
            if (rest < restsOfAPixel) return;
            rest -= restsOfAPixel;
            ++pixels;
        }
    };
    /// It keeps the pixels of a row where `inside` is at least 0.
    static Side SideAt(const Slope& inside, int row);
    /// The line between two corners.
    Slope Edge(Point from, Point to) const;

    Point m_A, m_B, m_C;
    int64_t m_Size = 0;  // twice the area; below 0 when the corners run anticlockwise
    int m_Top = 0, m_Bottom = 0;
    // Its own three or four, and what else cuts it off. `m_Inside` is at least 0 on the side that
    // is kept.
    static constexpr int kMostSides = 8;
    int m_SideCount = 3;
    Slope m_Inside[kMostSides];
    Side m_Sides[kMostSides];
};

}  // namespace engine
