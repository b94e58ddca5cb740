/*
 * Builds 4 by 4 transforms and applies them to points, vectors and boxes. TransformVector does the
 * linear part; TransformPoint adds the last column to it, and Project and Box build on
 * TransformPoint. Only Project reads the bottom row, so a perspective matrix needs Project and a
 * division by w.
 */
#include "engine/maths/Matrix.h"

#include "engine/maths/Maths.h"

namespace engine {

// Each scaled axis is rotated by itself and becomes a column, so scale acts first, then rotation,
// then position.
Matrix Matrix::FromPose(Vec3 position, Rotation rotation, Vec3 scale) {
    const Vec3 right = rotation * Vec3(scale.x, 0, 0);
    const Vec3 up = rotation * Vec3(0, scale.y, 0);
    const Vec3 forward = rotation * Vec3(0, 0, scale.z);
    return {{right.x, right.y, right.z, 0, up.x, up.y, up.z, 0, forward.x, forward.y, forward.z, 0,
             position.x, position.y, position.z, 1}};
}

Matrix Matrix::Orthographic(float halfWidth, float halfHeight, float near, float far) {
    Matrix result;
    result.m[0] = 1 / halfWidth;
    result.m[5] = 1 / halfHeight;
    // Depth runs from -1 to 1: near 1 and far 3 give m[10] = 1 and m[14] = -2, so z = 1 maps to -1
    // and z = 3 to 1.
    result.m[10] = 2 / (far - near);
    result.m[14] = -(far + near) / (far - near);
    return result;
}

Matrix Matrix::Perspective(float verticalDegrees, float aspect, float near, float far) {
    const float height = 1 / std::tan(verticalDegrees * kDegreesToRadians / 2);
    Matrix result;
    result.m[0] = height / aspect;
    result.m[5] = height;
    result.m[10] = (far + near) / (far - near);
    // Puts z into w, so the division by w shrinks what is far away. m[15] must then be cleared, as
    // a new matrix is the identity and has 1 there.
    result.m[11] = 1;
    result.m[14] = -2 * far * near / (far - near);
    result.m[15] = 0;
    return result;
}

Vec3 Matrix::TransformPoint(Vec3 point) const {
    return TransformVector(point) + Position();
}

Vec3 Matrix::TransformVector(Vec3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z,
            m[2] * d.x + m[6] * d.y + m[10] * d.z};
}

Vec4 Matrix::Project(Vec3 p) const {
    const Vec3 point = TransformPoint(p);
    return {point.x, point.y, point.z, m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]};
}

Bounds Matrix::Box(const Bounds& bounds) const {
    const Vec3 e = bounds.extents;
    // The absolute values add up the largest offset each axis can contribute, whatever its sign. A
    // cube with extents 1, turned by 45 degrees about y, reaches 0.707 + 0.707 = 1.414 along x.
    const auto reach = [&](int row) {
        return std::abs(m[row]) * e.x + std::abs(m[row + 4]) * e.y + std::abs(m[row + 8]) * e.z;
    };
    return {TransformPoint(bounds.centre), {reach(0), reach(1), reach(2)}};
}

Matrix operator*(const Matrix& a, const Matrix& b) {
    Matrix result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int k = 0; k < 4; ++k) sum += a.m[k * 4 + row] * b.m[column * 4 + k];
            result.m[column * 4 + row] = sum;
        }
    return result;
}

}  // namespace engine
