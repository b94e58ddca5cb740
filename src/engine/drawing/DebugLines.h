#pragma once

#include "engine/maths/Colour.h"
#include "engine_core/Vector.h"

namespace engine {

/// Draws lines in the world on top of everything else, for one frame. Unlike a Painter, it can be
/// used at any time and from any code.
class DebugLines {
  public:
    /// Sets the colour of the following lines; initially white.
    static void SetColour(Colour colour);
    static void Line(Vec3 from, Vec3 to);
    /// Draws three great circles of the sphere.
    static void Sphere(Vec3 centre, float radius);

    /// For the frame loop.
    static void Paint();
};

}  // namespace engine
