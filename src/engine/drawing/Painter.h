#pragma once

#include <string_view>

#include "engine/maths/Colour.h"
#include "engine/maths/Rect.h"
#include "engine_core/Vector.h"

namespace engine {

/// Draws on top of everything else for one frame, for developer tools in Component::Paint.
/// Positions are in screen pixels from the lower left.
class Painter {
  public:
    void Box(Rect area, Colour colour);
    void Line(Vec2 from, Vec2 to, Colour colour, float width = 2);
    /// Draws a line in the world, as seen by the main camera; nothing without one.
    void WorldLine(Vec3 from, Vec3 to, Colour colour, float width = 2);
    /// Draws one line of text. `position` is the left end of its baseline.
    void Text(Vec2 position, std::string_view text, Colour colour = kWhite, int size = 20);
    /// Draws a button. True in the frame in which it is pressed.
    bool Button(Rect area, std::string_view text);

    /// For the frame loop.
    static void PaintAll();
};

}  // namespace engine
