/*
 * Times frames of the engine without a display: numbers that jump off units, plain labels with the
 * same look, and a scrolling grid that reuses its cells. MakeCanvas() gives each run a reset loop
 * with a camera and canvas, below which the benchmark builds its objects. The loops then change a
 * little and step one frame of 1/60 second. The first two draw on the same prefab and the same
 * count, which makes their times comparable.
 */
#include "../engine/Allocations.h"
#include "display/hud_text/HUDTextDisplay.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/controls/ScrollView.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "ui/battle/Components.h"
#include "ui_framework/Components.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

// A frame with 200 numbers that jump off units may take twice as long as one in which labels of the
// same look move and fade, and must not allocate. Scrolling 10,000 entries may take 1.2 times as
// long as 20.

namespace {

using engine::Object;
using engine::Vec2;

constexpr int kNumbers = 200;
constexpr float kFrame = 1 / 60.0f;

Object* MakeCanvas() {
    // The comma expression starts the engine on the first call and yields true. Being static, it
    // runs once per process, although the benchmarks call this function repeatedly.
    static const bool isStarted = (engine::Start({.headless = true}), true);
    (void)isStarted;
    engine::Loop::Reset();
    RegisterBattleUIComponents(engine::Classes::Get());
    RegisterFrameworkComponents(engine::Classes::Get());
    auto* camera = Object::Create("UICamera")->Add<engine::Camera>();
    camera->orthographic = true;
    camera->size = 1;
    Object* canvas = Object::Create("canvas");
    canvas->Add<engine::CanvasScaler>();
    canvas->Add<engine::Canvas>()->camera = camera;
    return canvas;
}

std::shared_ptr<engine::Template> NumbersTemplate() {
    return engine::Assets::LoadNow<engine::Template>("Assets/Res/UI/Prefab/HUDTextDisplay.prefab");
}

// Keeps 200 numbers in the air by replacing them all every 30 measured frames. With the two frames
// of warm-up a batch has to last 32 frames, about 0.53 seconds; numbers that ended sooner would
// make the later frames cheaper.
void PictureOfNumbers(benchmark::State& state) {
    constexpr int kLifetimeFrames = 30;
    Object* canvas = MakeCanvas();
    auto* numbers = engine::Copy(NumbersTemplate()->Root(), canvas)->Get<HUDTextDisplay>();
    numbers->Preload();
    int frame = 0;
    long allocations = 0;
    for (auto _ : state) {
        // True in frames 0, 30, 60 and so on, so the first batch is added here as well.
        if (frame++ % kLifetimeFrames == 0) {
            state.PauseTiming();
            numbers->RecycleAllEntry();
            for (int i = 0; i < kNumbers; ++i)
                numbers->Add({std::to_string(i),
                              HUDFontType::NormalDamage,
                              false,
                              engine::kWhite,
                              {},
                              0,
                              0});
            // Lets the new numbers go through their first frames untimed, so that setting them up
            // is not part of the result.
            for (int i = 0; i < 2; ++i) engine::Loop::Step(kFrame);
            state.ResumeTiming();
        }
        // Counts just around the measured step, because adding the batch may allocate.
        const long before = AllocationCounter::Total();
        engine::Loop::Step(kFrame);
        allocations += AllocationCounter::Total() - before;
    }
    state.counters["allocations"] =
        static_cast<double>(allocations) / static_cast<double>(state.iterations());
    // Guards the lifetime chosen above: if numbers had run out, the measured frames would have
    // shown fewer than 200.
    if (numbers->GetUsedNum() != kNumbers) state.SkipWithError("some numbers have ended");
}
BENCHMARK(PictureOfNumbers)->Unit(benchmark::kMicrosecond);

// The counterpart of PictureOfNumbers(): it copies the node of the same prefab 200 times and moves
// the copies itself, without HUDTextDisplay.
void PictureOfLabels(benchmark::State& state) {
    Object* canvas = MakeCanvas();
    const auto numbers = NumbersTemplate();
    std::vector<engine::CanvasGroup*> labels;
    for (int i = 0; i < kNumbers; ++i) {
        Object* label = engine::Copy(numbers->Root()->Child("node"), canvas);
        label->SetActive(true);
        label->Child("cri")->SetActive(false);
        label->GetInChildren<engine::Text>()->SetText(std::to_string(i));
        labels.push_back(label->Get<engine::CanvasGroup>());
    }
    // These frames take the first layout and drawing of the labels out of the measurement.
    for (int i = 0; i < 10; ++i) engine::Loop::Step(kFrame);
    for (auto _ : state) {
        for (engine::CanvasGroup* label : labels) {
            label->Box()->SetAnchoredPosition(label->Box()->AnchoredPosition() + Vec2(0, 0.01f));
            // Fades by 0.0001 per frame and returns to 1 at about 0.5, after some 5,000 frames.
            // The opacity thus changes in every frame, yet the labels stay visible.
            label->alpha = label->alpha > 0.5f ? label->alpha - 1e-4f : 1;
        }
        engine::Loop::Step(kFrame);
    }
}
BENCHMARK(PictureOfLabels)->Unit(benchmark::kMicrosecond);

// Scrolls a column of cells, each as wide as the view and 60 high, so the view of 600 has room for
// 10 rows. The number of entries is the argument; the pool size stays 12.
void ScrollGrid(benchmark::State& state) {
    constexpr Vec2 kCell{300, 60};
    Object* view = Object::Create("view", MakeCanvas());
    view->AddBox()->SetSizeDelta({300, 600});
    Object* content = Object::Create("content", view);
    // Stretches the content over the width of the view and ties its top edge to the view's top, so
    // a growing vertical position reveals later entries.
    content->AddBox()->SetAnchorMin({0, 1});
    content->Box()->SetAnchorMax({1, 1});
    content->Box()->SetPivot({0.5f, 1});
    auto* scroll = view->Add<engine::ScrollView>();
    scroll->content = content;
    scroll->horizontal = false;
    auto* layout = content->Add<engine::GridLayout>();
    layout->cellSize = kCell;
    Object* cell = Object::Create("cell", content);
    cell->AddBox();
    cell->Add<engine::Text>();
    auto* grid = content->Add<InfinityGridLayoutGroupNew>();
    grid->InitPool(12);
    grid->updateChildrenCallback = [](int index, Object* shown) {
        // One digit for any index, so texts do not get longer, and slower, with the larger list.
        shown->Get<engine::Text>()->SetText(std::to_string(index % 10));
    };
    grid->SetAmount(static_cast<int>(state.range(0)), true);
    float at = 0, step = 20;
    for (auto _ : state) {
        at += step;
        // 20 entries of 60 are 1200 high, which leaves 600 to scroll in a view of 600. The
        // position climbs from 20 to 600 in steps of 20, then returns to 0 and turns again; the
        // long list covers the same distance.
        if (at <= 0 || at >= 600) step = -step;  // as far as the short list goes
        content->Box()->SetAnchoredPosition({0, at});
        engine::Loop::Step(kFrame);
    }
}
BENCHMARK(ScrollGrid)->Arg(20)->Arg(10000)->Unit(benchmark::kMicrosecond);

}  // namespace
