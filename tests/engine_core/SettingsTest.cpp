/*
 * Checks the settings by changing them and calling Reload, which drops the values in memory and
 * reads settings.xml again, as a restart would. Each test creates its temporary folder before the
 * first Reload, so it starts without values from the test before.
 */
#include "engine_core/Settings.h"

#include <gtest/gtest.h>

#include "FullDisk.h"
#include "TemporaryFolder.h"

namespace engine {
namespace {

TEST(Settings, PersistAcrossRestarts) {
    const TemporaryFolder folder;
    Settings::Reload();
    // As an XML attribute this needs escapes: a raw tab or newline would be read back as a space.
    const std::string odd = "<潮>\t\"a\"\n & ";
    Settings::SetInt("InitSetings", -1);
    Settings::SetFloat("BgmVolumnSettings", 0.1f);
    Settings::SetText(odd, odd);

    Settings::Reload();
    EXPECT_EQ(Settings::GetInt("InitSetings", 5), -1);
    EXPECT_EQ(Settings::GetFloat("BgmVolumnSettings", 5), 0.1f);
    EXPECT_EQ(Settings::GetText(odd), odd);
}

TEST(Settings, ReturnDefaultForMissingKeyOrOtherType) {
    const TemporaryFolder folder;
    Settings::Reload();
    Settings::SetFloat("Volume", 1);
    EXPECT_EQ(Settings::GetInt("Volume", 7), 7);
    EXPECT_EQ(Settings::GetFloat("volume", 0.5f), 0.5f);
}

TEST(Settings, KeepWhatAnotherClientHasSaved) {
    const TemporaryFolder folder;
    Settings::Reload();
    Settings::SetInt("music", 1);
    Files::Write(folder / "settings.xml", "<settings><int key=\"music\" value=\"0\"/></settings>");
    // This save must merge with the file: music has become 0 there, and the 1 set earlier in this
    // process must not overwrite it.
    Settings::SetInt("lastDay", 5);
    Settings::Reload();
    EXPECT_EQ(Settings::GetInt("music"), 0);
    EXPECT_EQ(Settings::GetInt("lastDay"), 5);
}

TEST(Settings, AreSavedLaterIfFileWasDeletedOrDiskWasFull) {
    const TemporaryFolder folder;
    Settings::Reload();
    Settings::SetInt("sound", 1);
    Files::Delete(folder / "settings.xml");
    Settings::SetInt("music", 1);
    {
        const FullDisk disk;
        Settings::SetInt("music", 0);
    }
    // The 0 for music could not be written while the disk was full, so this later save has to
    // bring it along.
    Settings::SetInt("lastDay", 5);
    Settings::Reload();
    EXPECT_EQ(Settings::GetInt("sound"), 1);
    EXPECT_EQ(Settings::GetInt("music", 1), 0);
}

TEST(Settings, RecoverFromDamagedFile) {
    const TemporaryFolder folder;
    Files::Write(folder / "settings.xml", "<settings><int key=\"a\" value=\"1\"/><int key");
    Settings::Reload();
    Settings::SetInt("b", 2);
    Settings::Reload();
    EXPECT_EQ(Settings::GetInt("b"), 2);
}

}  // namespace
}  // namespace engine
