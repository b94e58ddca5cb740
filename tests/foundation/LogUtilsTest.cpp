/*
 * Checks the log by reading back the file it writes. The LogFile fixture sets the zone and clock
 * before Init, because the file name comes from the calendar time and the start of a line from the
 * real time. The log level is shared by the tests, so the test that changes it puts it back.
 */
#include "foundation/LogUtils.h"

#include <gtest/gtest.h>

#include <thread>
#include <vector>

#include "TemporaryFolder.h"
#include "engine_core/Clock.h"
#include "foundation/LogEngine.h"

using engine::Clock;
using engine::Files;

class LogFile : public testing::Test {
  protected:
    LogFile() {
        setenv("TZ", "UTC", 1);
        // 3725.5 seconds is 1 h 2 min 5.5 s, hence the prefix 01:02:05:500; the Unix time below is
        // 2023-11-14 22:13:20 UTC, hence the name in ReadLog.
        Clock::SetRealTime(3725.5);
        Clock::SetUnixTime(1'700'000'000);
        LogEngine::Instance().Init();
    }
    ~LogFile() override { LogEngine::Instance().Close(); }

    std::string ReadLog() const {
        return Files::Read(m_Folder / "Log/2023_11_14_22_13_20.log").value_or("no log file");
    }

    // Built before the constructor's body and destroyed after the destructor's, so the folder
    // exists from before Init until after Close.
    TemporaryFolder m_Folder;
};

TEST_F(LogFile, WritesOnlyErrorsAndForcedLinesByDefault) {
    LogUtils::LogWarning("dropped");
    LogUtils::Log("dropped ", "too");
    LogUtils::Log("dropped", false);
    LogUtils::LogError("LoadAssetBytesisnull:{0}", "a/b");
    LogUtils::LogError("a", "b", "c");
    // With a bool as second argument the text is not a format, so {0} stays; true writes the line
    // whatever the level.
    LogUtils::Log("forced {0}", true);
    EXPECT_EQ(ReadLog(),
              "01:02:05:500:LoadAssetBytesisnull:a/b\n"
              "01:02:05:500:abc\n"
              "01:02:05:500:forced {0}\n");
}

TEST_F(LogFile, VerboseLevelWritesEveryLineWithOneNewline) {
    LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Verbose);
    LogUtils::LogWarning("abc\n");
    LogUtils::Log("");
    LogUtils::SetLogLevel(LogUtils::LogLevel::Lvl_Error);
    EXPECT_EQ(ReadLog(), "01:02:05:500:abc\n01:02:05:500:\n");
}

TEST_F(LogFile, WritesNothingAfterCloseAndStartsEmptyOnReopen) {
    LogUtils::LogError("first");
    LogEngine::Instance().Close();
    LogUtils::LogError("lost");
    EXPECT_EQ(ReadLog(), "01:02:05:500:first\n");
    LogEngine::Instance().Init();
    EXPECT_EQ(ReadLog(), "");
}

TEST_F(LogFile, LaterClientReplacesTheLogOfOneThatStartedInTheSameSecond) {
    LogEngine later;
    later.Init();
    LogUtils::LogError("a long line of the earlier client");
    later.Log("later");
    EXPECT_EQ(ReadLog(), "01:02:05:500:later\n");
}

TEST_F(LogFile, StartsNewFileWhenFullAndDeletesOldestFiles) {
    for (int day = 10; day < 31; ++day)
        Files::Write(m_Folder / engine::Format("Log/2023_10_{0}_08_00_00.log", day), "old");
    // The new file needs a later second for a name of its own. Eight lines of 1 MiB fill the first
    // file, and the next line opens another. Of the 21 old files, days 13 to 30 stay: 18, plus the
    // two of this run.
    Clock::SetUnixTime(1'700'000'060);
    for (int i = 0; i < 8; ++i) LogUtils::LogError("{0}", std::string(1 << 20, 'x'));
    LogUtils::LogError("and on");
    const auto files = Files::List(m_Folder / "Log");
    ASSERT_EQ(files.size(), 20u);
    EXPECT_EQ(files.front(), "2023_10_13_08_00_00.log");
    EXPECT_EQ(Files::Read(m_Folder / "Log/" + files.back()), "01:02:05:500:and on\n");
}

TEST_F(LogFile, KeepsFirstLinesWhenFullWithinOneSecond) {
    LogUtils::LogError("first");
    // The clock stands still, so a new file would get the name of the full one and wipe out its
    // first lines.
    for (int i = 0; i < 9; ++i) LogUtils::LogError("{0}", std::string(1 << 20, 'x'));
    EXPECT_TRUE(ReadLog().starts_with("01:02:05:500:first\n"));
}

TEST_F(LogFile, DoesNotMixLinesFromDifferentThreads) {
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] {
            for (int line = 0; line < 200; ++line) LogUtils::LogError("{0}", std::string(100, 'x'));
        });
    for (std::thread& thread : threads) thread.join();
    std::string expected;
    // The lines are identical, so the order of the threads does not matter, but a broken line
    // would show.
    for (int i = 0; i < 800; ++i) expected += "01:02:05:500:" + std::string(100, 'x') + "\n";
    EXPECT_EQ(ReadLog(), expected);
}
