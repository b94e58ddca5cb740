/*
 * Checks text building, UTF-8 repair and formatting at their edges: an outdated text number, a
 * null pointer, damaged bytes.
 */
#include "foundation/Text.h"

#include <gtest/gtest.h>

TEST(StringCombine, ReportsErrorWhenAnotherTextWasBegun) {
    StringCombine::Append("before the first Begin");
    const int mine = StringCombine::Begin();
    StringCombine::Append("a");
    StringCombine::StrFormatInMem("{0:D2}", 7);
    EXPECT_EQ(StringCombine::Get(mine), "a07");
    const char* absent = nullptr;
    // StrCat begins a text of its own, so `mine` is outdated afterwards and Get returns the error
    // text.
    EXPECT_EQ(StringCombine::StrCat("a", absent, "b"), "ab");
    EXPECT_EQ(StringCombine::Get(mine), "字符串异常");
}

TEST(StringHelper, ReadsUpToFirstNullAndReplacesInvalidUtf8) {
    EXPECT_EQ(StringHelper::GetString("AB"), "AB");
    EXPECT_EQ(StringHelper::GetString({"AB\0C", 4}), "AB");
    EXPECT_EQ(StringHelper::GetString("\xC3\xA9"), "é");
    EXPECT_EQ(StringHelper::GetString("\xFF"), "\uFFFD");
    // The literal is split because \xBD followed by A would be read as one escape. The cut-off
    // sequence yields one replacement character, the encoded surrogate one per byte.
    EXPECT_EQ(StringHelper::GetString("\xE6\xBD"
                                      "A\xED\xA0\x80"),
              "\uFFFDA\uFFFD\uFFFD\uFFFD");
}

TEST(Text, NullFormatGivesEmptyText) {
    EXPECT_EQ(UtilityTools::Text::Format(nullptr, 1), "");
    EXPECT_EQ(UtilityTools::Text::Format("{0}", 1), "1");
    EXPECT_EQ(UtilityTools::Text::Format(std::string("{0}"), 1), "1");
}
