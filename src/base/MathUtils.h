#pragma once

#include <cstdint>

#include "base/MathTables.h"
#include "base/Numbers.h"

namespace MOBA {

struct LogicVector3;

/// The arithmetic of battles: whole numbers only, so that every device comes to the same result.
///
/// D4 numbers stand for a ten-thousandth of their value (10000 is 1.0). Angles come in four
/// units that are never converted silently: tenths of a degree (`iAngleD1`), degrees * 10000,
/// radians * 10000 (the answers of AsinD4 and AcosD4), and whole degrees. Odd results, such as
/// SqrtD4(1) being 129, are part of the rules that peers share: do not mend them.
struct MathUtils {
    static constexpr int64_t kFullTurnD4 = 3600000;

    /// The square root of a D4 number. At most 2 too high from 7 to 10^10, too high outside.
    static int64_t SqrtD4(int64_t lNum);

    static int SinD4(int iAngleD1) {
        const int angle = iAngleD1 % 3600;
        const int sine = SinOfTurn(angle < 0 ? -angle : angle);
        return angle < 0 ? -sine : sine;
    }
    static int CosD4(int iAngleD1) { return SinD4(iAngleD1 + 900); }

    /// Both take ratios from 0 to 10000; those below 0 count as 0.
    static int AsinD4(int iValD4) { return MathAsin::tables[Clamp(iValD4, 0, 10000)]; }
    static int AcosD4(int iValD4) { return MathAcos::tables[Clamp(iValD4, 0, 10000)]; }

    static constexpr int Mul(int iVal1, int iVal2) {
        return static_cast<int>(int64_t{iVal1} * iVal2 / 10000);
    }
    static constexpr int LerpD4(int iNum1, int iNum2, int iBlendD4) {
        const int64_t distance = iNum2 - iNum1;
        return static_cast<int>((iBlendD4 * distance + int64_t{iNum1} * 10000) / 10000);
    }

    /// Degrees * 10000 within one turn. A full turn stays one and does not become 0.
    static constexpr int64_t clampAngleD4(int64_t angle) {
        if (angle > kFullTurnD4) return (angle - 1) % kFullTurnD4 + 1;
        if (angle >= 0) return angle;
        const int64_t rest = angle % kFullTurnD4;
        return rest < 0 ? rest + kFullTurnD4 : 0;
    }

    /// The lower bound counts first: Clamp(5, 10, 0) is 10.
    template <class A, class From, class To>
    static constexpr Whole<A, From, To> Clamp(A a, From from, To to) {
        const Whole<A, From, To> value = a, low = from, high = to;
        return value < low ? low : value > high ? high : value;
    }
    template <class A, class B>
    static constexpr Whole<A, B> Max(A a, B b) {
        const Whole<A, B> first = a, second = b;
        return second < first ? first : second;
    }
    template <class A, class B>
    static constexpr Whole<A, B> Min(A a, B b) {
        const Whole<A, B> first = a, second = b;
        return first < second ? first : second;
    }
    template <class A>
    static constexpr Whole<A> Abs(A val) {
        return val < 0 ? -val : val;
    }

    /// The direction on the ground that `lAngle` (degrees * 10000) turns to, from +z towards +x.
    static LogicVector3 AngleD4ToDir(int lAngle);

    /// Whether `target` lies, seen from above, in the rectangle around `center` that is `height`
    /// long along `faceTo` and `width` wide across it.
    static bool InRect(const LogicVector3& target, const LogicVector3& center,
                       const LogicVector3& faceTo, int width, int height);

  private:
    static int SinOfTurn(int angle) {
        if (angle < 900) return MathSin::tables[angle];
        if (angle < 1800) return MathSin::tables[1800 - angle];
        if (angle < 2700) return -MathSin::tables[angle - 1800];
        return -MathSin::tables[3600 - angle];
    }
};

}  // namespace MOBA
