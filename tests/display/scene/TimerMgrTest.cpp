/*
 * Tests repeating timers, a countdown, slow motion along a curve and the points of smooth paths.
 * The timers and the slow motion are driven by the frames of the base fixture, a tenth of a second
 * each, while the countdown is updated by hand. The path tests need neither a scene nor a clock.
 */
#include "display/scene/TimerMgr.h"

#include <gmock/gmock.h>

#include "display/effects/CurveTools.h"
#include "engine/animation/AnimationScene.h"

namespace {

using engine::Clock;
using engine::Vec3;
using TimerTool::TimerMgr;

class TimerMgrTest : public engine::AnimationScene {
  protected:
    // The base class has already created the object, so the component can be added here; the loop
    // then updates it.
    TimerMgrTest() : timers(*m_Object->Add<TimerMgr>()) { Clock::SetRealTime(100); }
    ~TimerMgrTest() override { Clock::Reset(); }

    TimerMgr& timers;
    int ticks = 0;
};

TEST_F(TimerMgrTest, TimersRepeatAsConfiguredRegardlessOfTimeScale) {
    // A scale of 0 stops game time, so the ticks below can only come from real time.
    Clock::SetTimeScale(0);
    std::string ends;
    // After 2.5 seconds a timer of 0.95 seconds has fired twice. After 5.5 seconds the endless one
    // has fired five times, while this one stopped at three.
    const auto thrice = timers.CreateTimer([this] { ++ticks; }, 0.95f, 3);
    thrice->OnFinsh.Add([&] { ends += "finish "; });
    thrice->OnDestroy.Add([&] { ends += "destroy "; });
    int forever = 0;
    const auto endless = timers.CreateTimer([&] { ++forever; }, 0.95f, -1);
    Frames(25);
    EXPECT_EQ(ticks, 2);
    EXPECT_EQ(ends, "");
    Frames(30);
    EXPECT_EQ(ticks, 3);
    // The finish handler runs both before and after the destroy handler, so it has to cope with a
    // second call.
    EXPECT_EQ(ends, "finish destroy finish ");
    EXPECT_EQ(forever, 5);
    timers.DestroyTimer(endless);
    EXPECT_EQ(timers.GetTimerCount(), 0);
}

TEST_F(TimerMgrTest, HandlersMayDestroyTheirTimerOrThrow) {
    TimerMgr::TimerPtr timer;
    timer = timers.CreateTimer(
        [&] {
            // The handler captures the pointer by reference, because it is assigned only after
            // CreateTimer has returned.
            ++ticks;
            timers.DestroyTimer(timer);
        },
        0.05f, -1);
    // An exception must neither stop the loop nor keep the timer in the list.
    timers.CreateTimer([] { throw std::runtime_error("a handler that fails"); }, 0.05f, 1);
    Frames(5);
    EXPECT_EQ(ticks, 1);
    EXPECT_EQ(timers.GetTimerCount(), 0);
}

TEST_F(TimerMgrTest, CountdownCallsBackOnceWhenItEnds) {
    Timer countdown(5, [this] { ++ticks; }, {});
    countdown.ReStart();
    // Five updates only reach the limit of 5; the countdown ends when it is passed, and later
    // updates do not call back again.
    for (int i = 0; i < 5; ++i) countdown.Update(1);
    EXPECT_EQ(ticks, 0);
    countdown.Update(1);
    countdown.Update(10);
    EXPECT_EQ(ticks, 1);
}

TEST_F(TimerMgrTest, SlowMotionFollowsItsCurveInRealTime) {
    auto* slow = engine::Object::Create("slow")->Add<TimeController>();
    slow->m_waitTime = 0.5f;
    // The curve starts after the wait of 0.5 seconds. About 0.2 seconds into it the value is near
    // 0.2 + 0.2 * 2.8 = 0.76; later it rises above 1, where the scale is capped.
    slow->m_animCurve = engine::Curve::Linear(0, 0.2f, 1, 3);
    Frames(7);
    EXPECT_LT(Clock::TimeScale(), 1);
    Frames(6);
    EXPECT_EQ(Clock::TimeScale(), 1) << "never faster than the game";
    Frames(6);
    EXPECT_EQ(Clock::TimeScale(), 1);
}

TEST(CurveToolsTest, PathPassesThroughItsPointsAndClosesSmoothly) {
    std::vector<Vec3> points;
    CurveTools::GetTrackPoint({{0, 0}, {1, 1}, {2, 0}}, 2, points);
    // Two stretches of 2 steps each and the starting point make 5 points, so the middle one given
    // is at index 2.
    ASSERT_EQ(points.size(), 5u);
    EXPECT_EQ(points[2], Vec3(1, 1));
    CurveTools::GetTrackPoint({{0, 0}, {1, 1}}, 2, points);
    // Two points are too few for a path, and the result of the earlier call is cleared too.
    EXPECT_TRUE(points.empty());

    const std::vector<Vec3> round =
        CurveTools::PathControlPointGenerator({{0, 0}, {1, 0}, {1, 1}, {0, 0}});
    // The first and last points are equal, so the path is closed: the extra point in front is the
    // last but one, and the extra point behind is the second.
    EXPECT_EQ(round.front(), Vec3(1, 1));
    EXPECT_EQ(round.back(), Vec3(1, 0));
    EXPECT_EQ(CurveTools::Interp(round, 1), Vec3(0, 0));
}

}  // namespace
