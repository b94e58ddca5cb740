/*
 * Checks which tweens stand still once a veil is added to a canvas. Tweens are placed before and
 * after the veil in drawing order and on a canvas above it, and their progress is compared before
 * and after a short run. The looping ones behind the veil must stop, and go on when it is
 * deactivated.
 */
#include "engine/canvas/Veil.h"

#include <gtest/gtest.h>

#include "CanvasScene.h"
#include "engine/animation/Tween.h"

namespace engine {
namespace {

TEST(Veil, PausesLoopingTweensBehindIt) {
    const CanvasScene scene;
    const auto add = [](Object* parent, TweenStyle style) {
        auto* tween = CanvasScene::Box(parent, {}, {9, 9})->Add<TweenScale>();
        tween->style = style;
        tween->duration = 100;
        tween->to = {9, 9, 9};
        return tween;
    };
    const TweenScale* behind = add(scene.Root(), TweenStyle::PingPong);
    const TweenScale* ending = add(scene.Root(), TweenStyle::Once);
    Object* window = CanvasScene::Box(scene.Root(), {}, {});
    const TweenScale* ofWindow = add(window, TweenStyle::Loop);
    // The veil's object comes after one tween of its own window and before the other, so the first
    // is behind it and the second in front.
    Object* dim = CanvasScene::Box(window, {}, {});
    const TweenScale* inFront = add(window, TweenStyle::Loop);
    const TweenScale* far = add(scene.AddCanvas("above", 1)->Owner(), TweenStyle::Loop);
    // A run of 0.2 seconds is short against the duration of 100, so no tween ends or starts over
    // meanwhile.
    const auto moves = [](const TweenScale* tween) {
        const float before = tween->Factor();
        Loop::Run(0.2f);
        return tween->Factor() != before;
    };
    Loop::Run(1);
    dim->Add<Veil>();
    const float stopped = behind->Factor();
    EXPECT_FALSE(moves(behind));
    EXPECT_FALSE(moves(ofWindow));
    EXPECT_TRUE(moves(ending)) << "code may wait for its end";
    EXPECT_TRUE(moves(inFront));
    EXPECT_TRUE(moves(far));
    dim->SetActive(false);
    EXPECT_TRUE(moves(behind));
    EXPECT_NEAR(behind->Factor(), stopped, 0.01f) << "continues where it stopped";
}

}  // namespace
}  // namespace engine
