#include <gtest/gtest.h>

#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/objects/Routine.h"

namespace engine {
namespace {

std::string s_Log;

void Note(const std::string& what) {
    s_Log += s_Log.empty() ? what : " " + what;
}

std::string Taken() {
    return std::exchange(s_Log, {});
}

class Noting : public Component {
  public:
    void Created() override { Note(Owner()->Name() + "+"); }
    void Enabled() override { Note(Owner()->Name() + "!"); }
    void FirstFrame() override { Note(Owner()->Name() + "1"); }
    void Frame() override { Note(Owner()->Name() + "f"); }
    void LateFrame() override { Note(Owner()->Name() + "l"); }
    void Disabled() override { Note(Owner()->Name() + "."); }
    void Destroyed() override { Note(Owner()->Name() + "-"); }
};

TEST(Lifecycle, TellsATreeFromItsActivationToItsEnd) {
    Object* a = Object::Create("a");
    a->SetActive(false);
    a->Add<Noting>();
    Object* b = Object::Create("b", a);
    b->Add<Noting>();
    EXPECT_EQ(Taken(), "");
    a->SetActive(true);
    EXPECT_EQ(Taken(), "a+ b+ a! b!");
    Loop::Step(0.03f);
    EXPECT_EQ(Taken(), "a1 b1 af bf al bl");
    Ref<Object> ref = b;
    Destroy(a);
    EXPECT_TRUE(ref);
    Loop::Step(0.03f);
    EXPECT_EQ(Taken(), "af bf al bl a. b. a- b-");
    EXPECT_FALSE(ref);
    EXPECT_THROW(ref->Name(), DeadReference);
}

class Waiting : public Component {
  public:
    Routine Inner() {
        Note("in");
        co_await Seconds(0.1f);
        Note("out");
    }
    Routine Outer() {
        Note("start");
        co_await NextFrame();
        co_await Inner();
        co_await Until([] { return true; });
        Note("end");
    }
};

TEST(Routine, WaitsAndNests) {
    Waiting* waiting = Object::Create("w")->Add<Waiting>();
    EXPECT_NE(waiting->Start(waiting->Outer()), 0);
    EXPECT_EQ(Taken(), "start");
    Loop::Run(0.2f);
    EXPECT_EQ(Taken(), "in out end");
}

}  // namespace
}  // namespace engine
