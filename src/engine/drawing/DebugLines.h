#pragma once

#include "engine/maths/Colour.h"
#include "engine_core/Vector.h"

namespace engine {

/// Lines in the world over everything else, for one frame. Unlike a Painter it takes them at any
/// time and from any code.
class DebugLines {
  public:
    /// Of the lines that follow; white at first.
    static void SetColour(Colour colour);
    static void Line(Vec3 from, Vec3 to);
    /// Its three great circles.
    static void Sphere(Vec3 centre, float radius);

    /// For the frame loop.
    static void Paint();
};

}  // namespace engine
