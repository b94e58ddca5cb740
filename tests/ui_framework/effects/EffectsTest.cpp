/*
 * Builds tweens and effects from markup and checks position, alpha, fill, text and visibility
 * after a counted number of frames. A frame is 0.1 s long, so the expected values follow from the
 * frame count and the times in the markup. The fixture registers the component classes first,
 * because the markup refers to them by name. Tests then reach the nodes through the window that
 * Open returns, by name, by path or by index.
 */
#include <gtest/gtest.h>

#include "display/Components.h"
#include "display/effects/UIEffect.h"
#include "engine_core/Clock.h"
#include "ui_framework/Components.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/effects/TweenVisible.h"
#include "ui_framework/effects/UIAnimationEffect.h"
#include "ui_framework/effects/UIEffectTweens.h"
#include "ui_framework/effects/UITabelToggleEffect.h"
#include "ui_framework/effects/UITweenComponent.h"

namespace {

struct EffectsTest : testing::Test {
    EffectsTest() {
        RegisterDisplayComponents(engine::Classes::Get());
        RegisterFrameworkComponents(engine::Classes::Get());
        engine::Clock::SetRealTime(0);
    }
    ~EffectsTest() override { engine::Clock::Reset(); }

    /// Runs frames of 0.1 s each.
    static void Frames(int count) {
        for (int i = 0; i < count; ++i) engine::Loop::Step(0.1f);
    }
    static float X(const engine::Object* object) { return object->Box()->AnchoredPosition().x; }

