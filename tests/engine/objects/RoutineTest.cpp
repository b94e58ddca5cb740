/*
 * Checks coroutines that a component runs across frames, and methods that it calls later by name.
 * Actor's routines write to the shared log at each stage, and a Guard in some of them logs when
 * their local variables are destroyed, so one string shows both the order of work and the moment
 * of cleanup. Each Step() advances the loop by 0.02 seconds, and the expected delays are counted
 * in such steps. Most tests switch the actor off, which silences Frame() and LateFrame() but
 * leaves its routines running.
 */
#include "engine/objects/Routine.h"

#include <gtest/gtest.h>

#include "TestLog.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// Logs its destruction, as a local variable of a routine.
struct Guard {
    ~Guard() { AddToLog("gone"); }
};

class Actor : public Component {
  public:
    // CallLater() is given this name as a string, so the method has to be described under it.
    static void Describe(Fields& f) { f.Method("Blink", &Actor::Blink); }

    void Blink() { AddToLog("blink"); }
    void Frame() override { AddToLog("f"); }
    void LateFrame() override { AddToLog("l"); }

    Routine Frames() {
        const Guard guard;
        AddToLog("1");
        co_await NextFrame();
        AddToLog("2");
        co_await NextFrame();
        AddToLog("3");
    }
    Routine Waits() {
        co_await Seconds(0.1f);
        AddToLog("waited");
        co_await Until([this] { return go; });
        AddToLog("went");
    }
    Routine Inner(bool fails) {
        const Guard guard;
        AddToLog("in");
        co_await NextFrame();
        if (fails) throw std::runtime_error("inner");
        AddToLog("out");
    }
    Routine Outer(bool fails) {
        try {
            co_await Inner(fails);
            AddToLog("after");
            co_await Inner(false);
        } catch (const std::runtime_error& error) {
            AddToLog(error.what());
        }
    }
    Routine StopsItsCaller() {
        // Runs while the caller is still executing further up the stack, so the caller cannot be
        // destroyed at this point.
        Stop(caller);
        co_return;
    }
    Routine IsStoppedByWhatItStarts() {
        const Guard guard;
        // The number of this routine is stored in caller only after Start() has returned, so it
        // has to wait once before anything can stop it.
        co_await NextFrame();
        Start(StopsItsCaller());
        AddToLog("goes on");
        co_await NextFrame();
        AddToLog("never");
    }
    Routine DestroysItself() {
        const Guard guard;
        co_await NextFrame();
        DestroyNow(Owner());
        // Touches no member, as the component has just been destroyed.
        AddToLog("goes on");
        co_await NextFrame();
        AddToLog("never");
    }
    Routine Throws() {
        co_await NextFrame();
        throw std::runtime_error("lost");
    }
    Routine Nothing() { co_return; }

    bool go = false;
    int caller = 0;
};

class RoutineTest : public testing::Test {
  protected:
    ~RoutineTest() override {
        // Destroying unfinished routines runs their Guards, which write to the log. It is
        // therefore emptied last, or the next test would begin with their words.
        Loop::Reset();
        TakeLog();
    }
    void Step() { Loop::Step(0.02f); }
    std::string StepAndTakeLog() {
        Step();
        return TakeLog();
    }

    Actor* actor = Object::Create("actor")->Add<Actor>();
};

TEST_F(RoutineTest, RunsImmediatelyThenContinuesEachFrame) {
    EXPECT_NE(actor->Start(actor->Frames()), 0);
    EXPECT_EQ(TakeLog(), "1");
    // Routines continue between Frame() and LateFrame().
    EXPECT_EQ(StepAndTakeLog(), "f 2 l");
    EXPECT_EQ(StepAndTakeLog(), "f 3 gone l");
    // A routine that ends before its first wait has nothing left to stop, so it gets no number.
    EXPECT_EQ(actor->Start(actor->Nothing()), 0);
}

