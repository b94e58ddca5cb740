#include "base/MathUtils.h"

#include "base/QuaternionD4.h"

namespace MOBA {

int64_t MathUtils::SqrtD4(int64_t lNum) {
    constexpr int kEstimates = 10;
    if (lNum == 0) return 0;

    const int64_t square = lNum * 10000;
    int64_t root = 100000;
    for (int count = 1;; ++count) {
        const int64_t next = (square / root + root) / 2;
        const int64_t change = next - root;
        if (next == 0 || count == kEstimates || (change >= -1 && change <= 2)) return next;
        root = next;
    }
}

LogicVector3 MathUtils::AngleD4ToDir(int lAngle) {
    QuaternionD4 turn;
    turn.FromAngleAxis(static_cast<int>(clampAngleD4(lAngle)), LogicVector3::up);
    return turn.Rotate(LogicVector3::forward);
}

bool MathUtils::InRect(const LogicVector3& target, const LogicVector3& center,
                       const LogicVector3& faceTo, int width, int height) {
    const int cosine = Abs(LogicVector3::DotD4(LogicVector3::forward, faceTo));
    const int sine = static_cast<int>(SqrtD4(10000 - int64_t{cosine} * cosine / 10000));
    const int64_t cosA = faceTo.z >= 1 ? cosine : -cosine;
    const int64_t sinA = faceTo.x >= 1 ? Abs(sine) : -Abs(sine);

    struct Corner {
        int x, z;
    };
    const auto corner = [&](int x, int z) {
        return Corner{center.x + static_cast<int>((x * cosA + z * sinA) / 10000),
                      center.z + static_cast<int>((z * cosA - x * sinA) / 10000)};
    };
    const int right = width / 2, left = -width / 2, front = height / 2, back = -height / 2;
    const Corner corners[] = {corner(left, front), corner(right, front), corner(right, back),
                              corner(left, back)};

    // A ray from the target crosses the outline an odd number of times when it starts inside.
    bool inside = false;
    Corner before = corners[3];
    for (const Corner& here : corners) {
        if ((here.z > target.z) != (before.z > target.z)) {
            const int64_t rise = int64_t{target.z - here.z} * (before.x - here.x);
            if (target.x < rise / (before.z - here.z) + here.x) inside = !inside;
        }
        before = here;
    }
    return inside;
}

}  // namespace MOBA
