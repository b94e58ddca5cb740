/*
 * Checks a button painted by a component: it must come last in the draw list, count a single
 * press, and vanish once the component is switched off.
 */
#include "engine/drawing/Painter.h"

#include <gtest/gtest.h>

#include "engine/canvas/CanvasScene.h"
#include "engine/device/Input.h"

namespace engine {
namespace {

class Tool : public Component {
  public:
    void Paint(Painter& painter) override {
        if (painter.Button({100, 100, 200, 60}, "Win 胜")) ++pressed;
    }
    int pressed = 0;
};

TEST(Painter, DrawsButtonsOnTopWhileComponentIsEnabled) {
    CanvasScene scene;
    CanvasScene::Tile(scene.Root(), {}, {700, 1300});
    Tool* tool = Object::Create("tool")->Add<Tool>();
    const size_t before = CanvasScene::Frame().Vertices().size();
    const uint32_t last = CurrentDrawList().Indices().back();
    // The space adds no quad; W, i, n and 胜 do, and the button itself makes five.
    EXPECT_EQ(before, 4u + 4 * 5) << "the tile, the button and four letters";
    EXPECT_EQ(last, before - 1);

    Input::FeedPointer({150, 130}, true);
    Loop::Run(0.1f);
    // x = 350 lies past the right edge, 100 + 200 = 300, so the count stays at 1.
    Input::FeedPointer({350, 130}, true);
    Loop::Run(0.1f);
    EXPECT_EQ(tool->pressed, 1);
    tool->SetOn(false);
    EXPECT_EQ(CanvasScene::Frame().Vertices().size(), 4u);
    Input::Reset();
}

}  // namespace
}  // namespace engine
