/*
 * Loads the game's real templates and scenes and checks the properties that drawing and animation
 * rely on. ForEachIn walks the prefabs of a folder and hands the root of each to a check. A
 * failure here usually points at an asset and not at code, so messages carry the file or object
 * name. The engine runs headless, and display components are registered before loading, because
 * the templates refer to them.
 */
#include <gtest/gtest.h>

#include "display/Components.h"
#include "display/effects/EffectPlayer.h"
#include "engine/Engine.h"
#include "engine/animation/SkeletonAnimation.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/Renderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine/objects/Scenes.h"
#include "engine_core/Files.h"

namespace {

using engine::Object;

// Sorting orders inside a unit's template must stay below this number.
constexpr int kOrdersPerUnit = 32;

class BattlefieldTemplatesTest : public testing::Test {
  protected:
    BattlefieldTemplatesTest() {
        engine::Start({.headless = true});
        RegisterDisplayComponents(engine::Classes::Get());
    }
    ~BattlefieldTemplatesTest() override { engine::Loop::Reset(); }

    // The folder needs its slash at the end, since file names are appended directly. The template
    // is held just for the duration of the check, so a check must not keep the reference to its
    // root.
    template <class Check>
    static void ForEachIn(const std::string& folder, Check check) {
        int found = 0;
        for (const std::string& file : engine::Files::List("content/" + folder)) {
            if (!file.ends_with(".prefab")) continue;
            SCOPED_TRACE(file);
            std::string error;
            const auto loaded = engine::Assets::LoadNow<engine::Template>(folder + file, &error);
            // ASSERT leaves this function but not the calling test: the remaining files of the
            // folder are skipped, while later folders are still examined.
            ASSERT_TRUE(loaded) << error;
            check(*loaded->Root());
            ++found;
        }
        // Without this, a renamed or empty folder would pass with nothing checked.
        EXPECT_GT(found, 0);
    }
};

// Compares the layer alone: a renderer on the Default layer fails whatever its order within that
// layer.
void ExpectToLieAboveTheSand(const Object& root) {
    for (const auto* renderer : root.GetAllInChildren<engine::Renderer>(true))
        EXPECT_NE(renderer->SortingLayer(), static_cast<int>(engine::SortLayer::Default))
            << renderer->Owner()->Name();
}

TEST_F(BattlefieldTemplatesTest, UnitsHaveValidSortingAndAnimationTracks) {
    ForEachIn("Assets/Res/Model/", [](const Object& unit) {
        ExpectToLieAboveTheSand(unit);
        for (const auto* renderer : unit.GetAllInChildren<engine::Renderer>(true))
            EXPECT_LT(renderer->SortingOrder(), kOrdersPerUnit) << renderer->Owner()->Name();

        // The first child holds the skeleton. Track paths are resolved from it and not from the
        // unit's root, so moving or renaming a bone's object breaks the clips that name it.
        const Object& figure = *unit.Child(0);
        const auto* animation = figure.Get<engine::SkeletonAnimation>();
        if (!animation) return;  // walls have none
        EXPECT_TRUE(animation->Has("idle"));
        EXPECT_TRUE(animation->Has("attack01"));
        for (const auto& clip : animation->clips)
            for (const auto& track : clip->tracks)
                EXPECT_TRUE(figure.Find(track.path)) << clip->name << ": " << track.path;
    });
}

TEST_F(BattlefieldTemplatesTest, EffectsDrawAboveGroundAndHaveAnEffectPlayer) {
    for (const char* folder : {"Assets/Res/effectPreab/Battle/", "Assets/Res/effectPreab/tx/"})
        ForEachIn(folder, [](const Object& effect) {
            ExpectToLieAboveTheSand(effect);
            // Templates whose names end in "Indicator" are exempt from the need for an
            // EffectPlayer, but not from the layer check above.
            const bool isForAiming = effect.Name().ends_with("Indicator");
            EXPECT_TRUE(isForAiming || effect.Get<EffectPlayer>());
        });
}

TEST_F(BattlefieldTemplatesTest, BackgroundsDrawAboveGroundAndScenesLoad) {
    ForEachIn("Assets/Res/Scene/Background/", ExpectToLieAboveTheSand);
    for (const char* place :
         {"Assets/Res/Scene/HarbourDusk", "Assets/Res/Scene/HarbourNight",
          "Assets/Res/Scene/HarbourStorm", "Assets/Res/Scene/Deep", "demo/water"}) {
        // A fresh string for each scene keeps one scene's error out of the next one's message.
        std::string error;
        EXPECT_TRUE(engine::Scenes::LoadIntoStartUp(std::string(place) + ".scene", error)) << error;
    }
}

}  // namespace
