#pragma once

#include <cstdint>

#include "base/LogicVector3.h"

namespace MOBA {

/// A rotation in D4 numbers; the identity is (0, 0, 0, 10000). Mind the order of the arguments: the
/// constructor takes w first, Set() takes it last.
struct QuaternionD4 {
    int32_t x = 0, y = 0, z = 0, w = 0;

    /// Rotate this vector to get the direction of a rotation.
    static constexpr LogicVector3 DefaultDir = LogicVector3::forward;

    constexpr QuaternionD4() = default;
    constexpr QuaternionD4(int _w, int _x, int _y, int _z) : x(_x), y(_y), z(_z), w(_w) {}
    constexpr void Set(int inX, int inY, int inZ, int inW) { *this = {inW, inX, inY, inZ}; }

    friend QuaternionD4 operator*(const QuaternionD4& a, const QuaternionD4& b);
    friend LogicVector3 operator*(const QuaternionD4& q, const LogicVector3& v) {
        return q.Rotate(v);
    }
    friend constexpr bool operator==(const QuaternionD4&, const QuaternionD4&) = default;

    /// For directions only: from a length of about 107000 on, the 32-bit products overflow.
    /// QuaternionD4Extension::RotateVec rotates vectors of any length.
    LogicVector3 Rotate(const LogicVector3& v) const;
    /// Sets this to the rotation by `AngleD4` (degrees * 10000) about an axis of length 10000.
    void FromAngleAxis(int AngleD4, const LogicVector3& rkAxis);

    static int64_t Dot(const QuaternionD4& q1, const QuaternionD4& q2);
    static int64_t SqrMagnitude(const QuaternionD4& q) { return Dot(q, q); }
    static int64_t Magnitude(const QuaternionD4& q) { return MathUtils::SqrtD4(SqrMagnitude(q)); }
    int64_t Norm() const { return SqrMagnitude(*this); }

    /// Both scale to length 10000, but round differently. normalise() returns the previous Norm().
    static QuaternionD4 Normalize(const QuaternionD4& q);
    int normalise();

    void product(int64_t flagD4);
    static QuaternionD4 Lerp(const QuaternionD4& q1, const QuaternionD4& q2, int t);
    /// Returns the angle in whole degrees. Rounding may make it 1 between equal rotations.
    static int AngularDistance(const QuaternionD4& lhs, const QuaternionD4& rhs);
};

struct QuaternionD4Extension {
    /// Rotates a vector of any length; may differ from `rotation.Rotate(point)` in the last digits.
    static LogicVector3 RotateVec(const QuaternionD4& rotation, const LogicVector3& point);
};

}  // namespace MOBA
