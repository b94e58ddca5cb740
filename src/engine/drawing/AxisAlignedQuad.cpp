/*
 * Works out which screen columns an opaque upright rectangle hides completely within a band of
 * rows. ShapeIndexCount first tells whether six indices form such a rectangle; At relies on that,
 * because it looks at three corners only. At splits the rectangle into two independent axes, and
 * HiddenColumns intersects the opaque parts of the texture rows on show and maps them back to the
 * screen. Doubtful pixels count as not hidden.
 */
#include "engine/drawing/AxisAlignedQuad.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {
namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();

/// Minimum size in pixels. Excludes letters, of which there are many.
constexpr double kMinSize = 48;

/// Rectangles that are farther away, or whose texture is shrunk more, are not drawn exactly.
constexpr double kMaxCoordinate = 1e6, kMaxTexelsPerPixel = 256;

/// Larger than the rounding errors of drawing, on the screen and in textures.
constexpr double kRounding = 1.0 / 32;

// The limit comes before the cast because an infinite or huge double has no int value;
// HiddenColumns sends infinities through Showing.
int Pixel(double position) {
    return static_cast<int>(std::clamp(position, -kMaxCoordinate, kMaxCoordinate));
}

bool IsUpright(Vec2 a, Vec2 b, Vec2 c, Vec2 d) {
    return a.x == b.x && b.y == c.y && c.x == d.x && d.y == a.y;
}

}  // namespace

// The ends may come in either order: from 300 to 100 with texels 0 to 50, begin is 100, texel 50
// and perPixel -0.25. Equal ends divide by zero, which IsValid rejects afterwards.
AxisAlignedQuad::Side::Side(double a, double b, double texelA, double texelB)
    : begin(std::min(a, b)),
      end(std::max(a, b)),
      texel(a < b ? texelA : texelB),
      perPixel((texelB - texelA) / (b - a)) {}

bool AxisAlignedQuad::Side::IsValid() const {
    return end - begin >= kMinSize && begin > -kMaxCoordinate && end < kMaxCoordinate &&
           std::abs(perPixel) < kMaxTexelsPerPixel;
}

double AxisAlignedQuad::Side::Blur() const {
    return 0.5 + kRounding + kRounding * std::abs(perPixel);
}

PixelRange AxisAlignedQuad::Side::Showing(double from, double to) const {
    const double a = begin + (from - texel) / perPixel, b = begin + (to - texel) / perPixel;
    return {Pixel(std::ceil(std::min(a, b) - 0.5)), Pixel(std::floor(std::max(a, b) + 0.5))};
}

PixelRange AxisAlignedQuad::Side::Covered() const {
    return {Pixel(std::ceil(begin + kRounding - 0.5)), Pixel(std::floor(end - kRounding + 0.5))};
}

uint32_t ShapeIndexCount(const DrawList& list, const DrawList::Batch& batch, uint32_t index) {
    constexpr uint32_t kTriangle = 3, kRectangle = 6;
    if (index + kRectangle > batch.firstIndex + batch.indexCount) return kTriangle;
    const uint32_t* const corners = &list.Indices()[index];
    // The second triangle has to share corners 0 and 2 with the first: the patterns 0 1 2 2 3 0
    // and 0 1 2 0 2 3 are recognised, other orders count as single triangles.
    const auto findFourth = [&](int c, int d, int a) {
        return corners[c] == corners[2] && corners[a] == corners[0] ? corners + d : nullptr;
    };
    const uint32_t* const fourth = findFourth(3, 4, 5) ? findFourth(3, 4, 5) : findFourth(4, 5, 3);
    if (!fourth) return kTriangle;
    const auto& vertices = list.Vertices();
    const Vertex &a = vertices[corners[0]], &b = vertices[corners[1]], &c = vertices[corners[2]],
                 &d = vertices[*fourth];
    // Four unrelated colours would blend differently in the two triangles; a gradient along one
    // axis does not.
    const bool isEven = (a.colour == b.colour && c.colour == d.colour) ||
                        (a.colour == d.colour && b.colour == c.colour);
    return isEven && IsUpright(a.position, b.position, c.position, d.position) &&
                   IsUpright(a.uv, b.uv, c.uv, d.uv)
               ? kRectangle
               : kTriangle;
}

std::optional<AxisAlignedQuad> AxisAlignedQuad::At(const DrawList& list,
                                                   const DrawList::Batch& batch, uint32_t index,
                                                   int screenHeight) {
    if (batch.blend != Blend::Alpha) return std::nullopt;
    const auto corner = [&](uint32_t i) -> const Vertex& {
        return list.Vertices()[list.Indices()[index + i]];
    };
    const Vertex &a = corner(0), &b = corner(1), &c = corner(2);
    // The bitwise and leaves 255 in the top byte only if all three corners are fully opaque. The
    // fourth has the colour of corner 0 or 2, as ShapeIndexCount made sure.
    if ((a.colour & b.colour & c.colour) >> 24 != 255) return std::nullopt;

    const Texture* const texture = batch.texture.get();
    const double width = texture ? texture->Width() : 1, height = texture ? texture->Height() : 1;
    const Side across(a.position.x, c.position.x, a.uv.x * width, c.uv.x * width);
    const Side down(screenHeight - a.position.y, screenHeight - c.position.y, (1 - a.uv.y) * height,
                    (1 - c.uv.y) * height);
    if (!across.IsValid() || !down.IsValid()) return std::nullopt;
    // Showing divides by perPixel across, and TexelRows needs at least one row to limit to.
    if (texture && (across.perPixel == 0 || height == 0)) return std::nullopt;
    return AxisAlignedQuad(texture, across, down);
}

PixelRange AxisAlignedQuad::TexelRows(int top, int bottom) const {
    const double a = m_Down.TexelAt(top + 0.5), b = m_Down.TexelAt(bottom - 0.5);
    const int height = m_Texture->Height();
    // Beyond the texture's edges, its outermost rows continue.
    return {std::clamp(Pixel(std::floor(std::min(a, b) - m_Down.Blur())), 0, height - 1),
            std::clamp(Pixel(std::ceil(std::max(a, b) + m_Down.Blur())), 1, height)};
}

PixelRange AxisAlignedQuad::HiddenColumns(int top, int bottom) const {
    const PixelRange covered = m_Across.Covered(), rowsCovered = m_Down.Covered();
    if (top < rowsCovered.first || bottom > rowsCovered.end) return {};
    if (!m_Texture) return covered;
    PixelRange opaque{0, m_Texture->Width()};
    const PixelRange rows = TexelRows(top, bottom);
    for (int y = rows.first; y < rows.end; ++y) {
        const PixelRange& row = m_Texture->RowAt(y).opaque;
        opaque = {std::max(opaque.first, row.first), std::min(opaque.end, row.end)};
        if (opaque.Length() <= 0) return {};
    }
    const double blur = m_Across.Blur();
    // Where the opaque part reaches the texture's edge there is no transparent neighbour to blend
    // in, so only the rectangle's own edge limits it.
    const PixelRange hidden =
        m_Across.Showing(opaque.first == 0 ? -kInfinity : opaque.first + blur,
                         opaque.end == m_Texture->Width() ? kInfinity : opaque.end - blur);
    return {std::max(covered.first, hidden.first), std::min(covered.end, hidden.end)};
}

}  // namespace engine
