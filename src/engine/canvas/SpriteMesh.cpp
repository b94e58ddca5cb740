#include "engine/canvas/SpriteMesh.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/Maths.h"

namespace engine {
namespace {

/// A sprite with this many pixels per unit has one pixel per canvas unit.
constexpr float kReferencePixelsPerUnit = 100;

/// Per axis. If more would fit, the tiles are enlarged, which is not visible at that size.
constexpr int kMaxTiles = 64;

}  // namespace

/// The start and end of the borders and the middle along one axis.
struct SpriteMesh::Bands {
    float position[4];  // canvas units
    float uv[4];
};

/// A clockwise sweep around a pivot, which is a fraction of the area.
struct SpriteMesh::Sweep {
    Vec2 pivot;
    int firstDirection;  // 0 up, 1 right, 2 down, 3 left
    int quarters;
};

SpriteMesh::SpriteMesh(MeshBuilder& mesh, const Sprite* sprite, Rect area, Colour colour)
    : m_Mesh(mesh),
      m_Sprite(sprite),
      m_Area(area),
      m_UV(sprite ? sprite->UV() : Rect{0, 0, 1, 1}),
      m_Colour(colour) {}

float SpriteMesh::UnitsPerPixel(const Sprite& sprite) {
    return sprite.pixelsPerUnit > 0 ? kReferencePixelsPerUnit / sprite.pixelsPerUnit : 1;
}

void SpriteMesh::Simple() {
    m_Mesh.Quad(m_Area, m_UV, m_Colour);
}

SpriteMesh::Bands SpriteMesh::BandsOf(Axis axis) const {
    const bool across = axis == Axis::Horizontal;
    const Vec4& border = m_Sprite->border;
    const float first = across ? border.x : border.y, last = across ? border.z : border.w;
    const float from = across ? m_Area.x : m_Area.y, uvFrom = across ? m_UV.x : m_UV.y;
    const float length = Along(m_Area.Size(), axis), uvLength = Along(m_UV.Size(), axis);
    const float pixels = std::max(Along(m_Sprite->Size(), axis), 1.0f);
    // If the rectangle is too small for both borders, they are scaled down.
    const float borderLength = (first + last) * UnitsPerPixel(*m_Sprite);
    const float scale =
        UnitsPerPixel(*m_Sprite) * (borderLength > length ? length / borderLength : 1);
    return {{from, from + first * scale, from + length - last * scale, from + length},
            {uvFrom, uvFrom + uvLength * first / pixels, uvFrom + uvLength * (1 - last / pixels),
             uvFrom + uvLength}};
}

void SpriteMesh::Sliced() {
    if (!m_Sprite) return Simple();
    const Bands across = BandsOf(Axis::Horizontal), up = BandsOf(Axis::Vertical);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect area{across.position[column], up.position[row],
                            across.position[column + 1] - across.position[column],
                            up.position[row + 1] - up.position[row]};
            if (area.width <= 0 || area.height <= 0) continue;
            m_Mesh.Quad(area,
                        {across.uv[column], up.uv[row], across.uv[column + 1] - across.uv[column],
                         up.uv[row + 1] - up.uv[row]},
                        m_Colour);
        }
}

void SpriteMesh::Tiled() {
    const Vec2 spriteSize = m_Sprite ? m_Sprite->Size() * UnitsPerPixel(*m_Sprite) : Vec2();
    if (spriteSize.x <= 0 || spriteSize.y <= 0) return Simple();
    const Vec2 tile{std::max(spriteSize.x, m_Area.width / kMaxTiles),
                    std::max(spriteSize.y, m_Area.height / kMaxTiles)};
    const int columns = static_cast<int>(std::ceil(m_Area.width / tile.x));
    const int rows = static_cast<int>(std::ceil(m_Area.height / tile.y));
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const Vec2 at{static_cast<float>(column) * tile.x, static_cast<float>(row) * tile.y};
            const float width = std::min(tile.x, m_Area.width - at.x);
            const float height = std::min(tile.y, m_Area.height - at.y);
            m_Mesh.Quad(
                {m_Area.x + at.x, m_Area.y + at.y, width, height},
                {m_UV.x, m_UV.y, m_UV.width * width / tile.x, m_UV.height * height / tile.y},
                m_Colour);
        }
}

