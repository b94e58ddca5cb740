/*
 * Compares the lookup tables and integer helpers with fixed reference values. Sines are indexed by
 * tenths of a degree, and the inverse functions go from ten-thousandths to ten-thousandths of a
 * radian. Some references differ from the exact mathematical value, so recalculating a table or
 * using a more precise root would fail here. Sums and digests cover the ranges that are too long
 * to list.
 */
#include "base/MathUtils.h"

#include <gtest/gtest.h>

#include <limits>

namespace MOBA {
namespace {

struct Entry {
    int index, value;
};

TEST(MathTables, MatchReferenceValues) {
    // Sines are rounded to the nearest value: 0.2 degrees gives 34.9, stored as 35.
    for (const auto [i, value] : {Entry{0, 0},
                                  {1, 17},
                                  {2, 35},
                                  {3, 52},
                                  {300, 5000},
                                  {450, 7071},
                                  {600, 8660},
                                  {899, 10000},
                                  {900, 10000}})
        EXPECT_EQ(MathSin::tables[i], value) << i;
    // These are cut off instead of rounded: 0.5 gives 5235.98, stored as 5235. The entries for 1,
    // 2 and 4 are one lower than the exact result.
    for (const auto [i, value] : {Entry{0, 0},
                                  {1, 0},
                                  {2, 1},
                                  {3, 3},
                                  {4, 3},
                                  {5, 5},
                                  {5000, 5235},
                                  {7071, 7853},
                                  {9999, 15566},
                                  {10000, 15707}})
        EXPECT_EQ(MathAsin::tables[i], value) << i;
    for (const auto [i, value] : {Entry{0, 15707},
                                  {1, 15706},
                                  {5000, 10471},
                                  {7071, 7854},
                                  {9998, 199},
                                  {9999, 141},
                                  {10000, 0}})
        EXPECT_EQ(MathAcos::tables[i], value) << i;

    int oneShort = 0;
    for (int i = 0; i <= 10000; ++i) {
        // The exact sum of both is a quarter turn, 15707.96. Cutting off both parts can lose one
        // more unit, so the rest is 0 or 1.
        const int rest = 15707 - MathAsin::tables[i] - MathAcos::tables[i];
        ASSERT_TRUE(rest == 0 || rest == 1) << i;
        oneShort += rest;
    }
    // Fixes how many of the 10001 pairs are one short, without listing them.
    EXPECT_EQ(oneShort, 346);
}

TEST(MathUtils, HandlesAnglesOutsideOneTurn) {
    // Angles are reduced to one turn first: 4500 is 450 degrees and equals 90, and -300 equals
    // 330.
    for (const auto [angle, sine] : {Entry{0, 0},
                                     {900, 10000},
                                     {1800, 0},
                                     {2700, -10000},
                                     {3600, 0},
                                     {-300, -5000},
                                     {4500, 10000}})
        EXPECT_EQ(MathUtils::SinD4(angle), sine) << angle;
    for (const auto [angle, cosine] : {Entry{0, 10000}, {900, 0}, {-900, 0}, {1800, -10000}})
        EXPECT_EQ(MathUtils::CosD4(angle), cosine) << angle;
    // Inputs outside 0 to 10000 are limited to that range, so a negative sine counts as 0 and does
    // not give a negative angle.
    EXPECT_EQ(MathUtils::AsinD4(-5), 0);
    EXPECT_EQ(MathUtils::AsinD4(10000), 15707);
    EXPECT_EQ(MathUtils::AcosD4(-5), 15707);
    EXPECT_EQ(MathUtils::AcosD4(20000), 0);

    struct Turn {
        int64_t angle, within;
    };
    // A positive full turn stays 3600000 and does not become 0, while a negative full turn does.
    // Two turns also give 3600000.
    for (const auto [angle, within] :
         {Turn{3600000, 3600000}, {3600001, 1}, {-1, 3599999}, {-3600000, 0}, {7200000, 3600000}})
        EXPECT_EQ(MathUtils::clampAngleD4(angle), within) << angle;
}

TEST(MathUtils, SquareRootMatchesReferenceValues) {
    struct Root {
        int64_t square, root;
    };
    // The exact root is 100 times the root of the integer. It is met around 1.0, but 1 gives 129
    // instead of 100, and 10^12 gives 129619159 instead of 100000000.
    for (const auto [square, root] : {Root{0, 0},
                                      {1, 129},
                                      {4, 206},
                                      {5, 228},
                                      {100, 1000},
                                      {10000, 10000},
                                      {20000, 14142},
                                      {22496, 14998},
                                      {22497, 14999},
                                      {999980, 99999},
                                      {1000040, 100002},
                                      {1000000000000, 129619159},
                                      {int64_t{1} << 59, -90037856659}})
        EXPECT_EQ(MathUtils::SqrtD4(square), root) << square;

    // Covers every input below 110.0 in fixed point. Multiplying by 31 makes the order count, and
    // unsigned overflow is well defined.
    uint64_t digest = 0;
    for (int64_t square = 0; square < 1'100'000; ++square)
        digest = digest * 31 + static_cast<uint64_t>(MathUtils::SqrtD4(square));
    EXPECT_EQ(digest, 378199860653656906u);
}

TEST(MathUtils, FixedPointHelpersTruncateAndClamp) {
    EXPECT_EQ(MathUtils::Mul(15000, 20000), 30000);
    // The product -1 is divided by 10000 and truncated towards zero; a shift to the right would
    // leave -1.
    EXPECT_EQ(MathUtils::Mul(-1, 1), 0);
    EXPECT_EQ(MathUtils::LerpD4(0, 10000, 5000), 5000);
    // A weight of 3333 out of 10000 adds 3.333 to 10, of which 3 remains.
    EXPECT_EQ(MathUtils::LerpD4(10, 20, 3333), 13);
    // The bounds are reversed here. The first bound is tested first, so 5 becomes 10, whereas 20
    // passes it and is cut to 0.
    EXPECT_EQ(MathUtils::Clamp(5, 10, 0), 10);
    EXPECT_EQ(MathUtils::Clamp(20, 10, 0), 0);
    EXPECT_EQ(MathUtils::Clamp(int64_t{1} << 40, 0, 10000), 10000);
    // A plain comparison would convert -1 to a huge unsigned number and return it.
    EXPECT_EQ(MathUtils::Max(-1, 5u), 5);
    EXPECT_EQ(MathUtils::Min(int64_t{-1} << 40, 5), int64_t{-1} << 40);
    constexpr int lowest = std::numeric_limits<int>::min();
    // The lowest int has no positive counterpart, so it comes back unchanged and callers can still
    // receive a negative number.
    EXPECT_EQ(MathUtils::Abs(lowest), lowest);
}

}  // namespace
}  // namespace MOBA
