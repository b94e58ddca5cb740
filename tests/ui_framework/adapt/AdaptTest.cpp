/*
 * Checks how screen proportions are classified and how nodes are moved or resized for them. The
 * resolution is global, so tests set it themselves and the fixture resets it afterwards. The
 * layout test opens a node with one adapting component for each mode and compares its box with the
 * values from the template.
 */
#include <gtest/gtest.h>

#include "engine/device/Screen.h"
#include "ui_framework/Components.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/adapt/AdaptIphonex.h"
#include "ui_framework/adapt/SetCanvasBounds.h"

using engine::Vec2;

namespace {

struct AdaptTest : testing::Test {
    ~AdaptTest() override { engine::Screen::Reset(); }
    // The result refers to a node inside the scene's window, so the scene must outlive it.
    static const engine::RectTransform& Adapted(WindowScene& scene, const char* mode) {
        scene.AddTemplate("UIBattleWelcome",
                          engine::Format("<UIWindowEmpty/><node name=\"a\" pos=\"10 20\" "
                                         "size=\"640 1000\"><AdaptIphonex {0}/></node>",
                                         mode));
        scene.ui.ShowWindow("UIBattleWelcome");
        scene.Settle();
        return *scene.ui.GetInterface("UIBattleWelcome")->Find("a")->Box();
    }
};

TEST_F(AdaptTest, DetectsScreenTypesAndSafeArea) {
    const struct {
        int width, height;
        bool isLong, isPad;
    } cases[] = {{1080, 2340, true, false},
                 {1080, 2160, false, false},
                 {1536, 2048, false, true},
                 {870, 1280, false, false}};
    for (const auto& [width, height, isLong, isPad] : cases) {
        engine::Screen::SetResolution(width, height);
        EXPECT_EQ(SetCanvasBounds::IsIPhoneX(), isLong) << height;
        EXPECT_EQ(SetCanvasBounds::IsIpad(), isPad) << height;
    }
    engine::Screen::SetResolution(1080, 2340);
    const engine::Rect area = SetCanvasBounds::GetSafeArea();
    EXPECT_EQ(Vec2(area.x, area.y), Vec2(0, 100));
    // The safe area leaves out 100 at both ends: 2340 - 2 * 100 = 2140.
    EXPECT_EQ(area.Size(), Vec2(1080, 2140));
    EXPECT_EQ(SetCanvasBounds::GetWith(), 56);
    EXPECT_EQ(SetCanvasBounds::GetHight(), 0);
}

TEST_F(AdaptTest, MovesAndResizesNodesOnLongScreens) {
    RegisterFrameworkComponents(engine::Classes::Get());
    const struct {
        const char* mode;
        Vec2 position, size;
    } cases[] = {
        {R"(m_eAdaptMode="AdaptMoveLeft")", {10, 20 + 56}, {640, 1000}},
        {R"(m_eAdaptMode="AdaptWidgetRightPull")", {10, 20 - 44.5f}, {640, 1000 + 89}},
        {R"(m_eAdaptMode="AdaptBackNotPull")", {10, 20}, {1040, 1624}},
        {R"(m_eAdaptMode="AdaptCellItemSizeX" MinGridLayoutGroupCellX="5" MaxGridLayoutGroupCellX="9"
            m_bRectReset="false")",
         {10, 20},
         {9, 1000}},
    };
    for (const auto& [mode, position, size] : cases) {
        WindowScene scene;
        engine::Screen::SetResolution(750, 1624);
        // The resolution changes after the scene has built its canvases, so they get a moment to
        // adapt before the window opens.
        engine::Loop::Run(0.1f);
        const engine::RectTransform& box = Adapted(scene, mode);
        EXPECT_EQ(box.AnchoredPosition(), position) << mode;
        EXPECT_EQ(box.SizeDelta(), size) << mode;
    }
}

}  // namespace
