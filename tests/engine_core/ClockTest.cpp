/*
 * Drives Clock through frames of chosen length, so no test waits for real time. BeginFrame adds a
 * frame's time, then BeginFixedStep hands it out in steps of 0.02 seconds until it returns false.
 * The state is static, so the tests reset or set it first.
 */
#include "engine_core/Clock.h"

#include <gtest/gtest.h>

#include <cstdlib>

namespace engine {
namespace {

int RunFixedSteps() {
    int steps = 0;
    while (Clock::BeginFixedStep()) ++steps;
    return steps;
}

TEST(Clock, FixedStepsAddUpToFrameTime) {
    Clock::Reset();
    int steps = 0;
    for (int frame = 0; frame < 3000; ++frame) {
        Clock::BeginFrame(1 / 30.0);
        steps += RunFixedSteps();
    }
    EXPECT_NEAR(Clock::Time(), 100, 0.01);
    EXPECT_EQ(steps, 4999);  // a frame is 33333 microseconds: the last step lacks 1 ms
    EXPECT_EQ(Clock::FrameCount(), 3000);
}

TEST(Clock, FixedStepsSeeTheirOwnTime) {
    Clock::Reset();
    Clock::BeginFrame(0.05);
    ASSERT_TRUE(Clock::BeginFixedStep());
    // Within a step both times are the step's; the final false brings back the frame's 0.05.
    EXPECT_DOUBLE_EQ(Clock::Time(), 0.02);
    EXPECT_FLOAT_EQ(Clock::DeltaTime(), 0.02f);
    ASSERT_TRUE(Clock::BeginFixedStep());
    EXPECT_DOUBLE_EQ(Clock::Time(), 0.04);
    ASSERT_FALSE(Clock::BeginFixedStep());
    EXPECT_DOUBLE_EQ(Clock::Time(), 0.05);
    EXPECT_FLOAT_EQ(Clock::DeltaTime(), 0.05f);
}

TEST(Clock, StopsAtScaleZeroAndLimitsTimeAfterStall) {
    Clock::Reset();
    Clock::SetTimeScale(0);
    Clock::BeginFrame(1);
    EXPECT_EQ(RunFixedSteps(), 0);
    EXPECT_EQ(Clock::DeltaTime(), 0);
    EXPECT_EQ(Clock::UnscaledDeltaTime(), 1);

    Clock::SetTimeScale(1);
    Clock::BeginFrame(10);
    // The 10 second frame is cut to 1/3 second, and 0.333 / 0.02 gives 16 whole steps.
    EXPECT_EQ(RunFixedSteps(), 16);
    EXPECT_NEAR(Clock::Time(), 1 / 3.0, 1e-5);
    EXPECT_DOUBLE_EQ(Clock::UnscaledTime(), 11);
}

TEST(Clock, CalendarAdvancesWithRealTime) {
    // POSIX zones reverse the sign: CST-8 is eight hours ahead of UTC, so 04:26:40 plus the 5
    // second frame is 12:26:45.
    setenv("TZ", "CST-8", 1);
    Clock::SetRealTime(10);
    Clock::SetUnixTime(1'798'000'000.25);  // 2026-12-23 04:26:40 UTC
    Clock::BeginFrame(5);
    EXPECT_DOUBLE_EQ(Clock::RealTime(), 15);
    const DateTime now = Clock::Now();
    EXPECT_EQ(now.year * 10000 + now.month * 100 + now.day, 20261223);
    EXPECT_EQ(now.weekday, 3);
    EXPECT_EQ(now.hour * 10000 + now.minute * 100 + now.second, 122645);
    EXPECT_EQ(now.millisecond, 250);
    setenv("TZ", "EST5", 1);  // the player has travelled
    // 04:26 UTC less five hours, so the zone is read again after a change.
    EXPECT_EQ(Clock::Now().hour, 23);
}

}  // namespace
}  // namespace engine
