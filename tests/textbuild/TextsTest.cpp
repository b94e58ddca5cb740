/*
 * Tests the tool that turns text files into language files and key constants. ReadFeature parses
 * one file and throws on a faulty entry; FindDuplicates then compares the parsed files, and the
 * Make functions and FindUnused work on the same parsed form. Every test writes its input to a
 * temporary folder.
 */
#include "textbuild/Texts.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"

namespace {

/// Returns the error in the files A.txt and B.txt; empty when there is none.
std::string ErrorOf(const std::string& a, const std::string& b = "keys 900\n") {
    const TemporaryFolder folder;
    std::string fault;
    try {
        std::vector<texts::Feature> features;
        for (const auto& [name, text] : {std::pair("A.txt", a), {"B.txt", b}}) {
            engine::Files::Write(folder / name, text);
            features.push_back(texts::ReadFeature(folder / name));
        }
        for (const std::string& error : texts::FindDuplicates(features)) fault += error;
    } catch (const std::exception& error) {
        fault = error.what();
    }
    // Messages contain full paths, and a duplicate names two files. Each folder name is cut out
    // together with its slash, so that the expected texts do not depend on the folder.
    for (size_t at; (at = fault.find(folder / "")) != fault.npos;)
        fault.erase(at, folder.Path().size() + 1);
    return fault;
}

TEST(Texts, ReportsMissingTranslationsAndDuplicateKeys) {
    EXPECT_EQ(ErrorOf("keys 1-2\n1 Yes\n    是\n    Yes\n"), "");
    EXPECT_EQ(ErrorOf("keys 1-2\n1\n    是\n2\n    否\n    No\n"),
              "A.txt:2: 1 has no English text");
    // Placeholders may change their order between languages, but must be the same ones. The next
    // case has the letter O in place of a zero.
    EXPECT_EQ(ErrorOf("keys 1\n1\n    {1} 比 {0}\n    {0} to {1}\n"), "");
    EXPECT_EQ(ErrorOf("keys 1\n1\n    第 {0} 关\n    Stage {O}\n"),
              "A.txt:2: 1 has different placeholders in English");
    EXPECT_EQ(ErrorOf("keys 1-2\n\n3\n"), "A.txt:3: the key 3 is outside this file's range");
    EXPECT_EQ(ErrorOf("keys 1\n1\n    是\n    Yes\n", "keys 1-9\n# again\n1\n    是\n    Yes\n"),
              "B.txt:3: 1 is also in A.txt:2");
    EXPECT_EQ(ErrorOf("keys 1\n1 Yes\n    是\n    Yes\n", "keys 2\n2 Yes\n    是\n    Yes\n"),
              "B.txt:2: Yes is also in A.txt:2");
}

TEST(Texts, GeneratesLanguageFileAndKeyConstants) {
    const TemporaryFolder folder;
    // Key 9 is written after 10 but must come out first, so keys are sorted as numbers. Only the
    // first " = " of a line separates key and text.
    engine::Files::Write(
        folder / "A.txt",
        "keys 1-99  # ours\n10 Yes  # no #\n    是\n    Yes\n9\n    否\n    No = no\n");
    engine::Files::Write(folder / "Errors.txt", "section ErrorCode\nErrX\n    错\n    Wrong\n");
    const std::vector<texts::Feature> features{texts::ReadFeature(folder / "A.txt"),
                                               texts::ReadFeature(folder / "Errors.txt")};
    EXPECT_EQ(texts::MakeLanguageFile(features, &texts::Text::english),
              "[ErrorCode]\nErrX = Wrong\n\n[Language]\n9 = No = no\n10 = Yes\n\n");
    EXPECT_NE(texts::MakeHeader(features[0]).find("inline constexpr int Yes = 10;"),
              std::string::npos);
}

TEST(Texts, ReportsUnusedTexts) {
    const TemporaryFolder folder;
    std::string text = "keys 1-99\n";
    // Key 21 has no use of its own but follows the open list at 20, which is used. A dash exempts
    // 30. Key 12 occurs only in a .txt file, which does not count as a use.
    for (const char* key : {"10 Named", "11", "12 Lost", "20 List ...", "21", "30 -"})
        text += std::string(key) + "\n    是\n    Yes\n";
    engine::Files::Write(folder / "A.txt", text);
    engine::Files::Write(folder / "source/a.cpp", "Texts::Named, Texts::List + 1");
    engine::Files::Write(folder / "source/a.prefab", "<Languange languangeID=\"11\"/>");
    engine::Files::Write(folder / "source/a.txt", "12 Lost");
    EXPECT_EQ(texts::FindUnused({texts::ReadFeature(folder / "A.txt")},
                                texts::CollectWords(folder / "source")),
              std::vector{folder / "A.txt:8: nothing uses 12"});
}

}  // namespace
