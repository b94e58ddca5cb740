/*
 * Checks that text is converted to a number or bool only as a whole, and that splitting keeps
 * empty parts.
 */
#include "engine_core/Parse.h"

#include <gtest/gtest.h>

#include <climits>

namespace engine {
namespace {

TEST(Parse, RejectsInvalidOrTrailingText) {
    EXPECT_EQ(ParseInt(" +12\t"), 12);
    EXPECT_EQ(ParseInt("-2147483648"), INT_MIN);
    EXPECT_EQ(ParseLong("2147483648"), 2147483648);
    EXPECT_EQ(ParseFloat(" -1.5e2 "), -150.0f);
    EXPECT_EQ(ParseBool(" tRUE "), true);
    EXPECT_EQ(ParseBool("False"), false);
    // Spaces around a number are allowed, but 2147483648 is one above INT_MAX and must not wrap
    // around.
    for (const char* text : {"", " ", "1x", "1 2", "+-1", "2147483648", "0x10", "1.5"})
        EXPECT_EQ(ParseInt(text), std::nullopt) << text;
    for (const char* text : {"", "1,5", "nan", "inf", "1e99", "."})
        EXPECT_EQ(ParseFloat(text), std::nullopt) << text;
    for (const char* text : {"", "1", "Truee", "yes"})
        EXPECT_EQ(ParseBool(text), std::nullopt) << text;
}

TEST(Split, KeepsEmptyParts) {
    const std::vector<std::string_view> parts{"", "a", "", "b", ""};
    EXPECT_EQ(Split(",a,,b,", ','), parts);
    // Four separators give five parts and none gives one, so the result is not empty.
    EXPECT_EQ(Split("", ','), std::vector<std::string_view>{""});
}

}  // namespace
}  // namespace engine
