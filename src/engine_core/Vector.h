/*
 * Provides small float vectors that are passed by value, with arithmetic for two and three
 * dimensions and comparison for all three sizes. The binary operators work on their own copy of
 * the left operand through the compound ones, so the caller's vector stays unchanged. Equality
 * comes in two kinds, a tolerant `==` and ExactlyEqual(), and code must choose between them
 * deliberately.
 */
#pragma once

#include <cmath>

namespace engine {

/// Vectors closer together than this compare as equal with `==`, as scenes and screens need.
/// Containers that must find exactly the same value use ExactlyEqual().
inline constexpr float kNearlyEqual = 1e-5f;

struct Vec2 {
    float x = 0, y = 0;

    constexpr Vec2() = default;
    constexpr Vec2(float x, float y) : x(x), y(y) {}

    // Enough for comparing distances, and cheaper than Length() because it needs no square root.
    float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }

    // Both sums are computed from the old components before the assignment, so `v += v` works too.
    Vec2& operator+=(Vec2 b) { return *this = {x + b.x, y + b.y}; }
    Vec2& operator-=(Vec2 b) { return *this = {x - b.x, y - b.y}; }
    Vec2& operator*=(float k) { return *this = {x * k, y * k}; }
    friend Vec2 operator+(Vec2 a, Vec2 b) { return a += b; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return a -= b; }
    friend Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
    friend Vec2 operator*(Vec2 a, float k) { return a *= k; }
    friend Vec2 operator*(float k, Vec2 a) { return a *= k; }
    // Dividing by zero does not trap; with the usual floats it gives infinities or NaN.
    friend Vec2 operator/(Vec2 a, float k) { return {a.x / k, a.y / k}; }
    friend bool operator==(Vec2 a, Vec2 b) {
        // Compares squares to avoid the root. The relation is not transitive: a may equal b and b
        // equal c while a and c differ, so it cannot serve as a key comparison. From 128 upwards
        // neighbouring floats are further apart than the tolerance, so there it is practically
        // exact.
        return (a - b).SquaredLength() < kNearlyEqual * kNearlyEqual;
    }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    // Converts implicitly, with z = 0. As the way back is implicit too, adding a Vec2 to a Vec3 is
    // ambiguous and one side must be converted explicitly.
    constexpr Vec3(Vec2 flat) : x(flat.x), y(flat.y) {}
    // Drops z silently, so a Vec3 passed where a Vec2 is expected loses its depth.
    constexpr operator Vec2() const { return {x, y}; }

    float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }

    Vec3& operator+=(Vec3 b) { return *this = {x + b.x, y + b.y, z + b.z}; }
    Vec3& operator-=(Vec3 b) { return *this = {x - b.x, y - b.y, z - b.z}; }
    Vec3& operator*=(float k) { return *this = {x * k, y * k, z * k}; }
    friend Vec3 operator+(Vec3 a, Vec3 b) { return a += b; }
    friend Vec3 operator-(Vec3 a, Vec3 b) { return a -= b; }
    friend Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
    friend Vec3 operator*(Vec3 a, float k) { return a *= k; }
    friend Vec3 operator*(float k, Vec3 a) { return a *= k; }
    friend Vec3 operator/(Vec3 a, float k) { return {a.x / k, a.y / k, a.z / k}; }
    friend bool operator==(Vec3 a, Vec3 b) {
        return (a - b).SquaredLength() < kNearlyEqual * kNearlyEqual;
    }
};

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;

    constexpr Vec4() = default;
    constexpr Vec4(float x, float y, float z, float w) : x(x), y(y), z(z), w(w) {}

    friend bool operator==(Vec4 a, Vec4 b) {
        const float dx = a.x - b.x, dy = a.y - b.y, dz = a.z - b.z, dw = a.w - b.w;
        return dx * dx + dy * dy + dz * dz + dw * dw < kNearlyEqual * kNearlyEqual;
    }
};

// The dot product of a vector with itself is its SquaredLength().
inline float Dot(Vec2 a, Vec2 b) {
    return a.x * b.x + a.y * b.y;
}
inline float Dot(Vec3 a, Vec3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
// The order matters: x cross y gives z, (0, 0, 1), while y cross x gives (0, 0, -1).
inline Vec3 Cross(Vec3 a, Vec3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

/// Exact comparison of every component, without the tolerance of `==`.
template <class T>
bool ExactlyEqual(const T& a, const T& b) {
    // Serves types whose own `==` is exact. For vectors the overloads below are chosen, since a
    // plain function is preferred to an equally good template.
    return a == b;
}
// 0 and -0 count as equal here, and a vector containing NaN does not even equal itself.
inline bool ExactlyEqual(Vec2 a, Vec2 b) {
    return a.x == b.x && a.y == b.y;
}
inline bool ExactlyEqual(Vec3 a, Vec3 b) {
    return a.x == b.x && a.y == b.y && a.z == b.z;
}
inline bool ExactlyEqual(Vec4 a, Vec4 b) {
    return a.x == b.x && a.y == b.y && a.z == b.z && a.w == b.w;
}

}  // namespace engine
