#include "engine/objects/Routine.h"

#include <gtest/gtest.h>

#include "Noted.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// Notes its destruction, as a local variable of a routine.
struct Guard {
    ~Guard() { Note("gone"); }
};

class Actor : public Component {
  public:
    static void Describe(Fields& f) { f.Method("Blink", &Actor::Blink); }

    void Blink() { Note("blink"); }
    void Frame() override { Note("f"); }
    void LateFrame() override { Note("l"); }

    Routine Frames() {
        const Guard guard;
        Note("1");
        co_await NextFrame();
        Note("2");
        co_await NextFrame();
        Note("3");
    }
    Routine Waits() {
        co_await Seconds(0.1f);
        Note("waited");
        co_await Until([this] { return go; });
        Note("went");
    }
    Routine Inner(bool fails) {
        const Guard guard;
        Note("in");
        co_await NextFrame();
        if (fails) throw std::runtime_error("inner");
        Note("out");
    }
    Routine Outer(bool fails) {
        try {
            co_await Inner(fails);
            Note("after");
            co_await Inner(false);
        } catch (const std::runtime_error& error) {
            Note(error.what());
        }
    }
    Routine StopsItsCaller() {
        Stop(caller);
        co_return;
    }
    Routine IsStoppedByWhatItStarts() {
        const Guard guard;
        co_await NextFrame();
        Start(StopsItsCaller());
        Note("goes on");
        co_await NextFrame();
        Note("never");
    }
    Routine DestroysItself() {
        const Guard guard;
        co_await NextFrame();
        DestroyNow(Owner());
        Note("goes on");
        co_await NextFrame();
        Note("never");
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
        Loop::Reset();
        Taken();
    }
    void Step() { Loop::Step(0.02f); }
    std::string Stepped() {
        Step();
        return Taken();
    }

    Actor* actor = Object::Create("actor")->Add<Actor>();
};

TEST_F(RoutineTest, RunsImmediatelyThenContinuesEachFrame) {
    EXPECT_NE(actor->Start(actor->Frames()), 0);
    EXPECT_EQ(Taken(), "1");
    EXPECT_EQ(Stepped(), "f 2 l");
    EXPECT_EQ(Stepped(), "f 3 gone l");
    EXPECT_EQ(actor->Start(actor->Nothing()), 0);
}

TEST_F(RoutineTest, WaitsForScaledTimeAndConditions) {
    actor->SetOn(false);  // does not affect routines
    actor->Start(actor->Waits());
    Clock::SetTimeScale(0.5f);
    for (int i = 0; i < 8; ++i) EXPECT_EQ(Stepped(), "");
    Clock::SetTimeScale(1);
    EXPECT_EQ(Stepped(), "waited");
    EXPECT_EQ(Stepped(), "");
    actor->go = true;
    EXPECT_EQ(Stepped(), "went");
}

TEST_F(RoutineTest, WaitsForNestedRoutinesAndCatchesTheirErrors) {
    actor->SetOn(false);
    actor->Start(actor->Outer(false));
    EXPECT_EQ(Taken(), "in");
    EXPECT_EQ(Stepped(), "out gone after in");
    EXPECT_EQ(Stepped(), "out gone");
    actor->Start(actor->Outer(true));
    EXPECT_EQ(Stepped(), "in gone inner");
}

TEST_F(RoutineTest, EndsWhenStoppedOrOwnerIsDestroyed) {
    actor->SetOn(false);
    const int first = actor->Start(actor->Frames());
    actor->Start(actor->Outer(false));
    Taken();
    actor->Stop(first);
    EXPECT_EQ(Taken(), "gone");
    DestroyNow(actor);
    EXPECT_EQ(Taken(), "gone");
    EXPECT_EQ(actor->Start(actor->Frames()), 0);
    EXPECT_EQ(Stepped(), "");
}

TEST_F(RoutineTest, StoppingItselfTakesEffectAtNextWait) {
    actor->SetOn(false);
    actor->caller = actor->Start(actor->IsStoppedByWhatItStarts());
    EXPECT_EQ(Stepped(), "goes on gone");
    actor->Start(actor->DestroysItself());
    EXPECT_EQ(Stepped(), "goes on gone");
    EXPECT_EQ(Stepped(), "");
}

TEST_F(RoutineTest, ReportsUncaughtExceptions) {
    Loop::SetExceptionHandler([](const std::exception& error) { Note(error.what()); });
    actor->SetOn(false);
    actor->Start(actor->Throws());
    EXPECT_EQ(Stepped(), "a component on \"actor\": lost");
    EXPECT_EQ(Stepped(), "");
    Loop::SetExceptionHandler({});
}

TEST_F(RoutineTest, CallLaterDelaysAndRepeatsUntilCancelled) {
    actor->SetOn(false);
    actor->CallLater("Blink", 0.03f);
    EXPECT_TRUE(actor->HasCall("Blink"));
    EXPECT_EQ(Stepped(), "");
    EXPECT_EQ(Stepped(), "blink");
    EXPECT_FALSE(actor->HasCall("Blink"));

    actor->CallLater("Blink", 0.02f, 0.04f);
    std::string calls;
    for (int i = 0; i < 6; ++i) calls += Stepped().empty() ? '.' : 'x';
    EXPECT_EQ(calls, "x.x.x.");
    actor->CancelCalls("Blink");
    EXPECT_EQ(Stepped() + Stepped(), "");

    actor->CallLater("Blink", 0, 0.001f);  // at most once a frame
    EXPECT_EQ(Stepped(), "blink");
    DestroyNow(actor);
    EXPECT_EQ(Stepped(), "");
}

}  // namespace
}  // namespace engine
