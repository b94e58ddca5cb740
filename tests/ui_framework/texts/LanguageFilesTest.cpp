/*
 * Compares the Chinese and the English language file, one section per test run. Both must have the
 * same keys, and for each key the same placeholders, no empty text and glyphs for all characters.
 */
#include <gmock/gmock.h>

#include <map>
#include <set>

#include "engine/Engine.h"
#include "engine/canvas/Text.h"
#include "engine_core/TextAssets.h"
#include "foundation/IniFileParser.h"

namespace {

using Texts = std::map<std::string, std::string>;

Texts TextsOf(const std::string& language, const char* section) {
    IniFileParser file;
    const auto bytes =
        engine::TextAssets::Read("Assets/Res/data/UI/LanguageKey_" + language + ".txt");
    EXPECT_TRUE(file.OpenBytes(bytes.value())) << language;
    Texts texts;
    for (const auto [key, text] : *file.GetSection(section)) texts[key] = text;
    return texts;
}

/// The placeholders that the code fills: {0} and {1}, in any order.
std::set<std::string> PlaceholdersOf(const std::string& text) {
    std::set<std::string> placeholders;
    // "{1} of {0}" gives the set {0}, {1}, so order and repetition do not matter. If a brace is
    // never closed, the rest of the text is taken, which is likely to differ between the
    // languages.
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
        placeholders.insert(text.substr(at, text.find('}', at) + 1 - at));
    return placeholders;
}

class LanguageFilesTest : public testing::TestWithParam<const char*> {};

TEST_P(LanguageFilesTest, BothLanguagesHaveSameKeysAndPlaceholders) {
    engine::Start({.headless = true});
    const Texts chinese = TextsOf("SimChinese", GetParam()),
                english = TextsOf("English", GetParam());
    for (const auto& [key, text] : chinese) {
        // Stops here if the key is missing, because at() below would throw.
        ASSERT_TRUE(english.contains(key)) << key;
        EXPECT_EQ(PlaceholdersOf(text), PlaceholdersOf(english.at(key))) << key;
        EXPECT_TRUE(engine::HasGlyphs(text + english.at(key))) << key;
        EXPECT_FALSE(text.empty() || english.at(key).empty()) << key;
    }
    // The loop finds keys that English lacks; equal sizes then rule out extra English ones.
    EXPECT_EQ(chinese.size(), english.size());
}

INSTANTIATE_TEST_SUITE_P(Sections, LanguageFilesTest, testing::Values("Language", "ErrorCode"));

}  // namespace
