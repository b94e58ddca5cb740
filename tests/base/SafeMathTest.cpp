/*
 * Checks that the arithmetic helpers return a defined value where plain C++ division or float
 * conversion would be undefined.
 */
#include "base/SafeMath.h"

#include <gtest/gtest.h>

#include <limits>

namespace {

constexpr int kLowest = std::numeric_limits<int>::min();
constexpr int kHighest = std::numeric_limits<int>::max();
constexpr int64_t kLowestLong = std::numeric_limits<int64_t>::min();

TEST(SafeMath, DivisionByZeroAndOverflowDoNotTrap) {
    EXPECT_EQ(Div(-7, 2), -3);
    EXPECT_EQ(Rem(-7, 2), -1);
    EXPECT_EQ(Div(7, 0), 0);
    EXPECT_EQ(Rem(7, 0), 0);
    EXPECT_EQ(Div(kLowest, -1), kLowest);
    EXPECT_EQ(Rem(kLowest, -1), 0);
    EXPECT_EQ(Div(kLowestLong, -1), kLowestLong);
    // The 64-bit divisor widens the result, so 2147483648 fits; with two ints, as above, the
    // quotient wraps back to the lowest int.
    EXPECT_EQ(Div(kLowest, int64_t{-1}), int64_t{kHighest} + 1);
    EXPECT_EQ(Div(uint8_t{200}, int8_t{-1}), -200);
    // Plain C++ would turn -10 into the unsigned 4294967286 and return 1.
    EXPECT_EQ(Div(-10, 4000000000u), 0);
}

TEST(SafeMath, FloatConversionClampsOutOfRangeValues) {
    EXPECT_EQ(ToInt(-2.99f), -2);
    // This is the largest float below 2147483648, so it must pass through without clamping.
    EXPECT_EQ(ToInt(2147483520.0f), 2147483520);
    EXPECT_EQ(ToInt(3e9f), kHighest);
    EXPECT_EQ(ToInt(2147483647.5), kHighest);
    EXPECT_EQ(ToInt(-3e9f), kLowest);
    EXPECT_EQ(ToInt(-2147483648.0f), kLowest);
    EXPECT_EQ(ToInt(std::numeric_limits<float>::quiet_NaN()), 0);
    EXPECT_EQ(ToInt(-std::numeric_limits<double>::infinity()), kLowest);
    EXPECT_EQ(ToInt<int64_t>(3e9f), 3000000000);
    EXPECT_EQ(ToInt<int64_t>(1e19), std::numeric_limits<int64_t>::max());
}

}  // namespace
