#include "engine/maths/Maths.h"

namespace engine {
namespace {

/// Shorter vectors have no reliable direction.
constexpr float kMinLength = 1e-5f;

template <class Vector>
Vector Unit(Vector vector) {
    const float length = vector.Length();
    return length > kMinLength ? vector / length : Vector{};
}

/// Returns any direction perpendicular to a unit vector.
Vec3 Perpendicular(Vec3 unit) {
    return Unit(Cross(unit, std::abs(unit.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0)));
}

}  // namespace

Vec2 Normalized(Vec2 vector) {
    return Unit(vector);
}

Vec3 Normalized(Vec3 vector) {
    return Unit(vector);
}

float Angle(Vec3 a, Vec3 b) {
    // Unlike the arc cosine of the dot product, this is exact for small angles.
    return std::atan2(Cross(a, b).Length(), Dot(a, b)) * kRadiansToDegrees;
}

Vec3 MoveTowards(Vec3 from, Vec3 to, float maxDistance) {
    const Vec3 offset = to - from;
    const float length = offset.Length();
    return length <= maxDistance || length == 0 ? to : from + offset * (maxDistance / length);
}

float MoveTowards(float from, float to, float maxStep) {
    return std::abs(to - from) <= maxStep ? to : from + std::copysign(maxStep, to - from);
}

Vec3 Slerp(Vec3 a, Vec3 b, float t) {
    t = Clamp01(t);
    const float lengthA = a.Length(), lengthB = b.Length();
    if (lengthA < kMinLength || lengthB < kMinLength) return LerpUnclamped(a, b, t);

    const Vec3 from = a / lengthA, to = b / lengthB;
    Vec3 side = to - from * Dot(from, to);
    if (side.Length() < kMinLength) {
        if (Dot(from, to) > 0) return LerpUnclamped(a, b, t);
        side = Perpendicular(from);  // opposite directions: any perpendicular will do
    }
    const float angle = Angle(a, b) * kDegreesToRadians * t;
    const Vec3 direction = from * std::cos(angle) + Unit(side) * std::sin(angle);
    return direction * LerpUnclamped(lengthA, lengthB, t);
}

}  // namespace engine
