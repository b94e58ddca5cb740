/*
 * Checks the range of the random numbers and that a seed repeats them.
 */
#include "engine_core/Random.h"

#include <gtest/gtest.h>

#include <climits>
#include <set>

namespace engine {
namespace {

TEST(Random, CoversExactlyTheRequestedRange) {
    Random::Seed(1);
    std::set<int> drawn;
    for (int i = 0; i < 1000; ++i) drawn.insert(Random::Int(-2, 3));
    // The upper bound is left out, so 3 is not drawn; an empty or reversed range gives the lower
    // bound.
    EXPECT_EQ(drawn, (std::set<int>{-2, -1, 0, 1, 2}));
    EXPECT_EQ(Random::Int(4, 4), 4);
    EXPECT_EQ(Random::Int(4, 1), 4);

    bool below = false, above = false;
    // The span from INT_MIN to INT_MAX does not fit in an int, so both signs must turn up.
    for (int i = 0; i < 100; ++i) {
        (Random::Int(INT_MIN, INT_MAX) < 0 ? below : above) = true;
        const float real = Random::Float(-0.5f, 0.25f);
        EXPECT_TRUE(real >= -0.5f && real <= 0.25f) << real;
    }
    EXPECT_TRUE(below && above);
}

TEST(Random, RepeatsItselfAfterTheSameSeed) {
    Random::Seed(7);
    const int first = Random::Int(0, INT_MAX);
    Random::Seed(7);
    EXPECT_EQ(Random::Int(0, INT_MAX), first);
}

}  // namespace
}  // namespace engine
