/*
 * Checks that device settings are read from an ini file at start and written back. Each test has
 * its own temporary folder. OnInit loads the file or creates it with defaults, and a second
 * UIDeviceConfig stands for the next start of the program.
 */
#include "ui_framework/UIDeviceConfig.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"

namespace {

struct UIDeviceConfigTest : testing::Test {
    std::string FileText() const {
        return engine::Files::Read(folder / "config/DeviceConfig.ini").value_or("");
    }
    TemporaryFolder folder;
};

TEST_F(UIDeviceConfigTest, FirstStartWritesDefaultsAndChangesAreSaved) {
    UIDeviceConfig first;
    first.OnInit();
    EXPECT_EQ(
        FileText(),
        "[Login]\nDevLastLoginAccID = \nLastLoginServersID = 0\nRegion = cn\nLoginMovie = 1\n\n"
        "[CG]\nPlayedCG = 0\n\n[Language]\nKey = 1\n\n");

    // The setters write to the file at once, but the login movie getter keeps the value loaded at
    // start.
    first.SetDevLastLoginServersID(7);
    first.SetDevLoginMovie(false);
    EXPECT_TRUE(first.GetIsDevLastLoginMovie()) << "a change applies at the next start";

    UIDeviceConfig next;
    next.OnInit();
    EXPECT_EQ(next.GetDevLastLoginServersID(), 7) << "must be read after an empty account, too";
    EXPECT_EQ(next.GetDevLastLoginAccID(), "");
    EXPECT_FALSE(next.GetIsDevLastLoginMovie());
}

TEST_F(UIDeviceConfigTest, KeepsUnknownEntriesAndDefaultsToChinese) {
    // The file starts with a UTF-8 byte order mark, which must not hide the first section. "many"
    // is no number and reads as 0, and the unknown language key 3 falls back to Chinese.
    engine::Files::Write(folder / "config/DeviceConfig.ini",
                         "\xEF\xBB\xBF[Login]\nRegion=eu\nLastLoginServersID=many\n[Mod]\nx=1\n"
                         "[Language]\nKey=3\n");
    UIDeviceConfig config;
    config.OnInit();
    EXPECT_EQ(config.GetRegion(), "eu");
    EXPECT_EQ(config.GetDevLastLoginServersID(), 0);
    EXPECT_EQ(config.GetLanguage(), LanguageDefine::SIM_CHINESE);
    EXPECT_NE(FileText().find("[Mod]\nx = 1\n"), std::string::npos);

    // The language changes for this run only: the file keeps its key 3.
    config.SetLanguage(LanguageDefine::ENGLISH);
    EXPECT_NE(FileText().find("Key = 3"), std::string::npos);
}

}  // namespace
