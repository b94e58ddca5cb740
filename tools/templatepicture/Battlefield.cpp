/*
 * Fills the scene with copies of one template, made at different times so that they all reach
 * their planned ages at the same final moment. ShowOnBattlefield loads the ground and the
 * template, sets up the camera and works through the list from Plan, running the engine's loop
 * between appearances. The caller takes the picture afterwards, from the scene as it then stands.
 */
#include "templatepicture/Battlefield.h"

#include <algorithm>
#include <iostream>
#include <vector>

#include "display/Components.h"
#include "display/effects/EffectPlayer.h"
#include "display/effects/LightningEffect.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"

namespace {

using engine::Object, engine::SkeletonAnimation, engine::Vec3;

constexpr int kMoments = 8;
constexpr float kHalfHeight = 6.7f;  // of what the camera sees, in metres
constexpr float kMaxFrameTime = 1 / 60.0f;

/// How long effects are shown: a burst, a mark on the sand, and a lasting one.
constexpr float kEffectSeconds[] = {0.3f, 1, 5};

/// Templates of units and grounds are upright; this lays them flat on the battlefield.
constexpr Vec3 kFlatRotation{90, 0, 0};

std::shared_ptr<engine::Template> Load(const std::string& name) {
    std::string error;
    auto loaded =
        engine::Assets::LoadNow<engine::Template>("Assets/Res/" + name + ".prefab", &error);
    if (!loaded) std::cerr << error << "\n";
    return loaded;
}

// Returns the visible width in metres: `size` is half the height, so the picture covers 13.4 m
// from top to bottom.
float AddCamera() {
    Object* owner = Object::Create("Camera");
    owner->SetPosition({0, 20, 0});
    owner->SetEuler(kFlatRotation);
    auto* camera = owner->Add<engine::Camera>();
    camera->orthographic = true;
    camera->size = kHalfHeight;
    return camera->Aspect() * 2 * kHalfHeight;
}

/// One of the eight copies. It appears at `time`, to have the right age in the picture.
struct Appearance {
    float time;
    Vec3 place;
    std::string animation;  // empty for effects
};

// Makes a row for each clip of the figure, or one for each of kEffectSeconds if there is no
// figure. The oldest copy of the longest row appears at 0. With rows of 0.3, 1 and 5 s, the oldest
// copy of the first row appears at 4.7 s.
std::vector<Appearance> Plan(const SkeletonAnimation* figure, float width) {
    std::vector<std::pair<std::string, float>> rows;  // animation, seconds
    if (figure)
        for (const auto& clip : figure->clips) rows.emplace_back(clip->name, clip->length);
    else
        for (const float seconds : kEffectSeconds) rows.emplace_back("", seconds);

    float longest = 0;
    for (const auto& [animation, seconds] : rows) longest = std::max(longest, seconds);
    std::vector<Appearance> plan;
    const float distance = 2 * kHalfHeight / static_cast<float>(rows.size());
    for (size_t row = 0; row < rows.size(); ++row)
        for (int column = 0; column < kMoments; ++column) {
            // Column 0 has age 0 and column 7 the full length, hence the division by 7 instead of
            // 8.
            const float age = rows[row].second * static_cast<float>(column) / (kMoments - 1);
            const float x = width * ((static_cast<float>(column) + 0.5f) / kMoments - 0.5f);
            const float z = kHalfHeight - distance * (static_cast<float>(row) + 0.5f);
            plan.push_back({longest - age, {x, 0, z}, rows[row].first});
        }
    // ShowOnBattlefield waits for the difference between neighbours, so the times must not go
    // down.
    std::ranges::stable_sort(plan, {}, &Appearance::time);
    return plan;
}

/// Plays an effect as battles do: trails and lightning are only visible when played.
void Play(EffectPlayer& effect, Vec3 place) {
    constexpr Vec3 kLineOffset{0, 0, 1.5f};
    if (effect.Owner()->Get<LightningEffect>())
        return effect.PlayLineRenderEffect(place, place + kLineOffset, nullptr);
    effect.Play(place, {}, nullptr);
    effect.Replay(true);
}

void Wait(float seconds) {
    // Cuts the time into frames of at most 1/60 s: 0.04 s takes two full ones and a rest of about
    // 0.007 s. Zero runs none, so copies with equal times appear together.
    for (; seconds > 0; seconds -= kMaxFrameTime)
        engine::Loop::Step(std::min(seconds, kMaxFrameTime));
}

}  // namespace

bool ShowOnBattlefield(const std::string& name, const std::string& place) {
    RegisterDisplayComponents(engine::Classes::Get());
    const auto ground = Load("Scene/Background/" + place), shown = Load(name);
    if (!ground || !shown) return false;
    const float width = AddCamera();
    engine::Copy(ground->Root())->SetEuler(kFlatRotation);

    float now = 0;
    const Object* root = shown->Root();
    const auto* figure =
        root->ChildCount() > 0 ? root->Child(0)->Get<SkeletonAnimation>() : nullptr;
    for (const Appearance& next : Plan(figure, width)) {
        Wait(next.time - now);
        now = next.time;
        Object* copy = engine::Copy(shown->Root());
        copy->SetPosition(next.place);
        if (name.starts_with("Model/")) copy->SetEuler(kFlatRotation);
        if (auto* effect = copy->Get<EffectPlayer>()) Play(*effect, next.place);
        // Only clips give a name here, so the template had a figure on its first child, and the
        // copy is built alike.
        if (!next.animation.empty())
            copy->Child(0)->Get<SkeletonAnimation>()->Play(next.animation, false);
    }
    // The copies of age 0 were made after the last wait; this runs the loop once for them without
    // making the others older.
    engine::Loop::Step(0);
    return true;
}
