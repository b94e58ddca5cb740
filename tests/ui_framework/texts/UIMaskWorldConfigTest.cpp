/*
 * Checks the filter for forbidden words against a small word list in a temporary folder. The
 * fixture points the static asset roots at that folder, each test calls LoadConfig itself, and the
 * destructor restores the roots.
 */
#include "ui_framework/texts/UIMaskWorldConfig.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "engine_core/TextAssets.h"

namespace {

struct UIMaskWorldConfigTest : testing::Test {
    UIMaskWorldConfigTest() { engine::TextAssets::SetRoots({folder.Path()}); }
    // This body runs before the members are destroyed, so the roots let go of the folder while it
    // still exists.
    ~UIMaskWorldConfigTest() override { engine::TextAssets::SetRoots({}); }
    TemporaryFolder folder;
    UIMaskWorldConfig words;
};

TEST_F(UIMaskWorldConfigTest, MasksLongestMatchingForbiddenWords) {
    // The list mixes a byte order mark, padding, both line endings, an empty line and a literal
    // backslash-n as separator.
    engine::Files::Write(folder / "Assets/Res/data/UI/maskworld.txt",
                         "\xEF\xBB\xBF Bad \r\nbadword\\n潮鬼\n\nb d\nb-");
    words.LoadConfig();
    const struct {
        const char *text, *masked;
        bool asTyped;
    } cases[] = {
        {"xxbadwordyy", "xx**yy", true},
        {"b-a d", "**", true},
        {"a-bad-a", "a-**-a", true},
        {"bad-", "**-", true},
        {"BAD", "**", false},
        {"ＢＡＤ bad", "ｂａｄ **", true},
        {"潮 鬼来了bad", "**来了**", true},
        {"b d", "b d", false},  // the listed word contains a space
        {"bread", "bread", false},
        {"", "", false},
    };
    // IsWordMaskRegex ignores case but IsWordMask does not, so "BAD" is masked yet has asTyped
    // false.
    for (const auto& [text, masked, asTyped] : cases) {
        std::string shown;
        const bool isMasked = std::string_view(masked).find("**") != std::string_view::npos;
        EXPECT_EQ(words.IsWordMaskRegex(text, shown), isMasked) << text;
        EXPECT_EQ(shown, masked);
        EXPECT_EQ(words.IsWordMask(text), asTyped) << text;
    }
}

TEST_F(UIMaskWorldConfigTest, MasksNothingWithoutWordList) {
    words.LoadConfig();
    EXPECT_FALSE(words.IsWordMask("bad"));
}

}  // namespace
