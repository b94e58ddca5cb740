#pragma once

#include <array>

#include "engine/maths/Rect.h"
#include "engine/maths/Rotation.h"
#include "engine_core/Vector.h"

namespace engine {

/// 4 by 4, column-major: m[column * 4 + row]. Points are columns, so in `a * b` b acts first.
struct Matrix {
    std::array<float, 16> m = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix FromPose(Vec3 position, Rotation rotation, Vec3 scale);
    // Projections for a camera that looks along +z. The right edge, the upper edge and the far
    // plane map to 1.
    static Matrix Orthographic(float halfWidth, float halfHeight, float near, float far);
    static Matrix Perspective(float verticalDegrees, float aspect, float near, float far);

    Vec3 TransformPoint(Vec3 point) const;    // affine
    Vec3 TransformVector(Vec3 vector) const;  // without the translation
    Vec4 Project(Vec3 point) const;
    /// Returns the axis-aligned box around the transformed box; for affine matrices.
    Bounds Box(const Bounds& bounds) const;
    Vec3 Position() const { return {m[12], m[13], m[14]}; }

    friend Matrix operator*(const Matrix& a, const Matrix& b);
};

}  // namespace engine