    WindowScene scene;
};

TEST_F(EffectsTest, TweensRestartWheneverTheyAreActivated) {
    engine::Object* window = scene.Open(R"(
        <node name="move" size="10 10" active="false"><UIEffectMove from="0 0 0" to="100 0 0"/></node>
        <node name="fade" active="false"><UIEffectAlpha from="0" to="1"/><CanvasGroup/>
          <node name="below" active="false"><CanvasGroup/></node></node>
        <node name="fill" active="false"><Image/>
          <UIEffectImageFillAmount from="0" to="0.5" imgFill="@fill"/></node>
        <node name="count" active="false"><Text/>
          <UIEffectTextNum from="0" to="10" textProgress="@count" txtExtend="%"/></node>)");
    // The second round must give the same values as the first, which shows that switching a node
    // off and on starts its tween from the beginning.
    for (int round = 0; round < 2; ++round) {
        for (engine::Object* child : window->Children()) child->SetActive(true);
        // The first frame only starts the tweens, and the other five take them through half of
        // their one second. That gives 50 of 100, 0.5 of 1, 0.25 of 0.5, and 5 of 10.
        Frames(1 + 5);
        EXPECT_NEAR(X(window->Child("move")), 50, 0.1f);
        // The fade must also reach a CanvasGroup further down, even on a node that is not active.
        EXPECT_NEAR(window->Find("fade/below")->Get<engine::CanvasGroup>()->alpha, 0.5f, 0.01f);
        EXPECT_NEAR(window->Child("fill")->Get<engine::Image>()->FillAmount(), 0.25f, 0.01f);
        EXPECT_EQ(window->Child("count")->Get<engine::Text>()->GetText(), "5%");
        for (engine::Object* child : window->Children()) child->SetActive(false);
    }
    auto* move = window->Child("move")->Get<UIEffectMove>();
    window->Child("move")->SetActive(true);
    // Play(false) turns the tween around. Activating the node again has to turn it forwards as
    // well as restart it.
    move->Play(false);
    window->Child("move")->SetActive(false);
    window->Child("move")->SetActive(true);
    Frames(1 + 5);
    EXPECT_NEAR(X(window->Child("move")), 50, 0.1f) << "must not continue backwards";
    // A duration of 0 puts the node at its goal at once, without a frame. The tween is switched
    // off, so it cannot move the node away afterwards.
    UIEffectMove::Begin(window->Child("move"), 0, {7, 8, 0});
    EXPECT_EQ(X(window->Child("move")), 7);
    EXPECT_FALSE(move->IsOn());
}

TEST_F(EffectsTest, CardFillsForHalfItsTimeAndThenFlies) {
    const engine::Object* card = scene
                                     .Open(R"(
        <node name="card" size="10 10"><UIEffectDragCard from="0 0 0" to="100 0 0" m_Duration="2"
            m_ProgressImg="@card/ring" m_Effect="@card/glow"/>
          <node name="ring"><Image/></node><node name="glow"/></node>)")
                                     ->Child("card");
    const engine::Object* ring = card->Child("ring");
    float fullest = 0, farthest = 0;
    // 40 frames are 4 s, twice m_Duration, so both the filling and the flight are seen.
    for (int frame = 0; frame < 40; ++frame) {
        Frames(1);
        // In every frame exactly one of the two is on: the ring while the card fills, the glow
        // while it flies. The card must not move before the ring has gone.
        EXPECT_NE(ring->IsOn(), card->Child("glow")->IsOn());
        if (ring->IsOn()) {
            EXPECT_EQ(X(card), 0);
            fullest = std::max(fullest, ring->Get<engine::Image>()->FillAmount());
        } else {
            farthest = std::max(farthest, X(card));
        }
    }
    // Frames are 0.1 s apart and may miss the exact end of each half, so the limits are below 1
    // and 100.
    EXPECT_GT(fullest, 0.8f);
    EXPECT_GT(farthest, 80);
}

TEST_F(EffectsTest, TweenSetPlaysOrResetsToStart) {
    engine::Object* window = scene.Open(R"(
        <UITweenComponent><m_UIEffectSets><m_UIEffectMoves>@a</m_UIEffectMoves></m_UIEffectSets>
        </UITweenComponent>
        <node name="a" size="10 10"><TweenPosition from="10 0 0" to="20 0 0"/></node>)");
    Frames(20);
    EXPECT_EQ(X(window->Child("a")), 20);
    auto* sets = window->Get<UITweenComponent>();
    // There is a single set, number 0. Numbers outside the list, on either side, must change
    // nothing.
    sets->PlayUIEffect(1, true);
    sets->PlayUIEffect(-1, true);
    EXPECT_EQ(X(window->Child("a")), 20);
    // With false the set goes back to its start and stays there; it would have left 10 within
    // these frames if it were playing.
    sets->PlayUIEffect(0, false);
    Frames(5);
    EXPECT_EQ(X(window->Child("a")), 10);
}

TEST_F(EffectsTest, ChildrenAppearOneByOneAlsoWhilePaused) {
    engine::Object* row = scene
                              .Open(R"(
        <node name="row" active="false"><TweenVisible m_TimePerOne="0.5" m_StartIndex="1"/>
          <node name="0"/><node name="1"/><node name="2"/><node name="3"/></node>)")
                              ->Child("row");
    std::vector<int> shown;
    // Set before the node is activated, so that no child can appear unnoticed.
    row->Get<TweenVisible>()->visbleCb = [&](int index) { shown.push_back(index); };
    engine::Clock::SetTimeScale(0);
    row->SetActive(true);
    // The first child comes with the third frame, sooner than a full m_TimePerOne. The ten frames
    // after that last 1 s, enough for two more children at 0.5 s each. Time scale 0 must not hold
    // them up.
    Frames(2);
    EXPECT_EQ(shown, std::vector<int>());
    Frames(1);
    EXPECT_EQ(shown, (std::vector{1}));
    Frames(10);
    EXPECT_EQ(shown, (std::vector{1, 2, 3}));
    // Children before m_StartIndex are neither reported nor shown.
    EXPECT_FALSE(row->Child(0)->IsOn());
}

TEST_F(EffectsTest, EffectsHideDestroyAndActivateAfterDelay) {
    engine::Object* window = scene.Open(R"(
        <node name="hides"><UIEffect bHadeBySelf="true" HadeTime="1"/></node>
        <node name="holder"><node name="ends">
          <UIEffectFx destoryBySelf="true" destoryTime="1" destoryParent="true"/></node></node>
        <node name="switch"><UIEffectDelayActive ActiveTime="1"><m_RootNode>@late</m_RootNode>
          </UIEffectDelayActive></node>
        <node name="late"/>)");
    // Half a second is before all the times of 1 s in the markup, and the ten further frames go
    // past them. The node "late" is active in the markup, so it is the effect that switches it off
    // until its time comes.
    Frames(5);
    EXPECT_TRUE(window->Child("hides")->IsOn());
    EXPECT_TRUE(window->Child("holder"));
    EXPECT_FALSE(window->Child("late")->IsOn());
    Frames(10);
    EXPECT_FALSE(window->Child("hides")->IsOn());
    // With destoryParent the node above the effect is removed as well, not just the one that
    // carries it.
    EXPECT_FALSE(window->Child("holder"));
    EXPECT_TRUE(window->Child("late")->IsOn());
}

TEST_F(EffectsTest, CopiesFlyToTargetOneAfterAnother) {
    engine::Object* window = scene.Open(R"(
        <node name="root" active="false">
          <UIAnimtonEffectRoot m_CopyNum="2" m_IntervalTime="0.5" m_UIAnimationEffect="@coin"/></node>
        <node name="goal" pos="200 0"/>
        <node name="coin" size="10 10" active="false"><CanvasGroup/><UIAnimationEffect m_AllTime="1">
          <m_AnimationPos m_IsEnable="true" m_TargetTransform="@goal" m_PosX="0:0 1:1" m_PosY="0:0 1:1"/>
        </UIAnimationEffect></node>)");
    engine::Object* root = window->Child("root");
    root->SetActive(true);
    Frames(2);
    // The markup has three nodes, and the two copies are added behind them as children 3 and 4.
    // After 0.2 s the second copy exists but is still invisible, as it starts 0.5 s after the
    // first.
    ASSERT_EQ(window->ChildCount(), 5);
    const engine::Object *first = window->Child(3), *second = window->Child(4);
    EXPECT_GT(X(first), 0);
    EXPECT_EQ(second->Get<engine::CanvasGroup>()->alpha, 0);
    // The second copy needs 0.5 s of waiting and 1 s of flight, so after 2.2 s in all both must be
    // at the goal.
    Frames(20);
    EXPECT_NEAR(X(first), 200, 1);
    EXPECT_NEAR(X(second), 200, 1);
    // Switching the root off removes the copies and leaves the three nodes of the markup.
    root->SetActive(false);
    Frames(1);
    EXPECT_EQ(window->ChildCount(), 3);
}

TEST_F(EffectsTest, OneMarkerMovesToTheChosenTab) {
    engine::Object* window = scene.Open(R"(
        <node name="mark" active="false"/>
        <node name="a"><Toggle checked="true"/><UITableEffectMain toggle="@a" uiEffect="@a/place" yeQian="@mark"/>
          <node name="place"/></node>
        <node name="b"><Toggle/><UITableEffectMain toggle="@b" uiEffect="@b/place" yeQian="@mark"/>
          <node name="place"/></node>)");
    const engine::Object *a = window->Find("a/place"), *b = window->Find("b/place");
    // Both tabs share one marker. The tab that is checked from the start has already taken it as a
    // child and activated it.
    ASSERT_EQ(a->ChildCount(), 1);
    EXPECT_TRUE(a->Child(0)->IsActive());
    // The marker moves to the new tab within this call, without a frame. The child counts show
    // that it was moved and not copied.
    window->Child("b")->Get<engine::Toggle>()->SetChecked(true);
    EXPECT_EQ(a->ChildCount(), 0);
    EXPECT_EQ(b->ChildCount(), 1);
}

}  // namespace
