/*
 * Loads clips and prefabs from temporary content and checks what they do to a copied object tree.
 * The first two tests go from XML text through Assets::LoadNow and Copy to the changed objects,
 * and the first one goes on to the vertices drawn. Time moves both through Advance and through the
 * scene's own frames, so expected values must count the two together. The last test covers fields
 * that a clip cannot animate.
 */
#include "engine/animation/Clip.h"

#include <gtest/gtest.h>

#include "../assets/TemporaryContent.h"
#include "../canvas/CanvasScene.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"

namespace engine {
namespace {

TEST(Clip, AppliesCurvesFromFileToObjectTree) {
    CanvasScene scene;
    TemporaryContent content;
    content.Add("Open.clip", R"(
        <clip>
          <curve field="CanvasGroup.alpha" keys="0:0 0.5:1"/>
          <curve path="panel" field="pos.y" keys="0:-40 0.5:0"/>
          <curve path="panel" field="scale" keys="0:0.5 0.5:1"/>
          <curve path="panel/icon" field="Image.colour.r" keys="0:0 0.5:1"/>
          <curve path="panel/new" field="euler.z" keys="0:0 0.5:-90"/>
          <curve path="panel/new" field="active" keys="0:0 0.5:1"/>
          <event time="0.75" method="OnOpened" text="all"/>
        </clip>)");
    content.Add("Window.prefab", R"(
        <node name="Window" rect="fill">
          <CanvasGroup/>
          <Animator><clip>Open.clip</clip></Animator>
          <node name="panel" anchors="0 1 0 1" pos="70 5">
            <node name="icon"><Image/></node>
            <node name="new" active="false" euler="90 0 0"/>
          </node>
        </node>)");
    std::string error;
    const auto window = Assets::LoadNow<Template>("Window.prefab", &error);
    ASSERT_TRUE(window) << error;
    const Object* shown = Copy(window->Root(), scene.Root());
    // The name is the file name without its extension. No curve has a key after 0.5, so the length
    // of 0.75 comes from the event.
    const auto clip = shown->Get<Animator>()->clips.at(0);
    EXPECT_EQ(clip->name, "Open");
    EXPECT_EQ(clip->length, 0.75f);
    // Copying alone already shows the first pose: y has gone from the prefab's 5 to the curve's
    // -40, while x keeps its 70 because no curve sets it.
    EXPECT_EQ(shown->Find("panel")->Box()->AnchoredPosition(), (Vec2{70, -40}));

    shown->Get<Animator>()->Advance(0.25f);
    const auto* icon = shown->Find("panel/icon")->Get<Image>();
    // The frame adds 1/30 s to the 0.25 s above. The curves rise by 2 per second, so both values
    // are 2 * (0.25 + 1/30) = 0.5 + 1/15.
    const DrawList& list = scene.Frame();
    EXPECT_EQ(shown->Find("panel")->Box()->AnchoredPosition().x, 70);
    EXPECT_NEAR(icon->GetColour().r, 0.5f + 1 / 15.0f, 1e-3f);
    EXPECT_NEAR(shown->Get<CanvasGroup>()->alpha, 0.5f + 1 / 15.0f, 1e-3f);
    ASSERT_FALSE(list.Vertices().empty());
    EXPECT_EQ(list.Vertices()[0].colour,
              Packed(icon->GetColour().WithAlpha(shown->Get<CanvasGroup>()->alpha)));

    // This runs past the last keys, so the curves hold their end values. The node was inactive
    // until now, yet its curves still reach it. Only euler.z is animated; the 90 degrees about x
    // come from the prefab.
    shown->Get<Animator>()->Advance(1);
    EXPECT_TRUE(shown->Find("panel/new")->IsActive());
    EXPECT_EQ(shown->Find("panel/new")->LocalRotation(), Rotation::FromEuler(90, 0, -90));
}

TEST(AnimationTemplates, LoadEveryAnimationComponent) {
    CanvasScene scene;
    TemporaryContent content;
    // Both keys hold the same value, so x is 3 whenever the clip plays, whatever its time.
    content.Add("idle.clip",
                "<clip wrap=\"loop\"><curve field=\"pos.x\" keys=\"0:3 1:3\"/></clip>");
    content.Add("Parts.prefab", R"(
        <node name="Parts">
          <node name="figure">
            <SkeletonAnimation start="idle"><clip>idle.clip</clip></SkeletonAnimation>
          </node>
          <node name="model">
            <Animation playAutomatically="false"><clip>idle.clip</clip></Animation>
          </node>
          <node name="sparks">
            <SpriteRenderer/>
            <SpriteSheetAnimation columns="4" rows="2" count="7"/>
          </node>
          <node name="ring">
            <CurveAnimation wrap="loop"><curve field="scale" keys="0:5 1:5"/></CurveAnimation>
          </node>
          <node name="coin">
            <TweenPosition to="8 0 0" style="pingPong" method="easeOut" duration="0"
                           curve="0:0/0/2 1:1/0/0" receiver="@" callWhenFinished="Pay"/>
          </node>
          <node name="grow"><TweenScale from="2 2 2" duration="9"/></node>
        </node>)");
    std::string error;
    const auto parts = Assets::LoadNow<Template>("Parts.prefab", &error);
    ASSERT_TRUE(parts) << error;
    const Object* shown = Copy(parts->Root());
    EXPECT_EQ(shown->Find("figure")->LocalPosition().x, 3);
    // With playAutomatically off, not even the first pose of the clip is applied.
    EXPECT_EQ(shown->Find("model")->LocalPosition().x, 0);
    EXPECT_EQ(shown->Find("ring")->LocalScale(), Vec3(5, 5, 5));
    scene.Frame();
    // A tween's first frame shows its start value without moving on, so the scale is still exactly
    // 2.
    EXPECT_EQ(shown->Find("grow")->LocalScale(), Vec3(2, 2, 2));
    // In a prefab, "@" means the root node and not the node that holds the component.
    EXPECT_EQ(shown->Find("coin")->Get<Tween>()->receiver, shown);
}

TEST(Clip, FailsToLoadWithUnknownField) {
    Start({.headless = true});
    TemporaryContent content;
    for (const char* field :
         {"place.x", "pos.w", "CanvasGroup.colour", "Image.sprite", "Nobody.x"}) {
        content.Add("Wrong.clip", std::string("<clip>\n<curve field=\"") + field + "\"/></clip>");
        std::string error;
        EXPECT_FALSE(Assets::LoadNow("Wrong.clip", &error));
        EXPECT_TRUE(error.starts_with("Wrong.clip:2: ")) << error;
        // Each round reuses the same path with other text, so the assets are reset in between.
        Assets::Reset();
    }
}

}  // namespace
}  // namespace engine