int SpriteMesh::Corner(Vec2 fraction) {
    return m_Mesh.Vertex(
        {{m_Area.x + m_Area.width * fraction.x, m_Area.y + m_Area.height * fraction.y},
         {m_UV.x + m_UV.width * fraction.x, m_UV.y + m_UV.height * fraction.y},
         m_Colour});
}

void SpriteMesh::Part(Vec2 from, Vec2 to) {
    const int first = Corner(from);
    Corner({from.x, to.y});
    Corner(to);
    Corner({to.x, from.y});
    m_Mesh.Triangle(first, first + 1, first + 2);
    m_Mesh.Triangle(first + 2, first + 3, first);
}

/// Adds `fraction` of a quarter turn around `pivot`, from the direction `from` towards `to`. The
/// quarter is treated as a square, so that half of it always ends at its far corner.
void SpriteMesh::Sector(Vec2 pivot, Vec2 from, Vec2 to, float fraction) {
    const float slope = std::tan(fraction * kPi / 2);
    const int middle = Corner(pivot), start = Corner(pivot + from);
    if (fraction <= 0.5f) {
        m_Mesh.Triangle(middle, start, Corner(pivot + from + to * slope));
        return;
    }
    const int corner = Corner(pivot + from + to);
    m_Mesh.Triangle(middle, start, corner);
    m_Mesh.Triangle(middle, corner, Corner(pivot + from * (1 / slope) + to));
}

/// Adds a sweep quarter by quarter.
void SpriteMesh::AddSweep(const Sweep& sweep, bool clockwise, float amount) {
    const Vec2 p = sweep.pivot;
    const Vec2 directions[] = {
        {0, 1 - p.y}, {1 - p.x, 0}, {0, -p.y}, {-p.x, 0}};  // clockwise from up
    const int step = clockwise ? 1 : 3;
    int direction = clockwise ? sweep.firstDirection : sweep.firstDirection + sweep.quarters;
    float left = amount * static_cast<float>(sweep.quarters);
    for (; left > 0; left -= 1, direction += step)
        Sector(p, directions[direction % 4], directions[(direction + step) % 4],
               std::min(left, 1.0f));
}

void SpriteMesh::Filled(FillMethod method, int origin, bool clockwise, float amount) {
    if (amount <= 0) return;
    if (amount >= 1) return Simple();
    if (method == FillMethod::Horizontal)
        return origin == 0 ? Part({0, 0}, {amount, 1}) : Part({1 - amount, 0}, {1, 1});
    if (method == FillMethod::Vertical)
        return origin == 0 ? Part({0, 0}, {1, amount}) : Part({0, 1 - amount}, {1, 1});

    // By method and origin, in the order given at FillMethod.
    constexpr Sweep kSweeps[3][4] = {
        {{{0, 0}, 0, 1}, {{0, 1}, 1, 1}, {{1, 1}, 2, 1}, {{1, 0}, 3, 1}},
        {{{0.5f, 0}, 3, 2}, {{0, 0.5f}, 0, 2}, {{0.5f, 1}, 1, 2}, {{1, 0.5f}, 2, 2}},
        {{{0.5f, 0.5f}, 2, 4}, {{0.5f, 0.5f}, 3, 4}, {{0.5f, 0.5f}, 0, 4}, {{0.5f, 0.5f}, 1, 4}}};
    const auto kind = static_cast<size_t>(method) - static_cast<size_t>(FillMethod::Radial90);
    AddSweep(kSweeps[kind][origin & 3], clockwise, amount);
}

}  // namespace engine
