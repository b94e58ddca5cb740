#pragma once

#include "engine_core/Vector.h"

namespace engine {

/// Which part of a picture a mesh shows: converts the mesh's texture coordinates to the picture's.
struct UvTransform {
    Vec2 across{1, 0}, up{0, 1}, start;

    Vec2 At(Vec2 uv) const { return across * uv.x + up * uv.y + start; }
    void Scale(Vec2 by);
    void ScaleFromMiddle(float by);
    void Move(Vec2 by) { start += by; }
    /// Rotates about the picture's centre.
    void Rotate(float degrees);
    /// Applies an offset (x, y) and a scale (z, w), packed as for shaders.
    void Fit(Vec4 offsetAndScale);

    bool operator==(const UvTransform&) const = default;
};

}  // namespace engine
