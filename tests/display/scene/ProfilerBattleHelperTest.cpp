/*
 * Checks which samples the profiler saves and how it splits them into frames, with the clock moved
 * by hand so that durations are known.
 */
#include "display/scene/ProfilerBattleHelper.h"

#include <gtest/gtest.h>

#include "TemporaryFolder.h"
#include "engine_core/Clock.h"
#include "engine_core/Files.h"

namespace {

using Profiler = ProfilerBattleHelper;

// Saves first and then reads the whole file back; value() throws if there is no file to read.
std::string Saved() {
    EXPECT_TRUE(Profiler::SaveDataToFile());
    return engine::Files::Read(engine::Files::PersistentFolder() + "/profilerData.txt").value();
}

void Sample(const char* name, double seconds) {
    Profiler::BeginSample(name);
    engine::Clock::SetRealTime(engine::Clock::RealTime() + seconds);
    Profiler::EndSample();
}

TEST(ProfilerBattleHelperTest, RecordsSamplesSeparatelyForEachFrame) {
    const TemporaryFolder folder;
    engine::Clock::SetRealTime(0);
    Profiler::enable = true;
    Sample("units", 1);
    EXPECT_EQ(Saved(), "") << "one switch is not enough";

    Profiler::enableCustomData = true;
    Sample("units", 0.002);
    Sample("effects", 0.0001);  // too short to be recorded
    Sample("bodies", 0.5);
    Sample("bodies", 0.25);
    Sample("units", 0.004);
    const std::string end = "\n" + std::string(99, '-') + "\n";
    // Times are in milliseconds. The second "bodies" replaces the 500 of the first with 250, but
    // the return of "units", which opened the frame, closes it and starts a new one.
    EXPECT_EQ(Saved(), "units: 2\nbodies: 250\n" + end + "units: 4\n" + end);

    Profiler::ClearData();
    EXPECT_EQ(Saved(), "");
    Profiler::enable = Profiler::enableCustomData = false;
    engine::Clock::Reset();
}

}  // namespace
