/*
 * Loads a prefab from temporary content, copies it under the canvas of a test scene and compares
 * the layout and vertices of a frame with what the markup describes.
 */
#include <gtest/gtest.h>

#include "../assets/TemporaryContent.h"
#include "CanvasScene.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Text.h"

namespace engine {
namespace {

TEST(CanvasTemplates, CreateWindowWithDescribedLayoutAndColours) {
    CanvasScene scene;
    TemporaryContent content;
    content.Add("icon.svg", kPicture);
    content.Add("Window.prefab", R"(
        <node name="Window" rect="fill">
          <CanvasGroup alpha="0.5"/>
          <node name="panel" anchors="0.5 1 0.5 1" pos="0 -80" size="400 90">
            <Image sprite="icon.svg" type="sliced" colour="#ff0000"/>
            <node name="text" rect="fill">
              <Text text="守灯人" size="30" align="middle" rich="true"/>
            </node>
          </node>
          <node name="grid" size="400 300">
            <GridLayout cellSize="50 60" constraint="fixedColumnCount" constraintCount="3">
              <padding left="4" top="2"/>
            </GridLayout>
            <node name="cell"/>
          </node>
        </node>)");
    std::string error;
    const auto window = Assets::LoadNow<Template>("Window.prefab", &error);
    ASSERT_TRUE(window) << error;
    const Object* shown = Copy(window->Root(), scene.Root());
    const DrawList& list = scene.Frame();

    EXPECT_EQ(shown->Box()->Size(), scene.Root()->Box()->Size());
    // The cell's centre, seen from the grid's top left corner: 4 + 50 / 2 = 29 to the right and 2
    // + 60 / 2 = 32 down.
    EXPECT_EQ(shown->Find("grid/cell")->Box()->AnchoredPosition(), (Vec2{29, -32}));
    ASSERT_EQ(list.Batches().size(), 2u);
    // The group's alpha of 0.5 is multiplied into the opaque red of the picture.
    EXPECT_EQ(list.Vertices()[0].colour, Packed({1, 0, 0, 0.5f}));
    // The panel's bottom left corner on a canvas of 750 x 1334: 375 - 400 / 2 = 175 and 1334 - 80
    // - 90 / 2 = 1209.
    EXPECT_NEAR(list.Vertices()[0].position.x, 175, 0.01f);
    EXPECT_NEAR(list.Vertices()[0].position.y, 1209, 0.01f);
}

}  // namespace
}  // namespace engine
