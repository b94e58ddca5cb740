/*
 * Plays a demo scene without a window, feeds it taps, drags and typed text, and reads the outcome
 * from its objects. The constructor starts the engine, registers the scene's class, loads the
 * scene and lets half a second pass before a test begins. The destructor resets the loop, the
 * input and the clock, which outlive the fixture.
 */
#include "enginedemo/Harbour.h"

#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Text.h"
#include "engine/controls/Controls.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/objects/Scenes.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// Tests all parts of the engine together in one scene.
class HarbourTest : public testing::Test {
  protected:
    HarbourTest() {
        Start({.headless = true});
        Screen::Reset();
        Clock::SetRealTime(0);
        // The class is registered under its name before loading, so that the scene can refer to
        // it.
        Classes::Get().Add<Harbour>("Harbour");
        std::string error;
        EXPECT_TRUE(Scenes::LoadIntoStartUp("demo/harbour.scene", error)) << error;
        Loop::Run(0.5f);
    }
    ~HarbourTest() override {
        Loop::Reset();
        Input::Reset();
        Clock::Reset();
    }

    // The name must belong to an active object, as the result of the search is used without a
    // check.
    template <class T>
    static T* Find(std::string_view name) {
        return Object::FindActive(name)->Get<T>();
    }
};

TEST_F(HarbourTest, BellButtonPlaysSoundAndCountsTaps) {
    EXPECT_TRUE(Pointer::Tap("Screen/panel/bell"));
    EXPECT_EQ(Find<Text>("rung")->GetText(), "× 1");
    EXPECT_THAT(Audio::Playing(), testing::ElementsAre("event:/demo/bell"));
    // The sound lasts less than this time, so nothing is left playing.
    Loop::Run(3.5f);
    EXPECT_THAT(Audio::Playing(), testing::IsEmpty());
}

TEST_F(HarbourTest, KnobRaisesFlameAndStormSpeedsUpBoat) {
    const ParticleSystem& flame =
        *Object::FindActive("lighthouse")->GetInChildren<ParticleSystem>();
    EXPECT_GT(flame.ParticleCount(), 0);
    // The rate is copied before the drag, because the reference shows the changed value
    // afterwards.
    const float rate = flame.rate;
    const Vec3 knob = Object::FindActive("knob")->Position();
    // The pointer works in screen coordinates, so the knob's place in the world is projected
    // through the camera first.
    const Vec2 at = Find<Camera>("Camera")->WorldToScreen(knob);
    Pointer::DragFromTo(at, at + Vec2(100, 0));
    EXPECT_GT(flame.rate, rate);

    EXPECT_TRUE(Pointer::Tap("Screen/panel/winds/storm"));
    EXPECT_EQ(Find<Animator>("boat")->speed, 4);
    EXPECT_TRUE(Pointer::Tap("Screen/panel/winds/calm"));
    EXPECT_EQ(Find<Animator>("boat")->speed, 1);
}

TEST_F(HarbourTest, TypedNameAppearsInGreeting) {
    // The tap gives the field the focus; without it the text and the Return key would have no
    // receiver.
    EXPECT_TRUE(Pointer::Tap("Screen/panel/name"));
    Input::FeedText("阿潮");
    Input::FeedKey(KeyCode::Return, true);
    Loop::Run(0.1f);
    // The angle brackets require the name to stand directly between two tags of the greeting's
    // markup.
    EXPECT_THAT(Find<Text>("greeting")->GetText(), testing::HasSubstr(">阿潮<"));
}

}  // namespace
}  // namespace engine
