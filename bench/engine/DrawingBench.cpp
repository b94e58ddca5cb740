/*
 * Measures sprites and particles in the engine loop, and the drawing of their pictures in
 * software. NewScene must come first, as it starts the engine, empties the loop and adds the
 * camera. MakeSprites then fills the scene, with a chosen number of sprites that move. Some
 * benchmarks time only the loop, PictureOfSprites only the rasterising of a finished draw list,
 * and RedrawSprites both together.
 */
#include "Allocations.h"
#include "engine/Engine.h"
#include "engine/device/Screen.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/drawing/Rasteriser.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr float kFrame = 1 / 30.0f;
constexpr int kSprites = 1024;  // the most units that a battle shows
constexpr int kTextures = 8;

class Wanderer : public Component {
  public:
    // Steps by -0.01 and then by 0.01, so the object is back after two frames. It counts as moved
    // in each frame without ever leaving its place in the grid.
    void Frame() override {
        m_Step = -m_Step;
        Owner()->SetLocalPosition(Owner()->LocalPosition() + Vec3(m_Step, 0, m_Step));
    }

  private:
    float m_Step = 0.01f;
};

Camera* NewScene() {
    Start({.headless = true});
    Loop::Reset();
    auto* camera = Object::Create("camera")->Add<Camera>();
    camera->orthographic = true;
    return camera;
}

void MakeSprites(int wanderers = kSprites) {
    std::vector<std::shared_ptr<Sprite>> sprites;
    // Each sprite gets a texture of its own, so sprites that follow each other do not share one.
    for (int i = 0; i < kTextures; ++i)
        sprites.push_back(Sprite::FromTexture(
            std::make_shared<Texture>(64, 64, std::vector<uint32_t>(64 * 64, 0x80ffffff))));
    for (int i = 0; i < kSprites; ++i) {
        Object* object = Object::Create("sprite");
        // A grid of 32 by 32 with mixed depths: i = 100 gives x = -1.5, y = -3.25 and z = 61. As 7
        // and 64 have no common factor, all 64 depths occur, with 16 sprites on each. Sorting by
        // depth thus differs from the order of creation.
        object->SetPosition({static_cast<float>(i % 32 - 16) / 8,
                             static_cast<float>(i / 32 - 16) / 4,
                             1 + static_cast<float>(i * 7 % 64)});
        object->Add<SpriteRenderer>()->sprite = sprites[static_cast<size_t>(i % kTextures)];
        // Only the first sprites move, so an argument of 1 leaves all but sprite 0 at rest.
        if (i < wanderers) object->Add<Wanderer>();
    }
}

void FrameOfSprites(benchmark::State& state) {
    NewScene();
    MakeSprites();
    for (int i = 0; i < 3; ++i) Loop::Step(kFrame);
    AllocationCounter allocations(state);
    for (auto _ : state) Loop::Step(kFrame);
}
BENCHMARK(FrameOfSprites)->Unit(benchmark::kMicrosecond);

/// Units of eight sprites each. The time must grow linearly with their number.
void RestartSprites(benchmark::State& state) {
    constexpr int kSpritesPerUnit = 8;
    NewScene();
    Object* root = Object::Create("units");
    // Makes 16,000 sprites for the argument 2000 and 32,000 for 4000, all directly under one root.
    // Linear growth means that the second run takes about twice as long.
    for (int i = 0; i < state.range(0) * kSpritesPerUnit; ++i)
        Object::Create("sprite", root)->Add<SpriteRenderer>();
    Loop::Step(kFrame);
    for (auto _ : state) {
        root->SetActive(false);
        // Runs a frame while the whole tree is inactive, so that switching off and on do not fall
        // into the same frame.
        Loop::Step(kFrame);
        root->SetActive(true);
    }
}
BENCHMARK(RestartSprites)->Arg(2000)->Arg(4000)->Unit(benchmark::kMillisecond);

void FrameOfParticles(benchmark::State& state) {
    NewScene();
    for (int i = 0; i < 50; ++i) {
        Object* object = Object::Create("effect");
        object->SetPosition({0, 0, 10});
        auto* system = object->Add<ParticleSystem>();
        system->rate = 50;
        system->lifetime = 1;
    }
    // 300 frames are ten seconds, or ten lifetimes. By then as many particles end as begin: about
    // 50 in each system at a rate of 50 and a lifetime of 1, so about 2,500 in all.
    for (int i = 0; i < 300; ++i) Loop::Step(kFrame);
    AllocationCounter allocations(state);
    for (auto _ : state) Loop::Step(kFrame);
}
BENCHMARK(FrameOfParticles)->Unit(benchmark::kMicrosecond);

void PictureOfSprites(benchmark::State& state) {
    NewScene();
    MakeSprites();
    // One step fills the draw list. The loop then rasterises that same list again and again,
    // without stepping the engine.
    Loop::Step(kFrame);
    for (auto _ : state)
        benchmark::DoNotOptimize(
            Rasterise(CurrentDrawList(), Screen::Width(), Screen::Height()).data());
}
BENCHMARK(PictureOfSprites)->Unit(benchmark::kMillisecond);

/// The cost of a frame without a graphics card: all sprites move, or only one.
void RedrawSprites(benchmark::State& state) {
    NewScene();
    MakeSprites(static_cast<int>(state.range(0)));
    // Lives across the frames, unlike the single call in PictureOfSprites, so it can keep what it
    // needs from one picture to the next.
    Rasteriser rasteriser;
    const auto draw = [&] {
        Loop::Step(kFrame);
        rasteriser.Draw(CurrentDrawList(), Screen::Width(), Screen::Height());
    };
    for (int i = 0; i < 3; ++i) draw();
    AllocationCounter allocations(state);
    for (auto _ : state) draw();
}
BENCHMARK(RedrawSprites)->Arg(kSprites)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
