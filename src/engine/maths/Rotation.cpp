/*
 * Makes unit quaternions from angles, axes or directions, combines and blends them, and turns them
 * back into angles. FromAngleAxis, FromAxes and Slerp finish in Unit, which restores length 1.
 * Look goes through FromAxes, or through FromTo when forward and up give no right direction.
 * Turning a point and comparing two rotations rely on length 1 and do not restore it.
 */
#include "engine/maths/Rotation.h"

#include "engine/maths/Maths.h"

namespace engine {
namespace {

/// When the cosine of the pitch is below this, the direction is so close to straight up or down
/// that yaw and roll turn about the same axis and cannot be told apart.
constexpr double kGimbalLock = 1e-3;

// Four zeros have no direction to keep and become the identity, which also avoids a division by
// zero.
Rotation Unit(double x, double y, double z, double w) {
    const double length = std::sqrt(x * x + y * y + z * z + w * w);
    if (length == 0) return {};
    return {static_cast<float>(x / length), static_cast<float>(y / length),
            static_cast<float>(z / length), static_cast<float>(w / length)};
}

float Dot(Rotation a, Rotation b) {
    return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
}

/// Returns degrees in [0, 360).
float ToPositiveDegrees(double radians) {
    const auto degrees = static_cast<float>(radians * 180 / M_PI);
    const float turned = degrees < 0 ? degrees + 360 : degrees;
    // A tiny negative angle such as -1e-9 rounds to exactly 360 when 360 is added in float, which
    // would break the half-open range.
    return turned >= 360 ? 0 : turned;
}

/// Returns the rotation whose right, up and forward are these unit vectors.
Rotation FromAxes(Vec3 r, Vec3 u, Vec3 f) {
    // Starts from the largest component, to avoid dividing by almost zero.
    if (r.x + u.y + f.z > 0) return Unit(u.z - f.y, f.x - r.z, r.y - u.x, 1 + r.x + u.y + f.z);
    // Each argument is 4 times a component times the one the branch starts from. Here that is x: 1
    // + r.x - u.y - f.z is 4xx and r.y + u.x is 4xy. Unit divides the shared factor out.
    if (r.x > u.y && r.x > f.z) return Unit(1 + r.x - u.y - f.z, r.y + u.x, f.x + r.z, u.z - f.y);
    if (u.y > f.z) return Unit(r.y + u.x, 1 + u.y - r.x - f.z, u.z + f.y, f.x - r.z);
    return Unit(f.x + r.z, u.z + f.y, 1 + f.z - r.x - u.y, r.y - u.x);
}

}  // namespace

// The product yaw * pitch * roll, written out for speed: animations rotate thousands of objects
// every frame.
Rotation Rotation::FromEuler(Vec3 degrees) {
    // Converts to radians and halves in one step, as quaternions hold the sine and cosine of half
    // the angle. A yaw of 90 alone gives y = w = 0.707.
    constexpr double kHalf = M_PI / 360;
    const double sx = std::sin(degrees.x * kHalf), cx = std::cos(degrees.x * kHalf);
    const double sy = std::sin(degrees.y * kHalf), cy = std::cos(degrees.y * kHalf);
    const double sz = std::sin(degrees.z * kHalf), cz = std::cos(degrees.z * kHalf);
    return {static_cast<float>(cy * sx * cz + sy * cx * sz),
            static_cast<float>(sy * cx * cz - cy * sx * sz),
            static_cast<float>(cy * cx * sz - sy * sx * cz),
            static_cast<float>(cy * cx * cz + sy * sx * sz)};
}

Rotation Rotation::FromAngleAxis(float degrees, Vec3 axis) {
    const Vec3 unit = Normalized(axis);
    if (unit.SquaredLength() == 0) return {};
    const double half = degrees * M_PI / 360;
    const double sine = std::sin(half);
    return Unit(unit.x * sine, unit.y * sine, unit.z * sine, std::cos(half));
}

Rotation Rotation::FromTo(Vec3 from, Vec3 to) {
    const Vec3 a = Normalized(from), b = Normalized(to);
    Vec3 axis = Cross(a, b);
    // The cross product vanishes for equal and for opposite directions, and also when an input is
    // zero. The dot product tells these apart: only opposite directions go on, to a half turn.
    if (axis.Length() < kNearlyEqual) {
        if (engine::Dot(a, b) >= 0) return {};
        // Any axis perpendicular to a will do for a half turn. The x axis is crossed with a unless
        // a lies nearly along it, where the product would vanish again.
        axis = Cross(a, std::abs(a.x) < 0.9f ? Vec3(1, 0, 0) : Vec3(0, 1, 0));
    }
    return FromAngleAxis(Angle(a, b), axis);
}

Rotation Rotation::Look(Vec3 forward, Vec3 up) {
    const Vec3 f = Normalized(forward);
    if (f.SquaredLength() == 0) return {};
    // Only the plane of up and f matters: up is rebuilt from f and right below, so the argument
    // need not be perpendicular to forward.
    const Vec3 right = Normalized(Cross(up, f));
    if (right.SquaredLength() == 0) return FromTo({0, 0, 1}, f);
    return FromAxes(right, Cross(f, right), f);
}

Vec3 Rotation::Euler() const {
    const double qx = x, qy = y, qz = z, qw = w;
    const double rightY = 2 * (qx * qy + qw * qz);
    const double upY = 1 - 2 * (qx * qx + qz * qz);
    const double forwardY = 2 * (qy * qz - qw * qx);
    const double level = std::hypot(rightY, upY);  // the cosine of the pitch
    // level is never negative, so pitch lies between -90 and 90 before wrapping; -30 comes out as
    // 330.
    const double pitch = std::atan2(-forwardY, level);
    if (level < kGimbalLock) {
        const double rightX = 1 - 2 * (qy * qy + qz * qz), rightZ = 2 * (qx * qz - qw * qy);
        // forwardX, forwardZ, rightY and upY all approach zero here, so yaw is read from the right
        // axis instead. With roll taken as 0, that axis is (cos yaw, 0, -sin yaw).
        return {ToPositiveDegrees(pitch), ToPositiveDegrees(std::atan2(-rightZ, rightX)), 0};
    }
    const double forwardX = 2 * (qx * qz + qw * qy), forwardZ = 1 - 2 * (qx * qx + qy * qy);
    return {ToPositiveDegrees(pitch), ToPositiveDegrees(std::atan2(forwardX, forwardZ)),
            ToPositiveDegrees(std::atan2(rightY, upY))};
}

Rotation operator*(Rotation a, Rotation b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
            a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
            a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
            a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(Rotation rotation, Vec3 point) {
    const Vec3 axis(rotation.x, rotation.y, rotation.z);
    // Expands the product rotation * point * inverse into two cross products, which holds only for
    // a rotation of length 1.
    const Vec3 turned = Cross(axis, point) * 2;
    return point + turned * rotation.w + Cross(axis, turned);
}

bool operator==(Rotation a, Rotation b) {
    // A quaternion and its negative are the same rotation, hence the absolute value. The dot
    // product is the cosine of half the angle between them, so the tolerance is about 0.16
    // degrees.
    return std::abs(Dot(a, b)) > 1 - 1e-6f;
}

Rotation Normalized(Rotation r) {
    return Unit(r.x, r.y, r.z, r.w);
}

Rotation Slerp(Rotation a, Rotation b, float t) {
    t = Clamp01(t);
    const float cosine = Dot(a, b);
    const float side = cosine < 0 ? -1.0f : 1.0f;  // the shorter way round
    // Rounding can lift the cosine just above 1, for which acos returns NaN.
    const float angle = std::acos(std::min(std::abs(cosine), 1.0f));
    float fromA = 1 - t, fromB = t;
    // Below this angle the division by its sine becomes unreliable, and the linear weights already
    // set are close enough.
    if (angle > 1e-3f) {
        fromA = std::sin(angle * (1 - t)) / std::sin(angle);
        fromB = std::sin(angle * t) / std::sin(angle);
    }
    fromB *= side;
    return Unit(a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
                a.w * fromA + b.w * fromB);
}

float AngleBetween(Rotation a, Rotation b) {
    const Rotation difference = a.Inverse() * b;
    // The absolute w picks the shorter way: a difference of 270 degrees has w = -0.707 and gives
    // 90.
    return 2 *
           std::atan2(Vec3(difference.x, difference.y, difference.z).Length(),
                      std::abs(difference.w)) *
           kRadiansToDegrees;
}

}  // namespace engine
