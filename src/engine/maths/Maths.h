/*
 * Scalar and vector helpers for angle conversion, interpolation, distance and movement. Each Lerp
 * clamps t and passes on to the LerpUnclamped for the same type, so the blending formula stands
 * once for floats and once for class types.
 */
#pragma once

#include <algorithm>
#include <type_traits>

#include "engine_core/Vector.h"

namespace engine {

inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kDegreesToRadians = kPi / 180;
inline constexpr float kRadiansToDegrees = 180 / kPi;

inline float Clamp01(float value) {
    return std::clamp(value, 0.0f, 1.0f);
}

/// Lerp clamps t to 0..1; LerpUnclamped extrapolates beyond the ends.
inline float LerpUnclamped(float a, float b, float t) {
    return a + (b - a) * t;
}
inline float Lerp(float a, float b, float t) {
    return LerpUnclamped(a, b, Clamp01(t));
}
// The constraint leaves plain numbers to the float overload. Without it, LerpUnclamped(1, 2, 0.5f)
// would deduce int here and return 1 instead of 1.5.
template <class Vector>
requires std::is_class_v<Vector> Vector LerpUnclamped(const Vector& a, const Vector& b, float t) {
    return a + (b - a) * t;
}
template <class Vector>
requires std::is_class_v<Vector> Vector Lerp(const Vector& a, const Vector& b, float t) {
    return LerpUnclamped(a, b, Clamp01(t));
}

/// A zero vector stays zero.
Vec2 Normalized(Vec2 vector);
Vec3 Normalized(Vec3 vector);

inline float Distance(Vec3 a, Vec3 b) {
    return (a - b).Length();
}
inline float Distance(Vec2 a, Vec2 b) {
    return (a - b).Length();
}
/// Degrees, 0 to 180.
float Angle(Vec3 a, Vec3 b);
Vec3 MoveTowards(Vec3 from, Vec3 to, float maxDistance);
float MoveTowards(float from, float to, float maxStep);
/// Blends direction and length separately.
Vec3 Slerp(Vec3 a, Vec3 b, float t);

}  // namespace engine
