/*
 * Compares formatted text with the exact text expected, for numbers, strings, enums and a type
 * with a ToString method. Most cases are pairs in a list that ExpectAll goes through, reporting a
 * mismatch without stopping. FormatOrJoin is checked for its choice between filling placeholders
 * and joining the arguments.
 */
#include "engine_core/Format.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>

namespace engine {
namespace {

enum class Team : int32_t { Left, Right };
// This overload gives Team its names. Team(7) has no entry and Unnamed no overload, so both are
// written as numbers.
const EnumNames& NamesOf(Team) {
    static const EnumNames names{{{"Left", 0}, {"Right", 1}}};
    return names;
}
enum class Unnamed : int8_t { Fifth = 5 };

struct Point {
    int x, y;
    std::string ToString() const { return Format("({0}, {1})", x, y); }
};

struct Case {
    std::string text, expected;
};

void ExpectAll(const std::vector<Case>& cases) {
    for (const Case& c : cases) EXPECT_EQ(c.text, c.expected);
}

TEST(Format, WritesEveryKindOfValue) {
    const char* none = nullptr;
    const char field[4] = {'f', 'u', 'l', 'l'};  // a text field without a zero at its end
    ExpectAll({
        {Format("{0} {1} {2}", true, false, 'c'), "True False c"},
        {Format("{0}{1}{2}", int8_t{-5}, uint8_t{200}, INT64_MIN), "-5200-9223372036854775808"},
        {Format("{0} {1} {2}", "a", std::string("b"), std::string_view("c")), "a b c"},
        {Format("[{0}] [{1}]", none, field), "[] [full]"},
        {Format("{0} {1} {2:d} {3}", Team::Right, Team(7), Team::Right, Unnamed::Fifth),
         "Right 7 1 5"},
        {Format("at {0}", Point{3, -4}), "at (3, -4)"},
    });
}

TEST(Format, AppliesFormatSpecifiers) {
    // Zeros go after the sign: -7 with D3 is -007. Hexadecimal follows the size of the argument's
    // type, so -1 is ff as int8_t and ffffffff as int. Width counts characters, not bytes: 潮 gets
    // three spaces to fill four places.
    ExpectAll({
        {Format("{0:D2}:{1:D2}:{2:D2}:{3:D3}:", 1, 2, 5, 500), "01:02:05:500:"},
        {Format("{0:D3} {1:d} {2:D12}", -7, INT_MIN, 1), "-007 -2147483648 000000000001"},
        {Format("{0:x2} {1:x2} {2:X4} {3:x2}", int8_t{-1}, 10, 0xBEEF, -1), "ff 0a BEEF ffffffff"},
        {Format("{0:N1} {1:N1} {2:N1}", 1.2345f, 12345.6f, -1234567), "1.2 12,345.6 -1,234,567.0"},
        {Format("{0:F2} {1:F2} {2:F0} {3:F2}", 0.005, 2, 1e20, 999.995),
         "0.01 2.00 100000000000000000000 1000.00"},
        {Format("[{0,4}] [{1,-4}] [{2,6:F1}] [{3,3}]", 12, "潮", 0.25, "long"),
         "[  12] [潮   ] [   0.3] [long]"},
    });
}

TEST(Format, WritesFractionsWithoutRoundingArtefacts) {
    // 1.05f is stored as about 1.04999995, yet must give 1.1, so rounding has to go by the short
    // decimal value. Halves go away from zero, 1.25 to 1.3, and -0.04 loses its sign when it
    // rounds to zero.
    ExpectAll({
        {Format("{0} {1} {2}", 1.0f, 0.1 + 0.2, 0.07f * 100), "1 0.3 7"},
        {Format("{0:N1} {1:N1} {2:F1}", 1.05f, 1.25, -0.04), "1.1 1.3 0.0"},
        {Format("{0} {1} {2}", 16777216.0f, 0.0001, 123.456f), "16777216 0.0001 123.456"},
        {Format("{0} {1} {2}", 1.5e20, 2.5e-9, NAN), "1.5E+20 2.5E-09 NaN"},
    });
}

TEST(Format, KeepsInvalidPlaceholdersUnchanged) {
    // A placeholder stays as written if its index has no argument, its specifier is unknown or
    // does not suit a fraction, or its width is excessive.
    ExpectAll({
        {Format("{0} {1}", 1), "1 {1}"},
        {Format("{{0}} {{{0}}}", 1), "{0} {1}"},
        {Format("{0:Q} {0:D2000000000} {0,999999} {0:D} {0:x}", 1.5),
         "{0:Q} {0:D2000000000} {0,999999} {0:D} {0:x}"},
        {Format("{\"a\":{0}, } {", 1), "{\"a\":1, } {"},
        {Format("{-1} {99999999999} {0", 1), "{-1} {99999999999} {0"},
    });
}

TEST(FormatOrJoin, UsesFirstTextAsFormatOnlyIfItHasPlaceholders) {
    const FormatArg args[] = {FormatArg("b"), FormatArg(3)};
    EXPECT_EQ(FormatOrJoin("x:{0}", args, 2), "x:b");
    EXPECT_EQ(FormatOrJoin("a", args, 2), "ab3");
    // Without arguments the text comes back as it is; even doubled braces stay.
    EXPECT_EQ(FormatOrJoin("{{0} {0}", args, 0), "{{0} {0}");
}

}  // namespace
}  // namespace engine
