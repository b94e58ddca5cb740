/*
 * Pins down the results of the integer vector and quaternion maths, in which 10000 stands for 1.0.
 * Many expected values are slightly off the exact answer, because products and quotients are
 * truncated; those deviations are part of the behaviour under test. Units of angles differ between
 * functions: Rotate takes tenths of a degree, while the quaternions and AngleD4ToDir take
 * ten-thousandths.
 */
#include "base/LogicVector3.h"

#include <gtest/gtest.h>

#include "base/QuaternionD4.h"
#include "engine_core/Vector.h"

namespace MOBA {

// GoogleTest finds PrintTo through the namespace of the argument's type, so these two have to be
// in MOBA and not in the unnamed namespace.
static void PrintTo(const LogicVector3& v, std::ostream* out) {
    *out << v.ToString();
}
static void PrintTo(const QuaternionD4& q, std::ostream* out) {
    *out << q.x << ' ' << q.y << ' ' << q.z << ' ' << q.w;
}

namespace {

constexpr LogicVector3 forward = LogicVector3::forward, right = LogicVector3::right,
                       up = LogicVector3::up;

// Takes a copy, since NormalizeD4 works in place; this allows use within an expression.
LogicVector3 Normalized(LogicVector3 v) {
    v.NormalizeD4();
    return v;
}
LogicVector3 Rotated(LogicVector3 v, int angle) {
    v.Rotate(angle);
    return v;
}

TEST(LogicVector3, LengthUsesTheFixedPointSquareRoot) {
    EXPECT_EQ(LogicVector3(3000, 4000, 0).magnitudeD4(), 5000);
    EXPECT_EQ(LogicVector3::one.magnitudeD4(), 17320);
    // The squared length is divided by 10000 before the root: 99 * 99 = 9801 becomes 0, while 100
    // * 100 becomes 1, whose fixed-point root is 129.
    EXPECT_EQ(LogicVector3(99, 0, 0).magnitudeD4(), 0);
    EXPECT_EQ(LogicVector3(100, 0, 0).magnitudeD4(), 129);

    EXPECT_EQ(Normalized({3000, 4000, 0}), LogicVector3(6000, 8000, 0));
    // The length counts as 129, so 100 * 10000 / 129 gives 7751 instead of 10000. The vector in
    // the next case has length 0 and stays unchanged.
    EXPECT_EQ(Normalized({100, 0, 0}), LogicVector3(7751, 0, 0));
    EXPECT_EQ(Normalized({1, 0, 0}), LogicVector3(1, 0, 0));
}

TEST(LogicVector3, ProductsAreTruncatedToFixedPoint) {
    constexpr LogicVector3 thirds(3333, 3333, 3333);
    // Each product is truncated before adding: 3333 * 3333 / 10000 is 1110, and three of them make
    // 3330. Adding first would give 3332.
    EXPECT_EQ(LogicVector3::DotD4(thirds, thirds), 3330);
    EXPECT_EQ(LogicVector3::CrossD4(right, up), forward);
    EXPECT_EQ(up.CrossD4(right), LogicVector3(0, 0, -10000));
    // Division truncates towards zero, so -7 / 2 is -3, and dividing by 0 yields the zero vector.
    EXPECT_EQ(LogicVector3(7, -7, 9) / 2, LogicVector3(3, -3, 4));
    EXPECT_EQ(LogicVector3(7, -7, 9) / 0, LogicVector3::zero);
    // Only the low 32 bits of the result remain, so a factor of 2^32 + 5 acts like 5.
    EXPECT_EQ(LogicVector3(1, 2, -3) * ((int64_t{1} << 32) + 5), LogicVector3(5, 10, -15));
    EXPECT_EQ(Rotated(right, 900), forward);
    EXPECT_EQ(Rotated(right, 450), LogicVector3(7071, 0, 7071));
    LogicVector3 scaled(30000, -5, 200000000);
    // -5 * 1.5 = -7.5 is cut to -7. The last part has an intermediate product of 3 * 10^12, which
    // needs 64 bits.
    EXPECT_EQ(scaled.ProductD4(15000), LogicVector3(45000, -7, 300000000));
}

TEST(LogicVector3, ConvertsToFloatAndBack) {
    EXPECT_TRUE(ExactlyEqual(LogicVector3(15000, -1, 0).ToFloat(), {1.5f, -0.0001f, 0}));
    // -0.00019 is -1.9 in fixed point and is cut to -1; 1e9 is too large and is limited to the
    // highest int.
    EXPECT_EQ(LogicVector3::FromFloat({1.5f, -0.00019f, 1e9f}),
              LogicVector3(15000, -1, 2147483647));
    EXPECT_EQ(LogicVector3(3000, -4000, 0).ToString(),
              "[LogicVector3:x=3000, y=-4000, z=0, magnitudeD4=5000]");
}

TEST(QuaternionD4, RotatesDirections) {
    QuaternionD4 quarter;
    quarter.FromAngleAxis(900000, up);
    // The real part comes first in the constructor: a turn by 90 degrees has the cosine and sine
    // of 45 degrees.
    EXPECT_EQ(quarter, QuaternionD4(7071, 0, 7071, 0));
    EXPECT_EQ(quarter * forward, LogicVector3(9999, 0, 2));
    // The operator and RotateVec round differently, here 2 against 1 in z, so replacing one with
    // the other changes results.
    EXPECT_EQ(QuaternionD4Extension::RotateVec(quarter, forward), LogicVector3(9999, 0, 1));
    EXPECT_EQ(quarter * quarter, QuaternionD4(0, 0, 9999, 0));

    const QuaternionD4 identity(10000, 0, 0, 0);
    EXPECT_EQ(QuaternionD4::AngularDistance(identity, quarter), 90);
    // The distance is in whole degrees. 0.7071 squared twice falls just short of 1, so even equal
    // rotations can be 1 apart.
    EXPECT_EQ(QuaternionD4::AngularDistance(quarter, quarter), 1);
    // Halfway is a turn by 45 degrees, exactly 0.9239 and 0.3827, so the interpolated value is
    // normalised, with a small rounding error.
    EXPECT_EQ(QuaternionD4::Lerp(identity, quarter, 5000), QuaternionD4(9240, 0, 3826, 0));
    EXPECT_EQ(QuaternionD4::Normalize({}), QuaternionD4());
}

TEST(QuaternionD4, FindsTheShortestRotation) {
    struct Case {
        LogicVector3 from, to;
        QuaternionD4 turn;
    };
    // Opposite directions have no unique axis. These cases fix the choice: the y axis for forward
    // and the z axis for right.
    for (const auto& [from, to, turn] : {Case{forward, right, {7071, 0, 7071, 0}},
                                         {forward, forward, {10000, 0, 0, 0}},
                                         {forward, {0, 0, -10000}, {0, 0, -10000, 0}},
                                         {right, {-10000, 0, 0}, {0, 0, 0, -10000}}})
        EXPECT_EQ(from.getRotationTo(to), turn) << to.ToString();
}

TEST(MathUtils, TurnsAnglesIntoDirections) {
    struct Direction {
        int angle;
        LogicVector3 direction;
    };
    // Angle 0 is forward and positive angles turn towards the right. Rotate goes the other way:
    // 900 turns right into forward.
    for (const auto& [angle, direction] : {Direction{0, {0, 0, 10000}},
                                           {450000, {7071, 0, 7072}},
                                           {900000, {9999, 0, 2}},
                                           {1800000, {0, 0, -10000}},
                                           {-900000, {-9999, 0, 2}},
                                           {3600000, {0, 0, 10000}}})
        EXPECT_EQ(MathUtils::AngleD4ToDir(angle), direction) << angle;
}

TEST(MathUtils, DetectsPointsInsideRotatedRectangle) {
    struct Case {
        LogicVector3 target, faceTo;
        bool inside;
    };
    // The rectangle is 20000 wide and 40000 long around its centre. Its lower edges belong to it
    // and its upper ones do not: x = -10000 is inside, x = 10000 is outside. Height is ignored,
    // and facing right puts the long side along x.
    for (const auto& [target, faceTo, inside] : {Case{{0, 0, 0}, forward, true},
                                                 {{-10000, 500, 0}, forward, true},
                                                 {{0, 0, -20000}, forward, true},
                                                 {{0, 0, 19999}, forward, true},
                                                 {{10000, 0, 0}, forward, false},
                                                 {{0, 0, 20000}, forward, false},
                                                 {{19999, 0, 0}, right, true},
                                                 {{0, 0, 19999}, right, false}})
        EXPECT_EQ(MathUtils::InRect(target, LogicVector3::zero, faceTo, 20000, 40000), inside)
            << target.ToString();
}

}  // namespace
}  // namespace MOBA
