/*
 * Collects coloured lines in the world and draws them together at the next Paint, which then
 * empties the list, so lines have to be added anew for each Paint. Each line keeps the colour that
 * was set when it was added; the current colour itself outlasts Paint.
 */
#include "engine/drawing/DebugLines.h"

#include <cmath>
#include <numbers>
#include <vector>

#include "engine/drawing/Painter.h"

namespace engine {
namespace {

struct ColouredLine {
    Vec3 from, to;
    Colour colour;
};

std::vector<ColouredLine> lines;
Colour currentColour = kWhite;

// The two vectors are radii at right angles; 24 straight sides of 15 degrees each make up the
// circle.
void Circle(Vec3 centre, Vec3 one, Vec3 other) {
    constexpr int kSides = 24;
    Vec3 last = centre + one;
    for (int side = 1; side <= kSides; ++side) {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(side) / kSides;
        const Vec3 next = centre + one * std::cos(angle) + other * std::sin(angle);
        DebugLines::Line(last, next);
        last = next;
    }
}

}  // namespace

void DebugLines::SetColour(Colour colour) {
    currentColour = colour;
}

void DebugLines::Line(Vec3 from, Vec3 to) {
    lines.push_back({from, to, currentColour});
}

void DebugLines::Sphere(Vec3 centre, float radius) {
    const Vec3 x(radius, 0, 0), y(0, radius, 0), z(0, 0, radius);
    Circle(centre, x, y);
    Circle(centre, x, z);
    Circle(centre, y, z);
}

void DebugLines::Paint() {
    Painter painter;
    for (const ColouredLine& line : lines) painter.WorldLine(line.from, line.to, line.colour);
    lines.clear();
}

}  // namespace engine
