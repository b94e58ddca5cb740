#pragma once

#include "engine/objects/Component.h"
#include "engine_core/Vector.h"

/// A grid whose columns lean: rows run to the right, the left edge at an angle downwards.
class TestGrid {
  public:
    /// The angle in degrees, the sides of a cell, and how many rows and columns there are.
    TestGrid(float angle, float baseA, float baseB, float row, float line);

    /// The cell of a point. False, and a line in the log, when no row reaches it.
    bool PointToGrid(engine::Vec2 pos, int& x, int& y) const;
    /// The middle of a cell.
    engine::Vec2 GridToPoint(int x, int y) const;

    struct Segment {
        engine::Vec2 a, b;
    };
    Segment CalRowSegment(int row) const;
    Segment CalLineSegment(int line) const;

    static float Cross(engine::Vec2 a, engine::Vec2 b) { return a.x * b.y - a.y * b.x; }
    /// False also when they only touch.
    static bool SegmentsInterPoint(Segment one, Segment other, engine::Vec2& p);

  private:
    float m_GridHeight, m_GridWidth;
    engine::Vec2 m_LeftBottom, m_LeftTop, m_LeftDir;
    float m_BaseA, m_BaseB, m_Row, m_Line;
};

/// Draws the lines of such a grid.
class TestScene : public engine::Component {
  public:
    void FirstFrame() override;

  private:
    void DrawLine(const TestGrid::Segment& segment) const;
};
