/*
 * Runs sprite sheet and curve effects frame by frame and checks what they show, when they end and
 * how they start again. Effects start when their object becomes active, so the tests configure
 * them while it is inactive. The last two tests drive the EffectTimer alone through Loop::Step.
 */
#include "engine/animation/EffectAnimation.h"

#include "AnimationScene.h"
#include "engine/drawing/SpriteRenderer.h"

namespace engine {
namespace {

class EffectAnimationTest : public AnimationScene {
  protected:
    SpriteSheetAnimation* AddSheet() {
        m_Sprite = m_Object->Add<SpriteRenderer>();
        // Keeps the sheet from starting with default settings before its fields are set.
        m_Object->SetActive(false);
        auto* sheet = m_Object->Add<SpriteSheetAnimation>();
        sheet->columns = sheet->rows = 2;
        // Slightly above 5, so that two frames of 0.1 s give 1.02 tiles and rounding cannot hold a
        // tile back.
        sheet->framesPerSecond = 5.1f;
        sheet->loop = false;
        sheet->onEnd.Add([this] { ++m_Ends; });
        m_Object->SetActive(true);
        return sheet;
    }
    // The offset counts from the bottom left, so the top left of four tiles is (0, 0.5).
    Vec2 Tile() const {
        const Vec4 tile = m_Sprite->Overrides().Vector("_UVTile");
        return {tile.x, tile.y};
    }
    SpriteRenderer* m_Sprite = nullptr;
    int m_Ends = 0;
};

TEST_F(EffectAnimationTest, SpriteSheetStartsAtTopLeftAndHoldsLastTile) {
    auto* sheet = AddSheet();
    EXPECT_EQ(Tile(), (Vec2{0, 0.5f}));
    for (const Vec2 tile : {Vec2{0.5f, 0.5f}, Vec2{0, 0}, Vec2{0.5f, 0}}) {
        Frames(2);
        EXPECT_EQ(Tile(), tile);
    }
    EXPECT_EQ(m_Ends, 0);
    // Four tiles last 4 / 5.1 = 0.78 s. The six frames so far fall short of that, and nine pass
    // it.
    Frames(3);
    EXPECT_EQ(Tile(), (Vec2{0.5f, 0}));
    EXPECT_EQ(m_Ends, 1);
    sheet->SetOn(true);
    EXPECT_EQ(Tile(), (Vec2{0, 0.5f}));
    sheet->loop = true;
    // That is 2.2 s, more than two whole passes: a looping sheet never reports an end.
    Frames(22);
    EXPECT_EQ(m_Ends, 1);
}

TEST_F(EffectAnimationTest, DestroysObjectAtEndUnlessReplayIsRecorded) {
    const Ref<Object> single = m_Object;
    AddSheet()->removesObject = true;
    Frames(12);
    EXPECT_FALSE(single);

    m_Object = Object::Create("pooled");
    auto* child = Object::Create("child", m_Object);
    auto* sheet = AddSheet();
    sheet->removesObject = true;
    // With a recorded replay, the end only deactivates the object, so it can be used again.
    sheet->RecordReplay();
    Frames(12);
    EXPECT_FALSE(m_Object->IsActive());
    EffectAnimation::Replay(*m_Object);
    EXPECT_TRUE(child->IsActive());
    EXPECT_EQ(Tile(), (Vec2{0, 0.5f}));
    // Both sheets count into the same member, so it is cleared to count the replay alone.
    m_Ends = 0;
    Frames(12);
    EXPECT_EQ(m_Ends, 1);
}

TEST_F(EffectAnimationTest, CurveAnimationStartsAfterDelayAndStopsAtEnd) {
    m_Object->SetActive(false);
    auto* curves = m_Object->Add<CurveAnimation>();
    curves->curves.push_back({"", "pos.x", Curve::Linear(0, 1, 1, 11)});
    curves->delay = 0.25f;
    m_Object->SetActive(true);
    // During the delay of 0.25 s the curve's first value is already shown. The third frame is 0.05
    // s into the curve, which rises by 10 per second: 1 + 0.5 = 1.5.
    Frames(2);
    EXPECT_EQ(X(), 1);
    Frames(1);
    EXPECT_NEAR(X(), 1.5f, 1e-4f);
    Frames(10);
    EXPECT_EQ(X(), 11);
    EXPECT_FALSE(curves->IsOn());
}

TEST(EffectTimer, AdvancesByScaledFrameTimeUntilStopped) {
    EffectTimer timer;
    timer.scale = 2;
    timer.Start();
    EXPECT_EQ(timer.Step(), 0);
    Loop::Step(0.1f);
    EXPECT_NEAR(timer.Step(), 0.2f, 1e-6f);
    EXPECT_NEAR(timer.Time(), 0.2f, 1e-6f);
    Loop::Step(0.3f);
    // The smoothed step is four fifths of the previous 0.2 plus one fifth of the new 0.6, which is
    // 0.28. Time still moves on by the full 0.6.
    EXPECT_NEAR(timer.SmoothStep(), 0.28f, 1e-6f);
    EXPECT_NEAR(timer.Time(), 0.8f, 1e-6f);
    timer.Stop();
    Loop::Step(0.1f);
    EXPECT_EQ(timer.Step(), 0);
}

// At 1,814,400 seconds, neighbouring float values are 0.125 apart, so a float would lose the step
// of 0.01. The huge scale covers the three weeks in a single frame.
TEST(EffectTimer, StaysExactForWeeks) {
    constexpr float kThreeWeeks = 21 * 86400;
    EffectTimer timer;
    timer.Start();
    timer.scale = kThreeWeeks / 0.1f;
    Loop::Step(0.1f);
    const double then = timer.Time();
    timer.scale = 1;
    Loop::Step(0.01f);
    EXPECT_NEAR(timer.Time() - then, 0.01, 1e-6);
}

}  // namespace
}  // namespace engine
