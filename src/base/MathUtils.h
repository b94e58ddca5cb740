#pragma once

#include <cstdint>

#include "base/MathTables.h"
#include "base/SafeMath.h"

namespace MOBA {

struct LogicVector3;

/// The arithmetic of battles: integers only, so that every device gets the same results.
///
/// D4 numbers are fixed-point: 10000 is 1.0. Angles come in four units, which are never converted
/// implicitly: tenths of a degree (`iAngleD1`), degrees * 10000, radians * 10000 (results of AsinD4
/// and AcosD4), and whole degrees. Odd results, such as SqrtD4(1) being 129, are part of the rules
/// that all clients share: do not fix them.
struct MathUtils {
    static constexpr int64_t kFullTurnD4 = 3600000;

    /// Returns the square root of a D4 number: up to 2 too high from 7 to 10^10, worse outside.
    static int64_t SqrtD4(int64_t lNum);

    static int SinD4(int iAngleD1) {
        const int angle = iAngleD1 % 3600;
        const int sine = LookUpSin(angle < 0 ? -angle : angle);
        return angle < 0 ? -sine : sine;
    }
    static int CosD4(int iAngleD1) { return SinD4(iAngleD1 + 900); }

    /// Both clamp the ratio to 0..10000.
    static int AsinD4(int iValD4) { return MathAsin::tables[Clamp(iValD4, 0, 10000)]; }
    static int AcosD4(int iValD4) { return MathAcos::tables[Clamp(iValD4, 0, 10000)]; }

    static constexpr int Mul(int iVal1, int iVal2) {
        return static_cast<int>(int64_t{iVal1} * iVal2 / 10000);
    }
    static constexpr int LerpD4(int iNum1, int iNum2, int iBlendD4) {
        const int64_t distance = iNum2 - iNum1;
        return static_cast<int>((iBlendD4 * distance + int64_t{iNum1} * 10000) / 10000);
    }

    /// Wraps degrees * 10000 into one turn. A full turn stays a full turn and does not become 0.
    static constexpr int64_t clampAngleD4(int64_t angle) {
        if (angle > kFullTurnD4) return (angle - 1) % kFullTurnD4 + 1;
        if (angle >= 0) return angle;
        const int64_t remainder = angle % kFullTurnD4;
        return remainder < 0 ? remainder + kFullTurnD4 : 0;
    }

    /// The lower bound is checked first: Clamp(5, 10, 0) is 10.
    template <class A, class From, class To>
    static constexpr CommonInt<A, From, To> Clamp(A a, From from, To to) {
        const CommonInt<A, From, To> value = a, low = from, high = to;
        return value < low ? low : value > high ? high : value;
    }
    template <class A, class B>
    static constexpr CommonInt<A, B> Max(A a, B b) {
        const CommonInt<A, B> first = a, second = b;
        return second < first ? first : second;
    }
    template <class A, class B>
    static constexpr CommonInt<A, B> Min(A a, B b) {
        const CommonInt<A, B> first = a, second = b;
        return first < second ? first : second;
    }
    template <class A>
    static constexpr CommonInt<A> Abs(A val) {
        return val < 0 ? -val : val;
    }

    /// Returns the direction on the ground at `lAngle` (degrees * 10000), from +z towards +x.
    static LogicVector3 AngleD4ToDir(int lAngle);

    /// True when `target`, seen from above, lies in the rectangle around `center` that is `height`
    /// long along `faceTo` and `width` wide across it.
    static bool InRect(const LogicVector3& target, const LogicVector3& center,
                       const LogicVector3& faceTo, int width, int height);

  private:
    static int LookUpSin(int angle) {
        if (angle < 900) return MathSin::tables[angle];
        if (angle < 1800) return MathSin::tables[1800 - angle];
        if (angle < 2700) return -MathSin::tables[angle - 1800];
        return -MathSin::tables[3600 - angle];
    }
};

}  // namespace MOBA
