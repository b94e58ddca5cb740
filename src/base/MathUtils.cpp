#include "base/MathUtils.h"

#include <bit>

#include "base/QuaternionD4.h"
#include "base/RotatedRect.h"

namespace MOBA {
namespace {

/// Integer square root of a number below 2^34. The guess is at most 6 % off, and each step squares
/// that error.
int64_t IntegerSqrt(int64_t square) {
    const int half = (std::bit_width(static_cast<uint64_t>(square)) - 1) / 2;
    int64_t root = ((square >> half) + (int64_t{2} << half)) / 3;
    for (int step = 0; step < 2; ++step) root = (root + square / root) / 2;
    return root * root > square ? root - 1 : root;
}

}  // namespace

int64_t MathUtils::SqrtD4(int64_t lNum) {
    constexpr int kMaxIterations = 10;
    if (lNum == 0) return 0;

    const int64_t square = lNum * 10000;
    // Shortcut for distances below 10 m: there the iteration below ends at the integer square root,
    // except for some numbers that are one less than a square.
    if (lNum >= 12 && lNum < 1'000'000) {
        const int64_t integerRoot = IntegerSqrt(square);
        if ((integerRoot + 1) * (integerRoot + 1) != square + 1) return integerRoot;
    }

    int64_t root = 100000;
    for (int count = 1;; ++count) {
        const int64_t next = (square / root + root) / 2;
        const int64_t change = next - root;
        if (next == 0 || count == kMaxIterations || (change >= -1 && change <= 2)) return next;
        root = next;
    }
}

LogicVector3 MathUtils::AngleD4ToDir(int lAngle) {
    QuaternionD4 rotation;
    rotation.FromAngleAxis(static_cast<int>(clampAngleD4(lAngle)), LogicVector3::up);
    return rotation.Rotate(LogicVector3::forward);
}

bool MathUtils::InRect(const LogicVector3& target, const LogicVector3& center,
                       const LogicVector3& faceTo, int width, int height) {
    return RotatedRect(center, faceTo, width, height).Contains(target);
}

}  // namespace MOBA
