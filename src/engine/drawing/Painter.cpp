/*
 * Paints simple boxes, lines and text for developer tools by adding quads to the frame queue.
 * Everything ends up as four corners with the shared indices and the highest sorting order:
 * Button() is made of Box() and Text(), and Text() of one textured box for each glyph. PaintAll()
 * passes a single Painter to all listeners, which works because it holds no state.
 */
#include "engine/drawing/Painter.h"

#include <algorithm>

#include "engine/device/Input.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Sorting.h"
#include "engine/drawing/Texture.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Callbacks.h"
#include "engine/window/Fonts.h"
#include "engine_core/Utf8.h"

namespace engine {
namespace {

constexpr DrawOrder kInFront{.sortingOrder = kHighestSortingOrder};
// Two triangles that share the diagonal from corner 0 to corner 2. Corners must therefore be given
// in order around the quad.
constexpr uint32_t kQuad[] = {0, 1, 2, 0, 2, 3};
constexpr int kButtonText = 20;

void AddBox(Rect area, Rect uv, std::shared_ptr<const Texture> texture, Colour colour) {
    const uint32_t packed = Packed(colour);
    const Vertex corners[] = {{{area.x, area.y}, {uv.x, uv.y}, packed},
                              {{area.x, area.Top()}, {uv.x, uv.Top()}, packed},
                              {{area.Right(), area.Top()}, {uv.Right(), uv.Top()}, packed},
                              {{area.Right(), area.y}, {uv.Right(), uv.y}, packed}};
    FrameQueue().Add(kInFront, {std::move(texture)}, corners, kQuad);
}

}  // namespace

void Painter::Box(Rect area, Colour colour) {
    AddBox(area, {}, nullptr, colour);
}

void Painter::Line(Vec2 from, Vec2 to, Colour colour, float width) {
    // `side` is `along` turned by 90 degrees, half the width long. From (0, 0) to (10, 0) with
    // width 2 it is (0, 1), so the quad reaches from y = -1 to 1.
    const Vec2 along = Normalized(to - from) * (width / 2), side(-along.y, along.x);
    const uint32_t packed = Packed(colour);
    const Vertex corners[] = {{from - side, {}, packed},
                              {from + side, {}, packed},
                              {to + side, {}, packed},
                              {to - side, {}, packed}};
    FrameQueue().Add(kInFront, {}, corners, kQuad);
}

void Painter::WorldLine(Vec3 from, Vec3 to, Colour colour, float width) {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    const Vec3 a = camera->WorldToScreen(from), b = camera->WorldToScreen(to);
    // A line with one end behind the camera is left out completely, not cut off.
    if (a.z > 0 && b.z > 0) Line(a, b, colour, width);
}

void Painter::Text(Vec2 position, std::string_view text, Colour colour, int size) {
    Font& font = *Font::Standard();
    for (size_t at = 0; at < text.size();) {
        // Moves `at` past the character, which is why the loop has no step of its own.
        const char32_t character = NextCharacter(text, at);
        const Glyph& glyph = font.GlyphOf(character, size, false, false);
        const Rect area{position.x + glyph.area.x, position.y + glyph.area.y, glyph.area.width,
                        glyph.area.height};
        // A glyph without a page draws nothing, but the position still advances below.
        if (glyph.page) AddBox(area, glyph.uv, glyph.page, colour);
        // The advance is relative to the font size: 0.5 at size 20 moves 10 pixels.
        position.x += font.Advance(character, false) * static_cast<float>(size);
    }
}

void Painter::PaintAll() {
    Painter painter;
    CallListeners(Hook::Paint, &Component::Paint, painter);
}

bool Painter::Button(Rect area, std::string_view text) {
    const bool isUnder = area.Contains(Input::PointerPosition());
    const float shade = isUnder && Input::PointerHeld() ? 0.5f : 0.25f;
    Box(area, {shade, shade, shade, 0.8f});
    // Places the baseline 7 pixels below the middle, so that the letters look centred. The text is
    // not cut off at the edge of the button.
    Text({area.x + 10, area.Centre().y - 7}, text, kWhite, kButtonText);
    return isUnder && Input::PointerPressed();
}

}  // namespace engine
