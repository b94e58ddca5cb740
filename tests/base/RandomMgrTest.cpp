/*
 * Pins the exact numbers that a seed yields, so that a change to the generator's arithmetic shows
 * up as a failed comparison.
 */
#include "base/RandomMgr.h"

#include <gtest/gtest.h>

#include <limits>
#include <vector>

namespace MOBA {
namespace {

using Draws = std::vector<int>;

Draws DrawsOf(int seed) {
    RandomMgr random;
    random.OnInit(seed);
    Draws draws(4);
    for (int& draw : draws) draw = random.GenerateRandomNumber();
    return draws;
}

// Seeds 1, 0, -1 and the lowest int share one sequence, and 12345 shares its own with -12345, so
// the sign of a seed makes no difference here.
TEST(RandomMgr, MatchesReferenceSequences) {
    for (const int seed : {1, 0, -1, std::numeric_limits<int>::min()})
        EXPECT_EQ(DrawsOf(seed), (Draws{893351816, 197493099, 1624379149, 1137522503}));
    for (const int seed : {12345, -12345})
        EXPECT_EQ(DrawsOf(seed), (Draws{1982386332, 715426902, 424962143, 2038867620}));
    // The one seed that starts with a 0, and then goes on like seed 1.
    EXPECT_EQ(DrawsOf(2147483647), (Draws{0, 893351816, 197493099, 1624379149}));
}

TEST(RandomMgr, SetSeedRestartsTheSequence) {
    RandomMgr random;
    random.SetSeed(12345);
    random.RandomInt(1, 6);
    random.SetSeed(12345);
    Draws rolls;
    // The upper bound is included: a 6 is among the expected rolls.
    for (int i = 0; i < 8; ++i) rolls.push_back(random.RandomInt(1, 6));
    EXPECT_EQ(rolls, (Draws{1, 1, 6, 1, 4, 5, 1, 4}));
}

TEST(RandomMgr, DrawsNothingForAnEmptyRange) {
    RandomMgr random;
    random.SetSeed(1);
    EXPECT_EQ(random.RandomInt(5, 5), 5);
    // A range without a second value returns its lower bound.
    EXPECT_EQ(random.RandomInt(5, 3), 5);
    constexpr int lowest = std::numeric_limits<int>::min();
    EXPECT_EQ(random.RandomInt(lowest, std::numeric_limits<int>::max()), lowest);
    // This is the first number of seed 1, which shows that none of the three calls above used up a
    // draw.
    EXPECT_EQ(random.GenerateRandomNumber(), 893351816);
}

}  // namespace
}  // namespace MOBA
