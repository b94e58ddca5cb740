/*
 * Tests the geometry of a slanted grid and then the components used for building scenes. The grid
 * tests need no engine. The others open one demo scene in a headless engine, let it run for two
 * seconds and inspect its objects by name, or create lone objects to see how components behave
 * without references.
 */
#include <gtest/gtest.h>

#include "app/Client.h"
#include "app/developer/SceneTools.h"
#include "app/developer/TestGrid.h"
#include "engine/Engine.h"
#include "engine/canvas/Text.h"
#include "engine/controls/PointerEvent.h"
#include "engine/device/Rays.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/objects/Loop.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

using engine::Object;
using engine::Vec2;

namespace {

TEST(TestGrid, ConvertsBetweenPointsAndCells) {
    const TestGrid grid(45, 2.7f, 1.8f, 4, 12);
    for (int x = 0; x < 12; ++x)
        for (int y = 0; y < 4; ++y) {
            // the centre of the cell, relative to the left edge at that height
            const Vec2 middle = grid.GridToPoint(x, y);
            int foundX = -1, foundY = -1;
            // At 45 degrees the left edge shifts sideways by exactly the height, since the tangent
            // is 1, so x - y is the distance from that edge.
            ASSERT_TRUE(grid.PointToGrid({middle.x - middle.y, middle.y}, foundX, foundY));
            EXPECT_EQ(foundX, x);
            EXPECT_EQ(foundY, y);
        }
    int x = 0, y = 0;
    EXPECT_FALSE(grid.PointToGrid({5, 1}, x, y)) << "above it";
    Vec2 point;
    // The second segment only touches the first with its end at (1, 0), which does not count as
    // crossing. Starting it at (1, -1) makes it pass through the same point.
    EXPECT_FALSE(TestGrid::SegmentsInterPoint({{0, 0}, {2, 0}}, {{1, 0}, {1, 1}}, point));
    EXPECT_TRUE(TestGrid::SegmentsInterPoint({{0, 0}, {2, 0}}, {{1, -1}, {1, 1}}, point));
    EXPECT_EQ(point, Vec2(1, 0));
}

/// All tools for building scenes, in one scene. The game itself does not use them.
class WorkshopTest : public testing::Test {
  protected:
    WorkshopTest() {
        engine::Start({.headless = true});
        // The clock is shared between tests, so it starts at 0 here and is reset in the
        // destructor.
        engine::Clock::SetRealTime(0);
        EXPECT_TRUE(OpenScene("demo/workshop.scene"));
        // Gives components that work over time, such as the trail, frames in which to produce
        // their results.
        engine::Loop::Run(2);
    }
    ~WorkshopTest() override {
        engine::Loop::Reset();
        engine::Clock::Reset();
    }
};

TEST_F(WorkshopTest, EachSceneToolWorks) {
    const auto* trail = Object::FindActive("trail")->Get<engine::LineRenderer>();
    EXPECT_EQ(trail->PointCount(), 25);
    EXPECT_GT((trail->points.back() - trail->points.front()).Length(), 1);

    auto* list = Object::FindActive("list")->Get<TestEmailUI>();
    EXPECT_TRUE(engine::Pointer::Tap("add"));
    EXPECT_EQ(list->amount, 21);
    EXPECT_EQ(Object::FindActive("item")->Find("Text")->Get<engine::Text>()->GetText(), "0");

    auto* mask = Object::FindActive("model")->Get<ModelShaderPassTest>();
    mask->m_PassType = PassType::MASK_G;
    mask->Do();
    const auto material = Object::FindActive("body")->Get<engine::SkinnedMeshRenderer>();
    // Choosing one mask must switch on its own keyword and leave ALL_ON off.
    EXPECT_TRUE(material->OwnMaterial()->HasKeyword("MASK_GREEN_ON"));
    EXPECT_FALSE(material->OwnMaterial()->HasKeyword("ALL_ON"));

    // Without anything below the point, the height passed in comes back unchanged.
    EXPECT_EQ(ObjectEditor::GetPosY({500, 7, 500}), 7) << "there is no ground";
    Object* ground = Object::Create("ground");
    ground->SetPosition({500, 3, 500});
    // The box is 2 high and centred at 3, so its top is at 4. The expected 4.1 is 0.1 above that
    // surface.
    ground->Add<engine::BoxCollider>()->size = {10, 2, 10};
    EXPECT_NEAR(ObjectEditor::GetPosY({500, 7, 500}), 4.1f, 1e-3f);
}

TEST_F(WorkshopTest, ComponentsWithoutTheirReferencesDoNotCrash) {
    for (const char* name :
         {"ActorEvenPace", "EffectHeight", "TestEmailUI", "UIBattleGM", "UIPersonRename"}) {
        // No reference is set on the component, and the object must still exist after some frames.
        // The names have to be registered classes, as the result of Find is dereferenced.
        const engine::Ref<Object> alone = Object::Create(name);
        alone->Add(*engine::Classes::Get().Find(name));
        engine::Loop::Run(0.1f);
        EXPECT_TRUE(alone) << name;
    }
}

}  // namespace
