/*
 * Checks file access on real temporary folders: writes and their failures, permissions, the
 * deletion of old files, and TextAssets, which looks a path up in a list of roots. The environment
 * variable and the roots outlive a test, so the tests that set them also clear them.
 */
#include "engine_core/Files.h"

#include <gtest/gtest.h>

#include <chrono>
#include <filesystem>

#include "TemporaryFolder.h"
#include "engine_core/TextAssets.h"

namespace engine {
namespace {

using Names = std::vector<std::string>;

TEST(Files, WriteReplacesFileAndLeavesNoTemporaryFile) {
    const TemporaryFolder folder;
    // The length is given because the text holds a zero byte, at which a plain literal would end.
    const std::string bytes("a\0b\r\n", 5);
    EXPECT_TRUE(Files::Write(folder / "deep/down/file", "much longer than what follows"));
    EXPECT_TRUE(Files::Write(folder / "deep/down/file", bytes));
    EXPECT_EQ(Files::Read(folder / "deep/down/file"), bytes);
    EXPECT_EQ(Files::List(folder / "deep/down"), Names{"file"});
    EXPECT_EQ(Files::ListFolders(folder / "deep"), Names{"down"});
}

TEST(Files, ReportsFailedReadsAndWrites) {
    const TemporaryFolder folder;
    Files::Write(folder / "file", "kept");
    // A regular file cannot hold a child, and a folder cannot be replaced by a file; neither
    // failure may touch what exists.
    EXPECT_FALSE(Files::Write(folder / "file/below", "x"));
    EXPECT_FALSE(Files::Write(folder.Path(), "x"));
    EXPECT_EQ(Files::Read(folder / "missing"), std::nullopt);
    EXPECT_EQ(Files::Read(folder.Path()), std::nullopt);
    EXPECT_EQ(Files::List(folder / "missing"), Names{});
    EXPECT_EQ(Files::Read(folder / "file"), "kept");
    EXPECT_EQ(Files::List(folder.Path()), Names{"file"});
}

TEST(Files, OtherUsersCannotReadThePlayersFiles) {
    const TemporaryFolder folder;
    setenv("XDG_DATA_HOME", folder.Path().c_str(), 1);
    EXPECT_TRUE(Files::Write(folder / "tidewall/accounts/mira/Log/today", ""));
    unsetenv("XDG_DATA_HOME");
    using std::filesystem::perms;
    // Closing the top folder to others also shuts off the account folders below it, whatever their
    // own permissions are.
    EXPECT_EQ(std::filesystem::status(folder / "tidewall").permissions(), perms::owner_all);
}

TEST(Files, KeepLatestDeletesOldestMatchingFiles) {
    const TemporaryFolder folder;
    for (const char* name : {"log1", "log2", "log3", "log4", "logs", "my log1"})
        Files::Write(folder / name, name);
    const auto now = std::filesystem::file_time_type::clock::now();
    for (const char* name : {"log2", "logs", "my log1"})
        std::filesystem::last_write_time(folder / name, now - std::chrono::hours(1));
    std::filesystem::last_write_time(folder / "log4", now + std::chrono::days(1));  // wrong clock
    // log2 is the oldest, and log4 goes too because a time in the future does not count as recent.
    // logs is as old as log2 but stays, so starting with the prefix is not enough to match.
    Files::KeepLatest(folder.Path(), "log", "", 2);
    EXPECT_EQ(Files::List(folder.Path()), (Names{"log1", "log3", "logs", "my log1"}));
    Files::KeepLatest(folder / "missing", "log", "", 2);
}

TEST(TextAssets, ReadsFirstMatchingRootAndNothingOutsideRoots) {
    const TemporaryFolder folder;
    Files::Write(folder / "content/Assets/Res/tree", "written");
    Files::Write(folder / "built/Assets/Res/tree", "generated");
    Files::Write(folder / "built/Assets/Res/table.bytes", "generated");
    Files::Write(folder / "secret", "secret");
    TextAssets::SetRoots({folder / "content", folder / "built"});
    EXPECT_EQ(TextAssets::Read("Assets/Res/tree"), "written");
    EXPECT_EQ(TextAssets::Read("Assets/Res/table.bytes"), "generated");
    // From the content root both secret paths lead to a file that exists, so the empty result
    // means refusal, not absence.
    for (const char* wrong :
         {"", "Assets/Res", "Assets/Res/Tree", "../secret", "Assets/../../secret"})
        EXPECT_EQ(TextAssets::Read(wrong), std::nullopt) << wrong;
    EXPECT_EQ(TextAssets::Read(folder / "secret"), std::nullopt);
    TextAssets::SetRoots({});
}

}  // namespace
}  // namespace engine
