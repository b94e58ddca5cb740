/*
 * Drives FpsRecord with frames of chosen length on a simulated clock and checks its flag for low
 * frame rates and its reading. No real time passes, so the results are exact.
 */
#include "device/FpsRecord.h"

#include <gtest/gtest.h>

#include "engine_core/Clock.h"

namespace {

class FpsRecordTest : public testing::Test {
  protected:
    FpsRecordTest() {
        engine::Clock::SetRealTime(0);
        record.OnCreate();
    }
    // The flag and the clock are static and outlive the fixture, so they are put back for the next
    // test.
    ~FpsRecordTest() override {
        FpsRecord::KeepLowFps = false;
        engine::Clock::Reset();
    }

    void Frames(int count, double seconds) {
        for (int i = 0; i < count; ++i) {
            engine::Clock::BeginFrame(seconds);
            record.OnUpdate();
        }
    }

    FpsRecord record;
};

TEST_F(FpsRecordTest, DetectsPersistentLowFrameRate) {
    // The frame of 0.04 s interrupts the slow ones: two more do not set the flag, a third in a row
    // does. Clearing it takes ten frames of 0.03 s.
    Frames(2, 0.05);
    Frames(1, 0.04);
    Frames(2, 0.05);
    EXPECT_FALSE(FpsRecord::KeepLowFps);
    Frames(1, 0.05);
    EXPECT_TRUE(FpsRecord::KeepLowFps);
    Frames(9, 0.03);
    EXPECT_TRUE(FpsRecord::KeepLowFps);
    Frames(1, 0.03);
    EXPECT_FALSE(FpsRecord::KeepLowFps);
}

TEST_F(FpsRecordTest, CountsNoFramesWhilePaused) {
    // Ten frames make 0.5 s and give no reading yet; the eleventh does, 1 / 0.05 = 20.
    Frames(10, 0.05);
    EXPECT_EQ(record.GetFps(), 0);
    Frames(1, 0.05);
    EXPECT_EQ(record.GetFps(), 20);
    Frames(5, 0.05);
    record.Pause();
    Frames(10, 1);
    record.Resume();
    EXPECT_EQ(record.GetFps(), 20);
    // A reading of exactly 100 shows that neither the five frames before the pause nor the ten
    // long ones during it were counted.
    Frames(51, 0.01);
    EXPECT_EQ(record.GetFps(), 100);
}

}  // namespace
