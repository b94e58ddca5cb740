/*
 * Computes a grid of parallelogram cells and draws its lines in a scene. The constructor derives
 * the row height and the direction of the slanted left edge, and the conversions and line segments
 * build on these. PointToGrid depends on SegmentsInterPoint to find the left edge at the height of
 * a point. TestScene builds one grid on its first frame and creates a line object for each
 * segment.
 */
#include "app/developer/TestGrid.h"

#include <cmath>

#include "engine/drawing/LineRenderer.h"
#include "engine/objects/Object.h"
#include "engine_core/Console.h"

using engine::Vec2;

TestGrid::TestGrid(float angle, float baseA, float baseB, float row, float line)
    : m_BaseA(baseA), m_BaseB(baseB), m_Row(row), m_Line(line) {
    // For 45 degrees and baseB 1.8 a row is sin(45) * 1.8 = 1.27 high. The edge runs down to the
    // right, so y is negative inside the grid.
    const float radians = angle * 3.1415927f / 180;
    m_GridHeight = std::sin(radians) * baseB;
    m_GridWidth = baseA;
    m_LeftDir = {std::cos(radians), -std::sin(radians)};
    m_LeftTop = m_LeftDir * (baseB * row);
}

bool TestGrid::PointToGrid(Vec2 pos, int& x, int& y) const {
    constexpr float kFarLeft = -100000;
    y = -static_cast<int>(pos.y / m_GridHeight);
    Vec2 hit;
    // A horizontal segment from far left to the point crosses the left edge at the point's own
    // height. In the grid of TestScene, (6, -3) hits the edge at x = 3, which gives column 3 / 2.7
    // = 1 and row 3 / 1.27 = 2.
    if (!SegmentsInterPoint({pos + Vec2(kFarLeft, 0), pos}, {m_LeftBottom, m_LeftTop}, hit)) {
        engine::Console::Info("不在格子范围内");
        return false;
    }
    x = static_cast<int>((pos.x - hit.x) / m_GridWidth);
    return true;
}

Vec2 TestGrid::GridToPoint(int x, int y) const {
    return {m_BaseA * static_cast<float>(x) + m_BaseA * 0.5f,
            -(m_GridHeight * static_cast<float>(y) + m_GridHeight * 0.5f)};
}

TestGrid::Segment TestGrid::CalRowSegment(int row) const {
    const Vec2 a = m_LeftBottom + m_LeftDir * (static_cast<float>(row) * m_BaseB);
    return {a, a + Vec2(m_Line * m_BaseA, 0)};
}

TestGrid::Segment TestGrid::CalLineSegment(int line) const {
    const Vec2 a = m_LeftBottom + Vec2(m_BaseA * static_cast<float>(line), 0);
    return {a, a + m_LeftDir * (m_Row * m_BaseB)};
}

bool TestGrid::SegmentsInterPoint(Segment one, Segment other, Vec2& p) {
    const Vec2 along = one.b - one.a, across = other.b - other.a;
    // A product of 0 or more means that both ends of the other segment lie on one side of this
    // line, or that one lies on it. Parallel segments also end here, so the division below never
    // has a zero divisor.
    if (Cross(along, other.a - one.a) * Cross(along, other.b - one.a) >= 0) return false;
    if (Cross(across, one.a - other.a) * Cross(across, one.b - other.a) >= 0) return false;
    p = one.a + along * (Cross(other.a - one.a, across) / Cross(along, across));
    return true;
}

void TestScene::FirstFrame() {
    constexpr int kRows = 4, kLines = 12;
    const TestGrid grid(45, 2.7f, 1.8f, kRows, kLines);
    // Both loops include the end, because 4 rows have 5 border lines and 12 columns have 13.
    for (int row = 0; row <= kRows; ++row) DrawLine(grid.CalRowSegment(row));
    for (int line = 0; line <= kLines; ++line) DrawLine(grid.CalLineSegment(line));
}

void TestScene::DrawLine(const TestGrid::Segment& segment) const {
    auto* line = engine::Object::Create("line")->Add<engine::LineRenderer>();
    line->SetWidth(0.1f);
    line->points = {{segment.a.x, segment.a.y, 0}, {segment.b.x, segment.b.y, 0}};
}
