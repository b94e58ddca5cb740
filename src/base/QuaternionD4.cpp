/*
 * Builds, combines, blends and applies rotations held as integer quaternions. FromAngleAxis()
 * makes one from half the angle; Rotate() and RotateVec() expect a length near 10000, which
 * Normalize() and normalise() restore. Where each formula truncates decides its last digits.
 */
#include "base/QuaternionD4.h"

namespace MOBA {
namespace {

int D4(int64_t product) {
    return static_cast<int>(product / 10000);
}

}  // namespace

// The product applies b first, then a. The 64-bit copies let each sum be truncated once, at the
// end.
QuaternionD4 operator*(const QuaternionD4& a, const QuaternionD4& b) {
    const int64_t x = a.x, y = a.y, z = a.z, w = a.w;
    return {D4(w * b.w - x * b.x - y * b.y - z * b.z), D4(w * b.x + x * b.w + y * b.z - z * b.y),
            D4(w * b.y + y * b.w + z * b.x - x * b.z), D4(w * b.z + z * b.w + x * b.y - y * b.x)};
}

// A quarter turn about up has y = w = 7071 and takes (0, 0, 10000) to (9999, 0, 2), because each
// step truncates.
LogicVector3 QuaternionD4::Rotate(const LogicVector3& v) const {
    const LogicVector3 axis(x, y, z);
    const LogicVector3 across = axis.CrossD4(v);
    return v + across * (w * 20000 / 10000) / 10000 + axis.CrossD4(across) * 20000 / 10000;
}

void QuaternionD4::FromAngleAxis(int AngleD4, const LogicVector3& rkAxis) {
    // One division both halves the angle and changes its unit: 1800000, half a turn, gives 900.
    const int half = AngleD4 / 2000;  // tenths of a degree
    const LogicVector3 axis = rkAxis * MathUtils::SinD4(half) / 10000;
    Set(axis.x, axis.y, axis.z, MathUtils::CosD4(half));
}

int64_t QuaternionD4::Dot(const QuaternionD4& q1, const QuaternionD4& q2) {
    return (int64_t{q1.x} * q2.x + int64_t{q1.y} * q2.y + int64_t{q1.z} * q2.z +
            int64_t{q1.w} * q2.w) /
           10000;
}

QuaternionD4 QuaternionD4::Normalize(const QuaternionD4& q) {
    const int64_t length = Magnitude(q);
    // Divides each component directly, where normalise() first truncates a common factor. A zero
    // quaternion stays zero, since Div() by 0 is 0.
    const auto scaled = [length](int64_t k) { return static_cast<int>(Div(k * 10000, length)); };
    return {scaled(q.w), scaled(q.x), scaled(q.y), scaled(q.z)};
}

int QuaternionD4::normalise() {
    const int64_t norm = Norm();
    product(Div(100000000, MathUtils::SqrtD4(norm)));
    return static_cast<int>(norm);
}

void QuaternionD4::product(int64_t flagD4) {
    *this = {D4(flagD4 * w), D4(flagD4 * x), D4(flagD4 * y), D4(flagD4 * z)};
}

// `t` is a D4 blend and is not clamped: 0 stands for q1, 10000 for q2. A straight mix is shorter
// than its ends, so it is scaled back afterwards.
QuaternionD4 QuaternionD4::Lerp(const QuaternionD4& q1, const QuaternionD4& q2, int t) {
    const int side = Dot(q1, q2) < 0 ? -1 : 1;  // q2 and -q2 are the same rotation: take the nearer
    const auto mixed = [t, side](int a, int b) { return a + (b * side - a) * t / 10000; };
    return Normalize({mixed(q1.w, q2.w), mixed(q1.x, q2.x), mixed(q1.y, q2.y), mixed(q1.z, q2.z)});
}

int QuaternionD4::AngularDistance(const QuaternionD4& lhs, const QuaternionD4& rhs) {
    const int cosine = static_cast<int>(MathUtils::Abs(Dot(lhs, rhs)));
    const int half = MathUtils::AcosD4(MathUtils::Min(10000, cosine));  // in radians * 10000
    // A dot product of 9999 gives a half angle of 141, and 141 * 360 / 31415 is 1 degree.
    return static_cast<int>(int64_t{half} * 2 * 180 / 31415);
}

LogicVector3 QuaternionD4Extension::RotateVec(const QuaternionD4& rotation,
                                              const LogicVector3& point) {
    const auto twice = [](int64_t a, int64_t b) { return a * 2 * b / 10000; };
    const auto [x, y, z, w] = rotation;
    const int64_t xx = twice(x, x), yy = twice(y, y), zz = twice(z, z);
    const int64_t xy = twice(x, y), xz = twice(x, z), yz = twice(y, z);
    const int64_t wx = twice(w, x), wy = twice(w, y), wz = twice(w, z);
    // Each 64-bit term is truncated on its own before the three are added.
    const auto row = [&point](int64_t a, int64_t b, int64_t c) {
        return D4(a * point.x) + D4(b * point.y) + D4(c * point.z);
    };
    return {row(10000 - (yy + zz), xy - wz, xz + wy), row(xy + wz, 10000 - (xx + zz), yz - wx),
            row(xz - wy, yz + wx, 10000 - (xx + yy))};
}

}  // namespace MOBA
