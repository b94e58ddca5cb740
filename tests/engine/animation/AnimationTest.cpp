/*
 * Tests how Animation plays named clips and mixes them by layer and weight. Most clips rise from 0
 * to 10 in one second and a frame lasts a tenth of a second, so a coordinate shows directly how
 * long its clip has played: three frames give 3.
 */
#include "engine/animation/Animation.h"

#include "AnimationScene.h"

namespace engine {
namespace {

class AnimationTest : public AnimationScene {
  protected:
    Animation* m_Animation = m_Object->Add<Animation>();
};

TEST_F(AnimationTest, AppliesTimeSetByCodeWhilePaused) {
    m_Animation->Add(MakeClip("toast", "pos.x", "0:0 1:10"), "toast");
    ASSERT_TRUE(m_Animation->Play());
    Clock::SetTimeScale(0);
    Frames(3);
    EXPECT_EQ(X(), 0);
    // Paused frames add no time, but a time set from outside is still applied in the next frame:
    // 0.3 seconds give 3.
    for (const auto& state : m_Animation->States()) state->time += 0.3f;
    Frames(1);
    EXPECT_NEAR(X(), 3, 1e-4f);
    // The time lies beyond the one second of the clip, so the last key is applied and playback
    // ends.
    m_Animation->State("toast")->time = 5;
    Frames(1);
    EXPECT_EQ(X(), 10);
    EXPECT_FALSE(m_Animation->IsPlaying());
}

TEST_F(AnimationTest, PlaysOneClipPerLayerWithoutRestartingIt) {
    m_Animation->Add(MakeClip("idle", "pos.x", "0:0 1:10", Wrap::Loop), "idle");
    m_Animation->Add(MakeClip("wave", "pos.y", "0:0 1:10", Wrap::Loop), "wave");
    m_Animation->Play("idle");
    Frames(3);
    // Playing a clip that is already running leaves its time alone; a restart would bring x back
    // to 0.
    m_Animation->Play("idle");
    EXPECT_NEAR(X(), 3, 1e-4f);
    m_Animation->CrossFade("wave");
    Frames(5);
    // Both clips are on one layer, so "wave" ends "idle", and x keeps its last value because
    // nothing writes it any more.
    EXPECT_NEAR(X(), 3, 1e-4f);
    EXPECT_NEAR(Y(), 5, 1e-4f);
    EXPECT_FALSE(m_Animation->IsPlaying("idle"));
    EXPECT_FALSE(m_Animation->Play("nothing"));
    m_Animation->Stop();
    Frames(1);
    EXPECT_NEAR(Y(), 5, 1e-4f);

    m_Object->SetActive(false);
    // Switching the object on again plays the clip that was added first, from its start, even
    // though "wave" was the last one played.
    m_Object->SetActive(true);
    EXPECT_TRUE(m_Animation->IsPlaying("idle"));
    EXPECT_EQ(X(), 0);
}

// The object stands at x = 10, which fills the weight that the clips leave open: 0.5 * 20 + 0.5 *
// 10 = 15. Weights within a layer are shared out, so (3 * 20 + 1 * 40) / 4 = 25. A higher layer
// takes its weight first and leaves the rest to the one below: 0.5 * 20 + 0.5 * 40 = 30.
TEST_F(AnimationTest, MixesStatesByLayerAndWeight) {
    struct Part {
        const char* keys;
        int layer;
        float weight;
    };
    const struct {
        const char* name;
        std::vector<Part> parts;
        float x;
    } cases[] = {
        {"half a shake", {{"0:20 1:20", 1, 0.5f}}, 15},
        {"shared by weight", {{"0:20 1:20", 0, 3}, {"0:40 1:40", 0, 1}}, 25},
        {"the higher layer covers", {{"0:20 1:20", 1, 1}, {"0:40 1:40", 0, 1}}, 20},
        {"the higher layer covers half", {{"0:20 1:20", 1, 0.5f}, {"0:40 1:40", 0, 1}}, 30},
    };
    for (const auto& [name, parts, x] : cases) {
        m_Object = Object::Create("camera");
        m_Object->SetLocalPosition({10, 0, 0});
        auto* animation = m_Object->Add<Animation>();
        for (const auto& [keys, layer, weight] : parts) {
            animation->Add(MakeClip("part", "pos.x", keys), "part");
            // Both parts have the same name, so the new state is taken from the end of the list
            // and not looked up.
            AnimationState& state = *animation->States().back();
            state.layer = layer;
            state.weight = weight;
            state.on = true;
        }
        Frames(2);
        EXPECT_NEAR(X(), x, 1e-4f) << name;
    }
}

}  // namespace
}  // namespace engine
