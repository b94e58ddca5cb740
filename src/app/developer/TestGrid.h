#pragma once

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// A slanted grid: rows run to the right, columns run down at an angle.
class TestGrid {
  public:
    /// `angle` in degrees; `baseA` and `baseB` are a cell's sides, `row` and `line` the numbers of
    /// rows and columns.
    TestGrid(float angle, float baseA, float baseB, float row, float line);

    /// Finds the cell that contains `pos`. Returns false, and logs it, when `pos` is above, below
    /// or to the left of the grid.
    bool PointToGrid(engine::Vec2 pos, int& x, int& y) const;
    /// Returns the centre of a cell, with x measured from the slanted left edge.
    engine::Vec2 GridToPoint(int x, int y) const;

    struct Segment {
        engine::Vec2 a, b;
    };
    Segment CalRowSegment(int row) const;
    Segment CalLineSegment(int line) const;

    static float Cross(engine::Vec2 a, engine::Vec2 b) { return a.x * b.y - a.y * b.x; }
    /// Returns false also when the segments only touch.
    static bool SegmentsInterPoint(Segment one, Segment other, engine::Vec2& p);

  private:
    float m_GridHeight, m_GridWidth;
    engine::Vec2 m_LeftBottom, m_LeftTop, m_LeftDir;
    float m_BaseA, m_BaseB, m_Row, m_Line;
};

/// Draws the lines of a TestGrid.
class TestScene : public engine::Component {
  public:
    void FirstFrame() override;

  private:
    void DrawLine(const TestGrid::Segment& segment) const;
};
