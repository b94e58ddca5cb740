/*
 * Tests how Animator moves between states, fades, calls clip events and treats pauses. Its first
 * clip starts by itself when the object becomes active, so Add sets the clips while the object is
 * switched off. Tests then step whole frames and compare the object's pose, or the texts a
 * listener has collected, with values worked out from the keys.
 */
#include "engine/animation/Animator.h"

#include "AnimationScene.h"

namespace engine {
namespace {

class AnimatorTest : public AnimationScene {
  protected:
    Animator* Add(std::vector<std::shared_ptr<Clip>> clips) {
        m_Object->SetActive(false);
        auto* animator = m_Object->Add<Animator>();
        animator->clips = std::move(clips);
        // Activation starts the first clip, so the list has to be complete by now.
        m_Object->SetActive(true);
        return animator;
    }
};

TEST_F(AnimatorTest, PlayAppliesPoseImmediatelyAndHoldsLastPose) {
    Animator* animator =
        Add({MakeClip("in", "pos.x", "0:0 1:10"), MakeClip("out", "pos.x", "0:5 1:6")});
    Frames(5);
    EXPECT_NEAR(X(), 5, 1e-4f);
    animator->Play("Base Layer.out", 0, 0.5f);
    // No frame has passed: Play itself applies the pose, and half way from 5 to 6 is 5.5.
    EXPECT_NEAR(X(), 5.5f, 1e-4f);
    EXPECT_TRUE(animator->IsIn("out"));
    Frames(20);
    EXPECT_EQ(X(), 6);
    animator->speed = 0;
    // A speed of 0 stops the time but not the pose, so the end of the clip shows and stays.
    animator->Play("in", 0, 1);
    Frames(3);
    EXPECT_EQ(X(), 10);
    animator->Play("nothing");
    // An unknown name leaves the current state as it was.
    EXPECT_EQ(animator->State(), "in");
}

TEST_F(AnimatorTest, ResumesWhenReenabledButResetsWhenObjectIsReactivated) {
    Animator* animator = Add({MakeClip("idle", "pos.x", "0:0 1:10", Wrap::Loop),
                              MakeClip("run", "pos.x", "0:50 1:60", Wrap::Loop)});
    animator->speed = 2;
    animator->Play("run");
    Frames(2);
    animator->SetOn(false);
    Frames(2);
    // Two frames at double speed make 0.4 seconds, so x is 54, and the frames spent switched off
    // add nothing. One more frame after that gives 56.
    EXPECT_NEAR(X(), 54, 1e-4f);
    animator->SetOn(true);
    Frames(1);
    EXPECT_NEAR(X(), 56, 1e-4f);

    m_Object->SetActive(false);
    m_Object->SetActive(true);
    // Unlike the component's own switch, the object's switch returns to the first clip at its
    // start. The speed of 2 is kept, so the next frame gives 2.
    EXPECT_EQ(X(), 0);
    Frames(1);
    EXPECT_NEAR(X(), 2, 1e-4f);
}

TEST_F(AnimatorTest, CrossFadeBlendsStatesAndRestoresUnanimatedProperties) {
    m_Object->SetLocalPosition({0, 3, 0});
    auto attack = MakeClip("attack", "pos.x", "0:0 1:0");
    // Both ends of this curve are equal, which holds y at 7 for the whole clip; the rotation below
    // is held in the same way.
    attack->tracks.push_back({"", "pos.y", Curve::Linear(0, 7, 1, 7)});
    attack->tracks.push_back({"", "euler.z", Curve::Linear(0, -20, 1, -20)});
    Animator* animator = Add({attack, MakeClip("idle", "pos.x", "0:10 1:10", Wrap::Loop)});
    animator->CrossFade("idle", 0.4f);
    EXPECT_EQ(X(), 0);
    for (const float progress : {0.25f, 0.5f, 0.75f, 1.0f}) {
        Frames(1);
        EXPECT_NEAR(X(), 10 * progress, 1e-4f);
        // "idle" animates only x, so y returns to the 3 it had before the animator started, and
        // the rotation returns to none. After the first of four frames y is 7 - 1 = 6.
        EXPECT_NEAR(Y(), 7 - 4 * progress, 1e-4f);
        EXPECT_NEAR(AngleBetween(m_Object->LocalRotation(), Rotation()), 20 - 20 * progress, 0.1f);
    }
    m_Object->SetLocalPosition({30, 100, 0});  // y is no longer animated
    animator->CrossFade("attack", 0.2f);
    Frames(1);
    // The fade starts from the pose the object has now and not from the 10 of "idle". Half way to
    // "attack" x is (30 + 0) / 2 = 15 and y is (100 + 7) / 2 = 53.5.
    EXPECT_NEAR(X(), 15, 1e-4f);
    EXPECT_NEAR(Y(), 53.5f, 1e-4f);
}

TEST_F(AnimatorTest, CallsEventOnceEachTimePlaybackPassesIt) {
    // The events lie at 0, 0.25 and 1 second. A start beyond an event skips it, and a start at the
    // very end calls none. On the way back from 1, "b" comes again at 1.75 seconds, while 1.9
    // seconds are too short for "a" at 2.
    const struct {
        const char* name;
        Wrap wrap;
        float start;
        int frames;
        const char* events;
    } cases[] = {
        {"not yet reached", Wrap::Once, 0, 2, "a"},
        {"played to the end", Wrap::Once, 0, 30, "abc"},
        {"started after the first two", Wrap::Once, 0.3f, 30, "c"},
        {"started at the end", Wrap::Once, 1, 30, ""},
        {"two and a half loops", Wrap::Loop, 0, 25, "abcabcab"},
        {"there and back", Wrap::PingPong, 0, 19, "abcb"},
    };
    for (const auto& [name, wrap, start, frames, events] : cases) {
        m_Object = Object::Create("animated");
        auto clip = MakeClip("clip", "pos.x", "0:0 1:1", wrap);
        clip->events = {{0, "Heard", "a"}, {0.25f, "Heard", "b"}, {1, "Heard", "c"}};
        auto* listener = m_Object->Add<Listener>();
        Animator* animator = Add({clip});
        animator->Play("clip", 0, start);
        Frames(frames);
        EXPECT_EQ(listener->texts, events) << name;
    }
}

TEST_F(AnimatorTest, NearZeroLengthLoopDoesNotHangFrame) {
    // One frame covers about 1e11 rounds of this clip, so calling the event for each round would
    // take far too long.
    auto clip = MakeClip("clip", "pos.x", "0:0 1e-12:1", Wrap::Loop);
    clip->events = {{0, "Heard", ""}};
    const auto* listener = m_Object->Add<Listener>();
    Add({clip});
    Frames(1);
    EXPECT_GT(listener->count, 0);
}

TEST_F(AnimatorTest, UnscaledAnimatorPlaysWhileTimeIsPaused) {
    auto turn = MakeClip("turn", "scale.x", "0:1 0.3:0 0.6:1");
    turn->events = {{0.3f, "Heard", ""}};
    auto* offer = m_Object->Add<Listener>();
    Animator* animator = Add({turn});
    animator->unscaled = true;
    Frames(10);
    // The first second has already passed the event, so the count starts again from here.
    offer->count = 0;

    Clock::SetTimeScale(0);
    animator->Play("turn", 0, 0.001f);
    // Switching the object off and on during the pause must neither call the event nor stop the
    // clip. Two frames then reach 0.2 seconds, before the event at 0.3, and the next twenty pass
    // it once.
    m_Object->SetActive(false);
    m_Object->SetActive(true);
    Frames(2);
    EXPECT_EQ(offer->count, 0);
    Frames(20);
    EXPECT_EQ(offer->count, 1);
}

TEST_F(AnimatorTest, UnscaledAnimatorSpeedsUpWithFasterTimeScale) {
    constexpr float kFrame = 0.02f;
    Animator* animator = Add({MakeClip("break", "scale.x", "0:1 1:0")});
    animator->unscaled = true;
    Clock::SetTimeScale(2);
    for (int frame = 0; frame < 10; ++frame) Loop::Step(kFrame);
    // An unscaled animator ignores a pause but follows a faster scale: ten frames of 0.02 seconds
    // count double and give 0.4 of a clip that is one second long.
    EXPECT_NEAR(animator->NormalisedTime(), 2 * 10 * kFrame, 0.05f);
}

TEST_F(AnimatorTest, EventHandlerMayChangeStateOrDestroyObject) {
    auto first = MakeClip("first", "pos.x", "0:0 1:1");
    first->events = {{0.1f, "Heard", "a"}, {0.12f, "Heard", "b"}};
    auto* listener = m_Object->Add<Listener>();
    Animator* animator = Add({first, MakeClip("second", "pos.x", "0:5 1:5")});
    listener->answer = [&] { animator->Play("second"); };
    Frames(5);
    // The answer to "a" leaves the first clip, so "b", due only 0.02 seconds later, must not be
    // called any more.
    EXPECT_EQ(listener->texts, "a");
    EXPECT_EQ(X(), 5);
    listener->answer = [&] { DestroyNow(m_Object); };
    animator->Play("first");
    // The reference turns false once the object is destroyed, whereas the plain pointer could no
    // longer be checked.
    const Ref<Object> object = m_Object;
    Frames(5);
    EXPECT_FALSE(object);
}

}  // namespace
}  // namespace engine
