/*
 * Holds the vector maths that needs the sine table or a square root, plus conversions to floats,
 * text and a hash. Scaling to length 10000 is the base step: getRotationTo() normalises copies of
 * both directions, then builds a quaternion from their dot and cross products.
 */
#include "base/LogicVector3.h"

#include "base/QuaternionD4.h"
#include "engine_core/Vector.h"

namespace MOBA {

// A positive angle turns +z towards -x, the reverse of AngleD4ToDir(): 900 takes (0, 0, 10000) to
// (-10000, 0, 0).
void LogicVector3::Rotate(int tenthsOfDegree) {
    const int64_t cosine = MathUtils::CosD4(tenthsOfDegree);
    const int64_t sine = MathUtils::SinD4(tenthsOfDegree);
    *this = {static_cast<int>((x * cosine - z * sine) / 10000), y,
             static_cast<int>((x * sine + z * cosine) / 10000)};
}

void LogicVector3::NormalizeD4() {
    const int length = magnitudeD4();
    if (length == 0) return;
    const auto scaled = [length](int64_t k) { return static_cast<int>(k * 10000 / length); };
    *this = {scaled(x), scaled(y), scaled(z)};
}

QuaternionD4 LogicVector3::getRotationTo(const LogicVector3& dest) const {
    LogicVector3 from = *this, to = dest;
    from.NormalizeD4();
    to.NormalizeD4();
    const int cosine = DotD4(from, to);
    if (cosine >= 10000) return {10000, 0, 0, 0};

    QuaternionD4 rotation;
    if (cosine <= -10000) {  // opposite: half a turn about any perpendicular axis
        LogicVector3 axis = right.CrossD4(*this);
        if (axis.magnitudeD4() < 100) axis = up.CrossD4(*this);
        axis.NormalizeD4();
        rotation.FromAngleAxis(1800000, axis);
        return rotation;
    }
    // The root is twice the cosine of half the angle, so dividing the cross product by it leaves
    // the sine of that half. At a right angle cosine is 0 and root 14142, and the axis part and w
    // both become 7071.
    const int64_t root = MathUtils::SqrtD4(2 * int64_t{cosine} + 20000);
    const LogicVector3 axis = from.CrossD4(to);
    rotation.Set(axis.x, axis.y, axis.z, 0);
    rotation.product(Div(100000000, root));
    rotation.w = static_cast<int>(root * 5000 / 10000);
    rotation.normalise();
    return rotation;
}

LogicVector3 LogicVector3::FromFloat(const engine::Vec3& v) {
    return {ToInt(v.x * 10000.0f), ToInt(v.y * 10000.0f), ToInt(v.z * 10000.0f)};
}

engine::Vec3 LogicVector3::ToFloat() const {
    return {static_cast<float>(x) / 10000.0f, static_cast<float>(y) / 10000.0f,
            static_cast<float>(z) / 10000.0f};
}

std::string LogicVector3::ToString() const {
    return "[LogicVector3:x=" + std::to_string(x) + ", y=" + std::to_string(y) +
           ", z=" + std::to_string(z) + ", magnitudeD4=" + std::to_string(magnitudeD4()) + "]";
}

size_t LogicVector3::GetHashCode() const {
    uint32_t hash = 0;
    // Multiplying after each component makes their order count.
    for (const int32_t k : {x, y, z}) hash = (hash ^ static_cast<uint32_t>(k)) * 0x9E3779B1u;
    return hash ^ hash >> 15;
}

}  // namespace MOBA
