#pragma once

#include "engine_core/Vector.h"

namespace engine {

/// A rotation in a left-handed world: x right, y up, z forward. In `a * b`, b acts first.
/// Positive yaw turns +z to +x, positive pitch turns +z to -y.
struct Rotation {
    float x = 0, y = 0, z = 0, w = 1;

    /// Turns by yaw (y), then pitch (x), then roll (z), each about the object's own axis.
    static Rotation FromEuler(Vec3 degrees);
    static Rotation FromEuler(float x, float y, float z) { return FromEuler({x, y, z}); }
    static Rotation FromAngleAxis(float degrees, Vec3 axis);
    static Rotation FromTo(Vec3 from, Vec3 to);
    /// Identity when `forward` is zero.
    static Rotation Look(Vec3 forward, Vec3 up = {0, 1, 0});

    /// Each angle is within 0 to 360 degrees. At pitch ±90, yaw and roll cannot be told apart: yaw
    /// holds both, and roll is 0.
    Vec3 Euler() const;
    Rotation Inverse() const { return {-x, -y, -z, w}; }

    friend Rotation operator*(Rotation a, Rotation b);
    friend Vec3 operator*(Rotation rotation, Vec3 point);
    friend bool operator==(Rotation a, Rotation b);
};

inline bool ExactlyEqual(Rotation a, Rotation b) {
    return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
}
/// Restores length 1, from which products of many rotations drift away.
Rotation Normalized(Rotation rotation);
Rotation Slerp(Rotation a, Rotation b, float t);
float AngleBetween(Rotation a, Rotation b);  // degrees, 0 to 180

}  // namespace engine
