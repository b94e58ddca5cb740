/*
 * Checks tweens from their timing and easing to their finish handlers, restarts and use on a
 * canvas. Most tests move x from 0 to 10, so a position reads as tenths of the way. A tween's
 * first frame shows the start value, and time counts only from the second frame on. Expected
 * values throughout depend on this.
 */
#include "engine/animation/Tween.h"

#include "../canvas/CanvasScene.h"
#include "AnimationScene.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"

namespace engine {
namespace {

class TweenTest : public AnimationScene {
  protected:
    TweenPosition* Add() {
        auto* tween = m_Object->Add<TweenPosition>();
        tween->to = {10, 0, 0};
        return tween;
    }
    /// Runs some frames and returns the position after each.
    std::vector<int> Positions(int frames) {
        std::vector<int> positions;
        for (int i = 0; i < frames; ++i) {
            Frames(1);
            // Rounding lets the caller compare whole numbers instead of inexact floats.
            positions.push_back(static_cast<int>(std::lround(X())));
        }
        return positions;
    }
};

TEST_F(TweenTest, SupportsOnceLoopAndPingPongStyles) {
    using Positions = std::vector<int>;
    // With a duration of 0.25 s, each frame after the first covers 0.4 of the way. The fourth
    // frame is at 1.2, which Once cuts to 1, Loop wraps to 0.2 and PingPong reflects to 0.8.
    // Playing backwards, Loop wraps -0.2 to 0.8.
    const struct {
        TweenStyle style;
        bool forward;
        Positions positions;
    } cases[] = {
        {TweenStyle::Once, true, {0, 4, 8, 10, 10}},   {TweenStyle::Once, false, {10, 6, 2, 0, 0}},
        {TweenStyle::Loop, true, {0, 4, 8, 2, 6}},     {TweenStyle::Loop, false, {10, 6, 2, 8, 4}},
        {TweenStyle::PingPong, true, {0, 4, 8, 8, 4}},
    };
    for (const auto& [style, forward, positions] : cases) {
        m_Object = Object::Create("moved");
        auto* tween = Add();
        tween->duration = 0.25f;
        tween->style = style;
        // The direction must be set first, because the beginning of a backward run is its far end,
        // 10.
        tween->Play(forward);
        tween->ResetToBeginning();
        // The local alias hides the fixture's method of the same name, hence this->.
        EXPECT_EQ(this->Positions(5), positions) << static_cast<int>(style) << forward;
        EXPECT_EQ(tween->IsOn(), style != TweenStyle::Once);
    }
}

TEST_F(TweenTest, AppliesEasingMethodAndCurve) {
    // EaseInOut gives (1 - cos 45°) / 2 = 0.14645 at a quarter. BounceIn mirrors BounceOut, taking
    // 1 minus its value at 1 - t.
    const struct {
        Ease method;
        float quarter, half;
    } cases[] = {
        {Ease::Linear, 2.5f, 5},
        {Ease::EaseIn, 0.7612f, 2.9289f},   // 1 - cos 22.5°, 1 - cos 45°
        {Ease::EaseOut, 3.8268f, 7.0711f},  // sin 22.5°, sin 45°
        {Ease::EaseInOut, 1.4645f, 5},
        {Ease::BounceOut, 4.7266f, 7.6563f},  // falls as 7.5625 t²; then its first jump
        {Ease::BounceIn, 0.2734f, 2.3438f},
    };
    auto* tween = Add();
    for (const auto& [method, quarter, half] : cases) {
        tween->method = method;
        tween->Sample(0.25f, false);
        EXPECT_NEAR(X(), quarter, 1e-3f) << static_cast<int>(method);
        tween->Sample(0.5f, false);
        EXPECT_NEAR(X(), half, 1e-3f) << static_cast<int>(method);
        tween->Sample(1, false);
        EXPECT_NEAR(X(), 10, 1e-4f) << static_cast<int>(method);
    }
    tween->method = Ease::Linear;
    tween->curve = Curve({{0, 0}, {0.5f, 1.2f}, {1, 1}});
    // The curve's 1.2 is not cut to 1, so a tween can overshoot its target: 1.2 * 10 = 12.
    tween->Sample(0.5f, false);
    EXPECT_NEAR(X(), 12, 1e-4f);
}

TEST_F(TweenTest, FinishesAndCallsHandlersWhileTimeIsPaused) {
    Clock::SetTimeScale(0);
    auto* purse = Object::Create("purse")->Add<Listener>();
    auto* piece = Add();
    piece->worldSpace = true;
    piece->duration = 0.6f;
    piece->delay = 0.2f;
    piece->receiver = purse->Owner();
    piece->callWhenFinished = "Heard";
    int gold = 0;
    piece->onFinished.Add([&] { gold += 5; });
    // The first frame counts no time, so the third is at 0.2 s, just when the delay ends. The
    // seventh is 0.4 s into the 0.6 s of movement.
    Frames(3);
    EXPECT_EQ(X(), 0);
    Frames(4);
    EXPECT_NEAR(X(), 10 * 4 / 6.0f, 1e-3f);
    Frames(4);
    EXPECT_EQ(X(), 10);
    EXPECT_EQ(gold, 5);
    EXPECT_EQ(purse->count, 1);

    auto* battle = Object::Create("battle")->Add<TweenPosition>();
    // Tweens ignore the time scale by default; this one follows the paused clock and must not
    // move.
    battle->ignoreTimeScale = false;
    battle->to = {10, 0, 0};
    Frames(20);
    EXPECT_EQ(battle->Owner()->LocalPosition().x, 0);
}

/// Plays from the beginning whenever it is switched on, like the client's own effects.
class SelfStartingAlpha : public TweenAlpha {
  public:
    void Created() override { wasCreated = true; }
    // Created must come before the first Enabled, even if a parent switches the tween on.
    void Enabled() override {
        EXPECT_TRUE(wasCreated);
        ResetToBeginning();
        PlayForward();
    }
    bool wasCreated = false;
};

/// Restarts all tweens below it.
class Window : public Component {
  public:
    // Switching off and on makes each tween's Enabled run anew, while the window itself is still
    // being enabled.
    void Enabled() override {
        for (auto* tween : Owner()->GetAllInChildren<Tween>()) {
            tween->SetOn(false);
            tween->SetOn(true);
        }
    }
};

TEST_F(TweenTest, RestartsWhenParentReenablesIt) {
    // While the parent is inactive, the tree can be completed and the tween's start value set
    // before anything is enabled.
    m_Object->SetActive(false);
    m_Object->Add<Window>();
    Object* child = Object::Create("child", m_Object);
    auto* group = child->Add<CanvasGroup>();
    auto* tween = child->Add<SelfStartingAlpha>();
    tween->from = 0.25f;
    m_Object->SetActive(true);
    EXPECT_EQ(group->alpha, 0.25f);
    Frames(12);
    EXPECT_EQ(group->alpha, 1);
    m_Object->SetActive(false);
    m_Object->SetActive(true);
    EXPECT_EQ(group->alpha, 0.25f);
}

TEST_F(TweenTest, BeginToStartsFromCurrentValue) {
    auto* group = m_Object->Add<CanvasGroup>();
    group->alpha = 0.5f;
    // The tween class restarts itself when enabled, which must not disturb the start value of 0.5
    // taken from the group. The sixth frame is at 0.5 s, halfway from 0.5 to 0.
    auto* tween = Tween::BeginTo<SelfStartingAlpha>(m_Object, 1, 0.0f);
    EXPECT_EQ(group->alpha, 0.5f);
    Frames(6);
    EXPECT_NEAR(group->alpha, 0.25f, 1e-4f);
    Frames(10);
    EXPECT_EQ(group->alpha, 0);

    // The existing tween is reused rather than joined by a second one. A duration of 0 applies the
    // target at once and leaves the tween off.
    EXPECT_EQ(Tween::BeginTo<SelfStartingAlpha>(m_Object, 0, 0.8f), tween);
    EXPECT_EQ(group->alpha, 0.8f);
    EXPECT_FALSE(tween->IsOn());
}

TEST(TweenOnCanvas, PositionIsRelativeToAnchors) {
    CanvasScene scene;
    Object* box = CanvasScene::Box(scene.Root(), {0, 0}, {10, 10});
    box->Box()->SetAnchorMin({0, 1});
    box->Box()->SetAnchorMax({0, 1});
    TweenPosition::Begin(box, 0, {30, -20, 0});
    EXPECT_EQ(box->Box()->AnchoredPosition(), (Vec2{30, -20}));
    TweenPosition::Begin(box, 1, {50, 60, 0});
    // The first frame counts no time, so the box must still be where the previous tween left it.
    Loop::Step(0.1f);
    EXPECT_EQ(box->Box()->AnchoredPosition(), (Vec2{30, -20}))
        << "starts from the current position";
}

}  // namespace
}  // namespace engine
