/*
 * Measures a frame of a canvas with a long list in three states: at rest, scrolling, and with one
 * text that changes. MakeList builds the same screen for each of them and lets it settle, so the
 * differences between the results come from what the loops do.
 */
#include "Allocations.h"
#include "engine/Engine.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Text.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr int kRows = 250;  // of eight elements each: 2,000
constexpr float kFrame = 1 / 30.0f;
constexpr Vec2 kCell{340, 60};

// Creates a child with a box of the given size and place, and then adds the component to it.
// Returns the component, so callers go through Owner to nest further elements in it.
template <class T>
T* Add(Object* parent, Vec2 centre, Vec2 size) {
    Object* object = Object::Create("element", parent);
    object->AddBox()->SetSizeDelta(size);
    object->Box()->SetAnchoredPosition(centre);
    return object->Add<T>();
}

/// A screen with a long list of rows: a frame, an icon, two images and four texts in each.
RectTransform* MakeList() {
    // A static initialiser runs once, so Start is called for the first list only. Later calls just
    // reset the loop.
    static const bool started = (Start({.headless = true}), true);
    (void)started;
    Loop::Reset();
    auto* camera = Object::Create("UICamera")->Add<Camera>();
    camera->orthographic = true;
    camera->size = 1;
    Object* root = Object::Create("canvas");
    root->Add<CanvasScaler>();
    root->Add<Canvas>()->camera = camera;

    // All frames share this sprite. Its border of 8 on each side leaves a middle of 16 of the 32
    // pixels to stretch.
    const auto border = Sprite::FromTexture(std::make_shared<Texture>(32, 32));
    border->border = {8, 8, 8, 8};
    Object* view = Add<RectMask>(root, {}, {700, 1200})->Owner();
    // Two cells of 340 fit into the width of 700, so 250 rows need 125 lines of 60, a height of
    // 7,500. The view is 1,200 high and masks the rest.
    Object* content = Add<GridLayout>(view, {}, {700, kRows / 2 * kCell.y})->Owner();
    content->Get<GridLayout>()->cellSize = kCell;
    for (int row = 0; row < kRows; ++row) {
        auto* frame = Add<Image>(content, {}, kCell);
        frame->SetSprite(border);
        frame->SetType(ImageType::Sliced);
        // The images stand at x = -140, -90 and -40, left of the texts.
        for (int i = 0; i < 3; ++i)
            Add<Image>(frame->Owner(), {-140.0f + 50 * static_cast<float>(i), 0}, {40, 40});
        // The texts stand at y = 20, 7, -6 and -19, one height of 13 apart. Their numbers run from
        // 0 to 999, so no two texts are equal.
        for (int i = 0; i < 4; ++i)
            Add<Text>(frame->Owner(), {60, 20 - 13 * static_cast<float>(i)}, {180, 13})
                ->SetText("守灯人 Keeper " + std::to_string(row * 4 + i));
    }
    for (int i = 0; i < 3; ++i) Loop::Step(kFrame);
    return content->Box();
}

void FrameOfCanvasAtRest(benchmark::State& state) {
    MakeList();
    AllocationCounter allocations(state);
    for (auto _ : state) Loop::Step(kFrame);
    // Read after the loop, so it describes the last frame and is not an average.
    state.counters["batches"] = static_cast<double>(CurrentDrawList().Batches().size());
}
BENCHMARK(FrameOfCanvasAtRest)->Unit(benchmark::kMicrosecond);

void FrameOfScrollingList(benchmark::State& state) {
    RectTransform* content = MakeList();
    float y = 0;
    const auto scroll = [&] {
        // Moves up by 7.3 a frame and jumps from just above 3000 back to -3000. From 0 the first
        // jump comes after about 411 frames and a full round takes about 823, which the warm-up of
        // 1,000 covers.
        y = y > 3000 ? -3000 : y + 7.3f;
        content->SetAnchoredPosition({0, y});
        Loop::Step(kFrame);
    };
    for (int i = 0; i < 1000; ++i) scroll();  // once past every row
    AllocationCounter allocations(state);
    for (auto _ : state) scroll();
}
BENCHMARK(FrameOfScrollingList)->Unit(benchmark::kMicrosecond);

/// The cost of a number that counts up on a screen.
void FrameWithANewText(benchmark::State& state) {
    auto* text = MakeList()->Owner().GetInChildren<Text>();
    int number = 0;
    AllocationCounter allocations(state);
    for (auto _ : state) {
        // The number grows in each iteration, so the text is never the same as in the frame
        // before.
        text->SetText(std::to_string(++number));
        Loop::Step(kFrame);
    }
}
BENCHMARK(FrameWithANewText)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
