#include "engine/drawing/Triangle.h"

#include <cmath>

namespace engine {
namespace {

constexpr int64_t kSubpixels = 256, kHalf = kSubpixels / 2;

int64_t FloorDivide(int64_t value, int64_t divisor) {
    const int64_t quotient = value / divisor;
    return quotient - (value % divisor < 0);
}

/// Returns the first pixel whose centre lies at or after this place.
int PixelFrom(int64_t subpixels) {
    return static_cast<int>(FloorDivide(subpixels + kHalf - 1, kSubpixels));
}

/// Corners farther away than this are invalid, and would overflow the products below.
bool IsValid(Vec2 corner) {
    constexpr float kMaxCoordinate = 4e6f;
    return std::abs(corner.x) < kMaxCoordinate && std::abs(corner.y) < kMaxCoordinate;
}

}  // namespace

Triangle::Point Triangle::Snap(Vec2 corner) {
    return {std::llround(corner.x * kSubpixels), std::llround(corner.y * kSubpixels)};
}

Triangle::Triangle(Vec2 a, Vec2 b, Vec2 c) {
    if (!IsValid(a) || !IsValid(b) || !IsValid(c)) return;
    m_A = Snap(a), m_B = Snap(b), m_C = Snap(c);
    m_Size = (m_A.y - m_B.y) * (m_C.x - m_A.x) + (m_B.x - m_A.x) * (m_C.y - m_A.y);
    if (m_Size == 0) return;
    m_Top = PixelFrom(std::min({m_A.y, m_B.y, m_C.y}));
    m_Bottom = PixelFrom(std::max({m_A.y, m_B.y, m_C.y}));
    m_Inside[0] = Edge(m_A, m_B);
    m_Inside[1] = Edge(m_B, m_C);
    m_Inside[2] = Edge(m_C, m_A);
}

void Triangle::ExtendToParallelogram() {
    if (m_Size == 0) return;
    const Point d{m_A.x + m_C.x - m_B.x, m_A.y + m_C.y - m_B.y};
    m_Top = std::min(m_Top, PixelFrom(d.y));
    m_Bottom = std::max(m_Bottom, PixelFrom(d.y));
    m_Inside[2] = Edge(m_C, d);
    m_Inside[m_SideCount++] = Edge(d, m_A);
}

Slope Triangle::SlopeOf(double a, double b, double c) const {
    const auto slope = [&](int64_t ofB, int64_t ofC) {
        const double sum = (b - a) * static_cast<double>(ofB) + (c - a) * static_cast<double>(ofC);
        return sum * kSubpixels / static_cast<double>(m_Size);
    };
    const double perX = slope(m_C.y - m_A.y, m_A.y - m_B.y);
    const double perY = slope(m_A.x - m_C.x, m_B.x - m_A.x);
    // With these limits, values stay within 64 bits even at the farthest corner.
    constexpr double kMaxValue = 1e18, kMaxSlope = 2e12;
    if (!(std::abs(a) < kMaxValue)) return {0, 0, 0};
    // The triangle is too thin to contain many pixels, or a value is NaN.
    if (!(std::abs(perX) + std::abs(perY) < kMaxSlope)) return {static_cast<int64_t>(a), 0, 0};
    const double toPixel0 =
        perX * static_cast<double>(kHalf - m_A.x) + perY * static_cast<double>(kHalf - m_A.y);
    return {static_cast<int64_t>(a + toPixel0 / kSubpixels), static_cast<int64_t>(perX),
            static_cast<int64_t>(perY)};
}

void Triangle::Clip(const Slope& value, int64_t min, int64_t max) {
    m_Inside[m_SideCount++] = {value.start - min, value.perX, value.perY};
    m_Inside[m_SideCount++] = {max - value.start, -value.perX, -value.perY};
}

void Triangle::GoToRow(int row) {
    for (int i = 0; i < m_SideCount; ++i) m_Sides[i] = SideAt(m_Inside[i], row);
}

/// A horizontal edge lets all pixels through; m_Top and m_Bottom limit the rows.
Slope Triangle::Edge(Point from, Point to) const {
    const int64_t perX = m_Size > 0 ? from.y - to.y : to.y - from.y;
    const int64_t perY = m_Size > 0 ? to.x - from.x : from.x - to.x;
    // A pixel centre exactly on the line belongs to the triangle on the right.
    return {perX * (kHalf - from.x) + perY * (kHalf - from.y) - (perX < 0), perX * kSubpixels,
            perY * kSubpixels};
}

Triangle::Side Triangle::SideAt(const Slope& inside, int row) {
    Side side;
    side.isLeft = inside.perX >= 0;
    side.denominator = std::max<int64_t>(std::abs(inside.perX), 1);
    const int64_t atStart = inside.At(0, row);
    side.pixels = FloorDivide(atStart, side.denominator);
    side.remainder = atStart - side.pixels * side.denominator;
    side.pixelsPerRow = FloorDivide(inside.perY, side.denominator);
    side.remainderPerRow = inside.perY - side.pixelsPerRow * side.denominator;
    return side;
}

}  // namespace engine
