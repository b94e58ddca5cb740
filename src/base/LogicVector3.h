#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

#include "base/MathUtils.h"

namespace engine {
struct Vec3;
}

namespace MOBA {

struct QuaternionD4;

/// A position or a direction in a battle: three D4 numbers (10000 is 1.0). On the map x and z
/// span the ground and y is the height. A direction is 10000 long.
///
/// Do not change which products are 32 or 64 bits wide, or where results are truncated. That
/// decides the last digit, and with it whether two devices play the same battle.
struct LogicVector3 {
    int32_t x = 0, y = 0, z = 0;

    static const LogicVector3 forward, right, down, up, zero, one;

    constexpr LogicVector3() = default;
    constexpr LogicVector3(int x, int y, int z) : x(x), y(y), z(z) {}

    friend constexpr LogicVector3 operator+(const LogicVector3& a, const LogicVector3& b) {
        return {a.x + b.x, a.y + b.y, a.z + b.z};
    }
    friend constexpr LogicVector3 operator-(const LogicVector3& a, const LogicVector3& b) {
        return {a.x - b.x, a.y - b.y, a.z - b.z};
    }
    /// Multiplies without D4 rescaling: `v * 10000` is ten thousand times as long. See ProductD4.
    friend constexpr LogicVector3 operator*(const LogicVector3& a, int64_t k) {
        const int low = static_cast<int>(k);
        return {a.x * low, a.y * low, a.z * low};
    }
    friend constexpr LogicVector3 operator/(const LogicVector3& a, int k) {
        return {Div(a.x, k), Div(a.y, k), Div(a.z, k)};
    }
    constexpr LogicVector3& operator+=(const LogicVector3& b) { return *this = *this + b; }
    constexpr LogicVector3& operator-=(const LogicVector3& b) { return *this = *this - b; }
    friend constexpr bool operator==(const LogicVector3&, const LogicVector3&) = default;

    static constexpr int DotD4(const LogicVector3& a, const LogicVector3& b) {
        return MathUtils::Mul(a.x, b.x) + MathUtils::Mul(a.y, b.y) + MathUtils::Mul(a.z, b.z);
    }
    static constexpr LogicVector3 CrossD4(const LogicVector3& a, const LogicVector3& b) {
        return {DifferenceD4(a.y, b.z, a.z, b.y), DifferenceD4(a.z, b.x, a.x, b.z),
                DifferenceD4(a.x, b.y, a.y, b.x)};
    }
    constexpr LogicVector3 CrossD4(const LogicVector3& b) const { return CrossD4(*this, b); }
    static constexpr LogicVector3 LerpD4(const LogicVector3& a, const LogicVector3& b,
                                         int iBlendD4) {
        return {MathUtils::LerpD4(a.x, b.x, iBlendD4), MathUtils::LerpD4(a.y, b.y, iBlendD4),
                MathUtils::LerpD4(a.z, b.z, iBlendD4)};
    }

    /// Scales this vector by a D4 factor and returns it.
    constexpr LogicVector3& ProductD4(int val) {
        return *this = {MathUtils::Mul(x, val), MathUtils::Mul(y, val), MathUtils::Mul(z, val)};
    }
    /// Turns this vector about the vertical axis.
    void Rotate(int tenthsOfDegree);
    /// Scales this vector to length 10000; a zero vector stays as it is.
    void NormalizeD4();

    constexpr int64_t magnitudeSq() const {
        return int64_t{x} * x + int64_t{y} * y + int64_t{z} * z;
    }
    int magnitudeD4() const { return static_cast<int>(MathUtils::SqrtD4(magnitudeSq() / 10000)); }

    /// Returns the shortest rotation from this direction to `dest`.
    QuaternionD4 getRotationTo(const LogicVector3& dest) const;

    static LogicVector3 FromFloat(const engine::Vec3& v);
    engine::Vec3 ToFloat() const;
    std::string ToString() const;
    size_t GetHashCode() const;

  private:
    static constexpr int DifferenceD4(int a, int b, int c, int d) {
        return static_cast<int>((int64_t{a} * b - int64_t{c} * d) / 10000);
    }
};

inline constexpr LogicVector3 LogicVector3::forward{0, 0, 10000};
inline constexpr LogicVector3 LogicVector3::right{10000, 0, 0};
inline constexpr LogicVector3 LogicVector3::down{0, -10000, 0};
inline constexpr LogicVector3 LogicVector3::up{0, 10000, 0};
inline constexpr LogicVector3 LogicVector3::zero{0, 0, 0};
inline constexpr LogicVector3 LogicVector3::one{10000, 10000, 10000};

}  // namespace MOBA

template <>
struct std::hash<MOBA::LogicVector3> {
    size_t operator()(const MOBA::LogicVector3& v) const { return v.GetHashCode(); }
};
