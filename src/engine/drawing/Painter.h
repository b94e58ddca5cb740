#pragma once

#include <string_view>

#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine_core/Vector.h"

namespace engine {

/// Draws over everything else, for one frame: what developer tools show in Component::Paint.
/// Places are pixels from the lower left of the screen.
class Painter {
  public:
    void Box(Rect area, Colour colour);
    void Line(Vec2 from, Vec2 to, Colour colour, float width = 2);
    /// In the world, as the main camera sees it; nothing without one.
    void WorldLine(Vec3 from, Vec3 to, Colour colour, float width = 2);
    /// One line of text that begins at `place`, on its baseline.
    void Text(Vec2 place, std::string_view text, Colour colour = kWhite, int size = 20);
    /// True in the frame in which it is pressed.
    bool Button(Rect area, std::string_view text);

    /// For the frame loop.
    static void LetAllPaint();
};

}  // namespace engine
