/*
 * Checks the two settings file formats and the FileMgr operations. IniFileParser reads and writes
 * text sections, BinFileParser keeps the same kind of values in records of 32 bytes; both take
 * values from SetValue or Open and write them with SaveAs. LogCapture collects the messages of a
 * failed read.
 */
#include <gtest/gtest.h>

#include "LogCapture.h"
#include "foundation/BinFileParser.h"
#include "foundation/FileMgr.h"
#include "foundation/IniFileParser.h"

namespace {

TEST(SettingsFileTest, ReadsSectionsKeysAndValuesAsWritten) {
    IniFileParser file;
    // The text mixes a byte order mark with CRLF, lone CR and LF as line ends. A value begins
    // after the first equals sign, so a is "b = c". The second [Login] adds to the first: Region
    // becomes de and Account stays. Spaces inside the brackets belong to the name.
    ASSERT_TRUE(
        file.OpenBytes("\xEF\xBB\xBF[Login]\r\nAccount = \r\nRegion=cn\r\n\r\n"
                       "[ my section ]\na = b = c\rn = 1\n[Login]\nRegion = de\nServer = 12"));
    EXPECT_EQ(file.GetValueString("Login", "Account", "nobody"), "");
    EXPECT_EQ(file.GetValueString("Login", "Region", ""), "de");
    EXPECT_EQ(file.GetValueString("login", "Region", "cn"), "cn");
    EXPECT_EQ(file.GetValueString(" my section ", "a", ""), "b = c");
    EXPECT_EQ(file.GetValueInt("Login", "Server", 0), 12);
    EXPECT_EQ(file.GetValueFloat("Login", "Port", 1.5f), 1.5f);
    EXPECT_EQ(file.GetSection("CG"), nullptr);
}

TEST(SettingsFileTest, StopsAtDamagedLineAndKeepsEarlierValues) {
    const struct {
        const char* text;
        const char* expectedError;
    } cases[] = {
        {"a = 1", "inireaderror,sectionisnull,line:1"},
        {"[S]\nkept = 1\n\nk=\nlost = 1", "inireaderror,line:4"},
        {"[S]\nkept = 1\n=v", "inireaderror,line:3"},
        {"[S]\nkept = 1\n  ", "inireaderror,line:3"},
        {"[S]\nkept = 1\n[]", "inireaderror,line:3"},
    };
    for (const auto& [text, expectedError] : cases) {
        const LogCapture log;
        IniFileParser file;
        EXPECT_FALSE(file.OpenBytes(text));
        // The comparison yields 1 for texts that open a section and 0 for the first one, which
        // fails before it can store a value.
        EXPECT_EQ(file.GetValueInt("S", "kept", 0), std::string_view(text)[0] == '[') << text;
        EXPECT_EQ(file.GetValueInt("S", "lost", 0), 0);
        EXPECT_NE(log.Text().find(expectedError), std::string::npos) << text;
    }
    const LogCapture log;
    const TemporaryFolder folder;
    FileMgr::Instance().WriteFile(folder / "damaged.ini", "a = 1");
    EXPECT_FALSE(IniFileParser().Open(folder / "damaged.ini"));
    EXPECT_NE(log.Text().find("damaged.ini"), std::string::npos) << log.Text();
}

TEST(SettingsFileTest, ReturnsDefaultForNonNumericValue) {
    IniFileParser file;
    file.SetValue("Guide", "Step1", "yes");
    EXPECT_EQ(file.GetValueInt("Guide", "Step1", 7), 7);
}

TEST(SettingsFileTest, SavesAndReloadsSettings) {
    const TemporaryFolder folder;
    IniFileParser file;
    file.SaveAs(folder / "nothing.ini");
    EXPECT_FALSE(FileMgr::Instance().FileExit(folder / "nothing.ini"));

    file.SetValue("B", "empty", "");
    file.SetValue("A", "number", -3);
    file.SetValue("B", "text", "潮墙");
    file.SaveAs(folder / "some/settings.ini");
    // Sections keep the order in which they were first set, so B comes before A.
    EXPECT_EQ(FileMgr::Instance().ReadFile(folder / "some/settings.ini"),
              "[B]\nempty = \ntext = 潮墙\n\n[A]\nnumber = -3\n\n");

    IniFileParser again;
    ASSERT_TRUE(again.Open(folder / "some/settings.ini"));
    // A failed Open leaves the values read before in place.
    EXPECT_FALSE(again.Open(folder / "other.ini"));
    EXPECT_EQ(again.GetValueString("B", "empty", "?"), "");
    EXPECT_EQ(again.GetValueInt("A", "number", 0), -3);
}

TEST(SettingsFileTest, BinaryFileUsesFixedSizeRecords) {
    const TemporaryFolder folder;
    BinFileParser file;
    file.SetValue("CG", "PlayedCG", 1);
    file.SaveAs(folder / "settings");
    std::string expected = "[CG]\n";
    // resize fills up with zero bytes, so the section and the key take a 32 byte record each.
    expected.resize(32);
    expected += "PlayedCG=1\n";
    expected.resize(64);
    EXPECT_EQ(FileMgr::Instance().ReadFile(folder / "settings"), expected);

    file.SetValue("CG", "empty", "");
    file.SetValue("CG", "name", "一二三四五六七八九十");  // three bytes each
    file.SetValue("CG", "last", 2);
    file.SaveAs(folder / "settings");
    BinFileParser again;
    ASSERT_TRUE(again.Open(folder / "settings"));
    EXPECT_EQ(again.GetValueString("CG", "empty", "?"), "");
    // Of the 32 bytes in a record name= takes 5, and nine characters of 3 bytes take the other 27,
    // so the tenth is dropped. The next key is still found, since its record starts at a fixed
    // place.
    EXPECT_EQ(again.GetValueString("CG", "name", ""), "一二三四五六七八九");
    EXPECT_EQ(again.GetValueInt("CG", "last", 0), 2);
}

TEST(LocalFileTest, KeepsExistingFilesAndNonEmptyFolders) {
    const TemporaryFolder folder;
    IFile& files = FileMgr::Instance();
    EXPECT_TRUE(files.WriteFile(folder / "dir/a", "0123456789"));
    EXPECT_TRUE(files.WriteFile(folder / "dir/a", "01"));
    // CreateFile succeeds on an existing file but must not empty it.
    EXPECT_TRUE(files.CreateFile(folder / "dir/a"));
    EXPECT_EQ(files.ReadFile(folder / "dir/a"), "01");
    EXPECT_FALSE(files.DelDir(folder / "dir"));
    EXPECT_TRUE(files.DelFile(folder / "dir/a"));
    // Deleting a file that is already gone counts as success.
    EXPECT_TRUE(files.DelFile(folder / "dir/a"));
    EXPECT_EQ(files.ReadFile(folder / "dir/a"), std::nullopt);
    EXPECT_TRUE(files.DelDir(folder / "dir"));
    EXPECT_FALSE(files.DirExit(folder / "dir"));
}

}  // namespace
