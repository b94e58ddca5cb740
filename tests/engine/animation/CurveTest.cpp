/*
 * Checks how curves are read from text and evaluated. Keys are written as time:value, optionally
 * followed by /in/out tangents, and a wrap mode may come first.
 */
#include "engine/animation/Curve.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

Curve Read(std::string_view text) {
    Curve curve;
    EXPECT_TRUE(Curve::Parse(text, curve)) << text;
    return curve;
}

// With smooth easing, a quarter of the way gives 3/16 - 2/64 = 0.15625. Looping turns -0.5 into
// 1.5 on a curve of length 2, hence 7.5; pingPong turns 3.5 into 4 - 3.5 = 0.5, hence 2.5.
TEST(Curve, InterpolatesBetweenKeys) {
    const struct {
        const char* name;
        Curve curve;
        float time, value;
    } cases[] = {
        {"no keys", Curve(), 3, 0},
        {"one key", Read("2:7"), 9, 7},
        {"straight", Read("0:0 2:10 4:0"), 1, 5},
        {"straight beyond a corner", Read("0:0 2:10 4:0"), 3.5f, 2.5f},
        {"eased, a quarter of the way", Curve::EaseInOut(0, 0, 1, 1), 0.25f, 0.15625f},
        // The curve t^3: at t = 2, its value is 8 and its tangent 12.
        {"tangents", Read("0:0/0/0 2:8/12/0"), 0.5f, 0.125f},
        {"tangents of keys far apart", Read("0:0/0/0 2:8/12/0"), 1.5f, 3.375f},
        {"a jump, before", Read("0:0 1:0 1:5 2:5"), 0.999f, 0},
        {"a jump, after", Read("0:0 1:0 1:5 2:5"), 1, 5},
        {"before the first key", Read("1:3 2:4"), 0, 3},
        {"after the last key", Read("1:3 2:4"), 5, 4},
        {"again and again", Read("loop 0:0 2:10"), 5, 5},
        {"again, backwards in time", Read("loop 0:0 2:10"), -0.5f, 7.5f},
        {"there and back", Read("pingPong 0:0 2:10"), 3.5f, 2.5f},
        {"sorted by time", Curve({{2, 10, 5, 0}, {0, 0, 0, 5}}), 1, 5},
    };
    for (const auto& [name, curve, time, value] : cases)
        EXPECT_NEAR(curve.At(time), value, 1e-5f) << name;
}

// Two keys at the same time are a valid jump, but times that decrease are an error in text,
// although the constructor sorts its keys. Tangents come in pairs, and a mode must precede the
// keys.
TEST(Curve, RejectsInvalidText) {
    Curve curve;
    for (const char* text :
         {"1", "0:x", "0:1/2", "1:0 0:0", "0:0 loop 1:1", "often 0:0", "0:0/1/2/3"})
        EXPECT_FALSE(Curve::Parse(text, curve)) << text;
}

}  // namespace
}  // namespace engine