TEST_F(RoutineTest, WaitsForScaledTimeAndConditions) {
    actor->SetOn(false);  // does not affect routines
    actor->Start(actor->Waits());
    Clock::SetTimeScale(0.5f);
    // Eight frames at half speed make 8 * 0.01 = 0.08 seconds; the next one at full speed reaches
    // 0.1.
    for (int i = 0; i < 8; ++i) EXPECT_EQ(StepAndTakeLog(), "");
    Clock::SetTimeScale(1);
    EXPECT_EQ(StepAndTakeLog(), "waited");
    EXPECT_EQ(StepAndTakeLog(), "");
    actor->go = true;
    EXPECT_EQ(StepAndTakeLog(), "went");
}

TEST_F(RoutineTest, WaitsForNestedRoutinesAndCatchesTheirErrors) {
    actor->SetOn(false);
    actor->Start(actor->Outer(false));
    EXPECT_EQ(TakeLog(), "in");
    // When the inner routine ends, the outer one goes on in the same frame, up to the first wait
    // of the next inner one.
    EXPECT_EQ(StepAndTakeLog(), "out gone after in");
    EXPECT_EQ(StepAndTakeLog(), "out gone");
    actor->Start(actor->Outer(true));
    // The first word was logged by Start(). The exception then destroys the locals of the inner
    // routine before the outer one catches it.
    EXPECT_EQ(StepAndTakeLog(), "in gone inner");
}

TEST_F(RoutineTest, EndsWhenStoppedOrOwnerIsDestroyed) {
    actor->SetOn(false);
    const int first = actor->Start(actor->Frames());
    actor->Start(actor->Outer(false));
    TakeLog();
    actor->Stop(first);
    EXPECT_EQ(TakeLog(), "gone");
    DestroyNow(actor);
    // Only the nested routine holds a Guard here, so destroying the actor has to reach it through
    // the outer one.
    EXPECT_EQ(TakeLog(), "gone");
    EXPECT_EQ(actor->Start(actor->Frames()), 0);
    EXPECT_EQ(StepAndTakeLog(), "");
}

TEST_F(RoutineTest, StoppingItselfTakesEffectAtNextWait) {
    actor->SetOn(false);
    actor->caller = actor->Start(actor->IsStoppedByWhatItStarts());
    EXPECT_EQ(StepAndTakeLog(), "goes on gone");
    actor->Start(actor->DestroysItself());
    EXPECT_EQ(StepAndTakeLog(), "goes on gone");
    EXPECT_EQ(StepAndTakeLog(), "");
}

TEST_F(RoutineTest, ReportsUncaughtExceptions) {
    Loop::SetExceptionHandler([](const std::exception& error) { AddToLog(error.what()); });
    actor->SetOn(false);
    actor->Start(actor->Throws());
    EXPECT_EQ(StepAndTakeLog(), "a component on \"actor\": lost");
    EXPECT_EQ(StepAndTakeLog(), "");
    // The handler belongs to the loop and not to this test, so it is removed again.
    Loop::SetExceptionHandler({});
}

TEST_F(RoutineTest, CallLaterDelaysAndRepeatsUntilCancelled) {
    actor->SetOn(false);
    actor->CallLater("Blink", 0.03f);
    EXPECT_TRUE(actor->HasCall("Blink"));
    EXPECT_EQ(StepAndTakeLog(), "");
    // The call is due at 0.03 seconds, and the first frame to reach that is the second, at 0.04.
    EXPECT_EQ(StepAndTakeLog(), "blink");
    EXPECT_FALSE(actor->HasCall("Blink"));

    actor->CallLater("Blink", 0.02f, 0.04f);
    std::string calls;
    for (int i = 0; i < 6; ++i) calls += StepAndTakeLog().empty() ? '.' : 'x';
    // Due at 0.02, 0.06 and 0.10 seconds, which are the frames 1, 3 and 5.
    EXPECT_EQ(calls, "x.x.x.");
    actor->CancelCalls("Blink");
    EXPECT_EQ(StepAndTakeLog() + StepAndTakeLog(), "");

    actor->CallLater("Blink", 0, 0.001f);  // at most once a frame
    EXPECT_EQ(StepAndTakeLog(), "blink");
    DestroyNow(actor);
    EXPECT_EQ(StepAndTakeLog(), "");
}

}  // namespace
}  // namespace engine
