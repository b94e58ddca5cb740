/*
 * Measures a frame of the engine loop with 1,024 animated objects of one kind: skeletons, sprite
 * sheets or tweens. Each benchmark hands a function that makes one object to FrameOf, which builds
 * the scene, warms it up and times the steps.
 */
#include "Allocations.h"
#include "engine/Engine.h"
#include "engine/animation/EffectAnimation.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/animation/Tween.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr int kUnits = 1024;  // the most that a battle shows
constexpr int kParts = 5;

std::shared_ptr<Clip> Run() {
    auto clip = std::make_shared<Clip>();
    clip->name = "run";
    // Begins and ends at -20, so the swing repeats without a jump.
    const Curve swing({{0, -20}, {0.25f, 20}, {0.5f, -20}});
    for (int i = 0; i < kParts; ++i)
        clip->tracks.push_back({"part" + std::to_string(i), "euler.z", swing});
    clip->tracks.push_back({"", "pos.y", Curve::EaseInOut(0, 0, 0.5f, 0.1f)});
    // Equals the time of the last keys, so a round ends exactly where the curves do.
    clip->length = 0.5f;
    return clip;
}

/// Creates a figure without images, as drawing has its own benchmarks.
void MakeFigure(const std::shared_ptr<Clip>& clip) {
    Object* figure = Object::Create("figure");
    // The names have to match the tracks from Run, part0 to part4, as the clip finds its targets
    // by name.
    for (int i = 0; i < kParts; ++i) Object::Create("part" + std::to_string(i), figure);
    auto* skeleton = figure->Add<SkeletonAnimation>();
    skeleton->clips = {clip};
    skeleton->Play("run", true);
}

void MakeSheet() {
    Object* object = Object::Create("sheet");
    object->Add<SpriteRenderer>();
    auto* sheet = object->Add<SpriteSheetAnimation>();
    sheet->columns = sheet->rows = 4;
}

void MakeTween() {
    auto* tween = Object::Create("tween")->Add<TweenPosition>();
    tween->to = {1, 2, 3};
    tween->style = TweenStyle::PingPong;
    tween->method = Ease::EaseInOut;
}

// Make is called once for each object and must add it to the current scene. The library may call a
// benchmark several times to find the number of iterations, so the loop is reset and the scene
// built anew each time. The three steps before the counter take the work of the first frames out
// of the result.
template <class Make>
void FrameOf(benchmark::State& state, Make make) {
    Start({.headless = true});
    Loop::Reset();
    for (int i = 0; i < kUnits; ++i) make();
    for (int i = 0; i < 3; ++i) Loop::Step(1 / 30.0f);
    AllocationCounter allocations(state);
    for (auto _ : state) Loop::Step(1 / 30.0f);
}

void FrameOfFigures(benchmark::State& state) {
    // The clip is made once and shared by all figures, which leaves its creation out of the loop
    // over the units.
    FrameOf(state, [clip = Run()] { MakeFigure(clip); });
}
BENCHMARK(FrameOfFigures)->Unit(benchmark::kMicrosecond);

void FrameOfSpriteSheets(benchmark::State& state) {
    FrameOf(state, MakeSheet);
}
BENCHMARK(FrameOfSpriteSheets)->Unit(benchmark::kMicrosecond);

void FrameOfTweens(benchmark::State& state) {
    FrameOf(state, MakeTween);
}
BENCHMARK(FrameOfTweens)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
