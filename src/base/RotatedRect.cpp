/*
 * Turns a centre, a facing and two lengths into four ground corners once, then tests points
 * against that outline, ignoring height.
 */
#include "base/RotatedRect.h"

#include "base/MathUtils.h"

namespace MOBA {

RotatedRect::RotatedRect(const LogicVector3& center, const LogicVector3& faceTo, int width,
                         int height) {
    const int cosine = MathUtils::Abs(LogicVector3::DotD4(LogicVector3::forward, faceTo));
    // The sine comes from z alone, so `faceTo` must be flat and 10000 long; the signs of z and x
    // then pick the quadrant. Facing +x gives cosA 0 and sinA 10000, which puts the front at +x.
    const int sine = static_cast<int>(MathUtils::SqrtD4(10000 - int64_t{cosine} * cosine / 10000));
    const int64_t cosA = faceTo.z >= 1 ? cosine : -cosine;
    const int64_t sinA = faceTo.x >= 1 ? MathUtils::Abs(sine) : -MathUtils::Abs(sine);
    const auto corner = [&](int x, int z) {
        return Corner{center.x + static_cast<int>((x * cosA + z * sinA) / 10000),
                      center.z + static_cast<int>((z * cosA - x * sinA) / 10000)};
    };
    const int right = width / 2, left = -width / 2, front = height / 2, back = -height / 2;
    // Contains() joins neighbours in this order, and the last to the first.
    m_Corners[0] = corner(left, front);
    m_Corners[1] = corner(right, front);
    m_Corners[2] = corner(right, back);
    m_Corners[3] = corner(left, back);
}

/// A ray from the target crosses the outline an odd number of times when it starts inside.
bool RotatedRect::Contains(const LogicVector3& target) const {
    bool inside = false;
    Corner before = m_Corners[3];
    for (const Corner& here : m_Corners) {
        // Skips edges of constant z, so the division below never meets 0. A corner level with the
        // target counts as below it, so two edges meeting there are not miscounted.
        if ((here.z > target.z) != (before.z > target.z)) {
            const int64_t rise = int64_t{target.z - here.z} * (before.x - here.x);
            if (target.x < rise / (before.z - here.z) + here.x) inside = !inside;
        }
        before = here;
    }
    return inside;
}

}  // namespace MOBA
