/*
 * Checks list layouts, masks, meshes and image effects by building small node trees from templates
 * and running the engine loop over them. Each test opens its content in a window, changes it
 * through the component under test and then reads positions, colours, hit results or the draw
 * list. The fixture registers the display and framework components before any template is opened,
 * since the templates name them as tags. It also sets the real-time clock, which is shared by the
 * whole process and is therefore reset afterwards.
 */
#include <gtest/gtest.h>

#include <set>

#include "display/Components.h"
#include "display/effects/ImageFlickerUi.h"
#include "engine/canvas/CanvasHit.h"
#include "engine/controls/PointerEvent.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine_core/Clock.h"
#include "ui_framework/Components.h"
#include "ui_framework/WindowScene.h"
#include "ui_framework/graphics/Masks.h"
#include "ui_framework/graphics/SlicedMesh.h"
#include "ui_framework/graphics/UImage.h"
#include "ui_framework/lists/CenterOnChild.h"
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"
#include "ui_framework/lists/ScrollChild.h"
#include "ui_framework/lists/UILinearHelper.h"

using engine::Vec2;
using engine::Vec3;

namespace {

struct WidgetPartsTest : testing::Test {
    WidgetPartsTest() {
        RegisterDisplayComponents(engine::Classes::Get());
        RegisterFrameworkComponents(engine::Classes::Get());
        engine::Clock::SetRealTime(0);
    }
    // This body runs before `scene` is destroyed, so the window manager is taken down with the
    // clock already reset.
    ~WidgetPartsTest() override { engine::Clock::Reset(); }

    WindowScene scene;
};

TEST_F(WidgetPartsTest, CarouselSnapsToNearestChild) {
    const engine::Object* view = scene
                                     .Open(R"(
        <node name="view" size="300 100"><ScrollView content="@view/row" vertical="false"/>
          <CenterOnChild m_RotateCurve="0:0.5 1:1" _centerIndex="1"/>
          <node name="row" anchors="0 0.5 0 0.5" pivot="0 0.5" size="600 100">
            <GridLayout cellSize="100 100" constraint="fixedRowCount" constraintCount="1"/>
            <node name="0" size="100 100"/><node name="1" size="100 100"/>
            <node name="2" size="100 100"/></node></node>)")
                                     ->Child("view");
    const engine::Object* row = view->Child("row");
    const auto x = [&] { return row->Box()->AnchoredPosition().x; };
    engine::Loop::Run(2);
    EXPECT_NEAR(x(), 0, 0.1f);  // half the view (150) - the child's place in the row (150)
    EXPECT_NEAR(row->Child(1)->LocalScale().x, 1, 0.01f);
    // The curve runs from 0.5 to 1, so a child away from the centre is drawn smaller than the
    // centred one.
    EXPECT_LT(row->Child(0)->LocalScale().x, 0.9f);

    // With the row at -70, the middle of the view lies over 150 + 70 = 220 in the row. The child
    // centres are at 50, 150 and 250, so child 2 is nearest, and centring it needs 150 - 250 =
    // -100.
    row->Box()->SetAnchoredPosition({-70, 0});
    engine::PointerEvent event;
    // Ending the drag is what makes the carousel choose a child. The two seconds that follow give
    // it time to glide there.
    view->Get<CenterOnChild>()->DragEnd(event);
    engine::Loop::Run(2);
    EXPECT_NEAR(x(), -100, 0.1f);
    EXPECT_NEAR(row->Child(2)->LocalScale().x, 1, 0.01f);
}

TEST_F(WidgetPartsTest, InfiniteListFillsViewAndAdaptsToResize) {
    engine::Object* list = scene
                               .Open(R"(
        <node name="view" size="400 400"><ScrollView content="@view/list"/>
          <node name="list" anchors="0 1 1 1" size="0 0"><GridLayout cellSize="20 20"/>
            <InfinityGridLayoutGroupNew/><node name="cell" size="20 20"/></node></node>)")
                               ->Find("view/list");
    auto* cells = list->Get<InfinityGridLayoutGroupNew>();
    int shown = 0;
    std::set<engine::Object*> filled;
    cells->updateChildrenCallback = [&](int, engine::Object* cell) {
        ++shown;
        // Cells are reused for other entries, so only the first visit to a cell is checked. It
        // must be empty then, because a cell copied from one that was already filled would bring
        // its "figure" along.
        if (!filled.insert(cell).second) return;
        EXPECT_EQ(cell->ChildCount(), 0) << "the cell contains objects of another entry";
        engine::Object::Create("figure", cell);
    };
    cells->FitView();
    cells->SetAmount(1000, true);
    // A row holds 400 / 20 = 20 cells. The view is 20 rows high and two more rows are kept for
    // scrolling, so 20 * 22 of the 1000 entries are filled.
    EXPECT_EQ(shown, 20 * 22);

    list->Parent()->Box()->SetSizeDelta({400, 600});
    // Counting starts afresh, so only cells filled because of the new height are counted: 600 / 20
    // = 30 rows and two more, with 20 cells each.
    shown = 0;
    engine::Loop::Run(0.1f);
    EXPECT_EQ(shown, 20 * 32) << "the window has become taller";

    // The list is given speed just before its entries are replaced. If SetAmount left that speed
    // in place, the loop would carry the list away from index 0.
    list->GetInParents<engine::ScrollView>()->SetVelocity({0, 1000});
    cells->SetAmount(2000, true);
    engine::Loop::Run(0.1f);
    EXPECT_EQ(cells->GetCurStartIndex(), 0) << "other entries begin at the top, without gliding on";
}

TEST_F(WidgetPartsTest, ChildrenAreSortedAndFadeInRowByRow) {
    engine::Object* grid = scene
                               .Open(R"(
        <node name="grid"><GridLayout constraint="fixedColumnCount" constraintCount="2"/>
          <SortChildIndex/><UIListAlphaTween/>
          <node name="b2"><CanvasGroup/></node><node name="B1"><CanvasGroup/></node>
          <node name="a"><CanvasGroup/></node></node>)")
                               ->Child("grid");
    grid->Get<SortChildIndex>()->ExecuteSort(false);
    // Upper and lower case count as equal here. Compared by character code, "B1" would come before
    // "a".
    EXPECT_EQ(grid->Child(0)->Name() + grid->Child(1)->Name() + grid->Child(2)->Name(), "aB1b2");
    // Passing true reverses the order, so the last name comes first.
    grid->Get<SortChildIndex>()->ExecuteSort(true);
    EXPECT_EQ(grid->Child(0)->Name(), "b2");

    grid->Get<UIListAlphaTween>()->StartAlphaTween();
    const auto alpha = [&](int i) { return grid->Child(i)->Get<engine::CanvasGroup>()->alpha; };
    // Twenty fixed steps of 0.01 seconds add up to 0.2 seconds, which keeps the small alpha
    // checked below exact enough for its tolerance of 0.001.
    for (int i = 0; i < 20; ++i) engine::Loop::Step(0.01f);
    EXPECT_GT(alpha(0), alpha(1));
    // With two columns, child 2 begins the second row. It has barely started to appear, whereas
    // child 0 is already ahead of child 1.
    EXPECT_NEAR(alpha(2), 0.08f, 0.001f);
    engine::Loop::Run(1);
    EXPECT_EQ(alpha(2), 1);
}

TEST_F(WidgetPartsTest, HiddenLineNotifiesOnceAndDrawnLineFadesIn) {
    engine::Object* window =
        scene.Open(R"(<node name="line"><LineRenderer/><UILinearHelper/></node>)");
    auto* line = window->Child("line")->Get<UILinearHelper>();
    int hidden = 0;
    line->SetOnShowFinishedEvent([&] { ++hidden; });
    line->DrawLineStart({1, 0, 0}, {5, 0, 0}, engine::kWhite);
    EXPECT_EQ(window->Child("line")->Get<engine::LineRenderer>()->points[1].x, 5);
    line->SetVisible(false);
    // The line is already hidden, so this second call must not raise the event again.
    line->SetVisible(false);
    EXPECT_EQ(hidden, 1);

    // The line starts with an alpha of 0 and becomes visible again after being hidden. It is about
    // half opaque after 0.25 seconds and fully opaque by 0.75; the last check accepts values above
    // 1.
    line->DrawLineStart({}, {5, 0, 0}, {1, 1, 1, 0});
    const auto alpha = [&] {
        return window->Child("line")
            ->Get<engine::LineRenderer>()
            ->SharedMaterial()
            ->GetColour("_Color")
            .a;
    };
    engine::Loop::Run(0.25f);
    EXPECT_NEAR(alpha(), 0.5f, 0.1f);
    engine::Loop::Run(0.5f);
    EXPECT_GE(alpha(), 1);
}

TEST_F(WidgetPartsTest, SlicedMeshesKeepTheirBorders) {
    engine::Object* art = engine::Object::Create("art");
    const auto* filter = art->Add<engine::MeshFilter>();
    // Returns a copy of the positions, as both slices write to the same mesh filter and the second
    // build would otherwise change the first result.
    const auto build = [&](SlicedMesh& slice) {
        slice.w = 2;
        slice.Width = 10;
        slice.Height = 20;
        slice.SetLeft(0.25f);
        slice.SetRight(0.25f);
        slice.SetTop(0.5f);
        // A bottom of 0.6 together with a top of 0.5 would exceed the whole height, and the top of
        // -0.1 set next is negative. Neither is taken over: the top stays 0.5 and the bottom 0.
        slice.SetBottom(0.6f);
        slice.SetTop(-0.1f);
        EXPECT_EQ(slice.Top(), 0.5f);
        EXPECT_EQ(slice.Bottom(), 0);
        slice.FreshSlicedMesh();
        return filter->mesh->positions;
    };
    const std::vector<Vec3> nine = build(*art->Add<NineSlice>());
    ASSERT_EQ(nine.size(), 16u);
    // The left border is 0.25 of the art's width of 2, which is 0.5 whatever the width of the
    // mesh. The right one mirrors it: 10 - 0.5 = 9.5.
    EXPECT_EQ(nine[1].x, 0.5f);
    EXPECT_EQ(nine[2].x, 9.5f);
    EXPECT_EQ(nine[4].y, 0.5f);
    // Nine quads of two triangles take 9 * 6 = 54 indices. The RectSlice below has the same 16
    // points but only 42 indices, which is seven quads.
    EXPECT_EQ(filter->mesh->indices.size(), 54u);

    const std::vector<Vec3> rect = build(*art->Add<RectSlice>());  // 5 times as large as the art
    ASSERT_EQ(rect.size(), 16u);
    EXPECT_EQ(rect[3], Vec3(-2.5f, 2.5f, 0));
    EXPECT_EQ(rect[6], Vec3(-2.5f, 10, 0));
    EXPECT_EQ(filter->mesh->indices.size(), 42u);
}

TEST_F(WidgetPartsTest, TapsPassThroughOpenHoles) {
    engine::Object* window = scene.Open(R"(
        <node name="below" rect="fill"><Graphic hit="true"/></node>
        <node name="hole" size="100 100"/>
        <node name="mask" rect="fill"><UIMultiRectHoleMask><m_AllCanClickRect>@hole</m_AllCanClickRect>
        </UIMultiRectHoleMask></node>)");
    // Takes a position relative to the middle of the hole and returns the name of the topmost
    // graphic there, or an empty string if nothing is hit.
    const auto hit = [&](float x) {
        const Vec2 screen =
            scene.ui.GetCamera()->WorldToScreen(window->Child("hole")->PointToWorld({x, 0, 0}));
        const engine::Graphic* graphic = engine::HitAt(screen).graphic;
        return graphic ? graphic->Owner()->Name() : "";
    };
    auto* mask = window->Child("mask")->Get<UIMultiRectHoleMask>();
    EXPECT_EQ(hit(0), "below");
    // The hole is 100 wide and so ends 50 from its middle; 60 is already on the mask.
    EXPECT_EQ(hit(60), "mask");
    // The callback decides whether a hole is open. Once it returns false, the mask takes the tap
    // even inside the hole.
    mask->m_CheckItemEvent = [](engine::Object*) { return false; };
    EXPECT_EQ(hit(0), "mask");
    mask->OnClearRectData();
    EXPECT_EQ(hit(0), "mask");
}

TEST_F(WidgetPartsTest, EffectIsClippedToItsMask) {
    const engine::Object* view = scene
                                     .Open(R"(
        <node name="view" size="100 100"><RectMask/>
          <node name="effect"><SpriteRenderer/><Ui2dMaskRender/></node></node>)")
                                     ->Child("view");
    view->Child("effect")->Get<engine::SpriteRenderer>()->sprite =
        engine::Sprite::FromTexture(std::make_shared<engine::Texture>(8, 8));
    // The draw list is filled when a frame runs, so one step is needed before the batches can be
    // read.
    engine::Loop::Step(0.1f);
    const auto& drawn = engine::CurrentDrawList().Batches();
    ASSERT_EQ(drawn.size(), 1u);
    EXPECT_TRUE(drawn[0].clipped);
    // Corner 2 is the upper right one. It is converted to screen coordinates because the clip
    // rectangle is given in them.
    const Vec2 corner = scene.ui.GetCamera()->WorldToScreen(view->Box()->WorldCorners()[2]);
    EXPECT_NEAR(drawn[0].clip.Right(), corner.x, 0.1f);
    EXPECT_NEAR(drawn[0].clip.Top(), corner.y, 0.1f);
}

TEST_F(WidgetPartsTest, GreyImageLeavesOtherImagesUnchanged) {
    const engine::Object* window = scene.Open(R"(
        <node name="a" rect="fill"><UIImage m_bGray="true"/></node>
        <node name="b" rect="fill"><UIImage/></node>)");
    EXPECT_TRUE(window->Child("a")->Get<UIImage>()->GetMaterial()->HasKeyword("ENGINE_UI_GRAY"));
    // The second image has no material of its own, so the grey keyword was not set on something
    // that both images share.
    EXPECT_FALSE(window->Child("b")->Get<UIImage>()->GetMaterial());
}

TEST_F(WidgetPartsTest, FlickeringImageHidesAndRestartsWhenReactivated) {
    engine::Object* picture =
        scene.Open(R"(<node name="ten" size="9 9"><Image/><ImageFlickerUi/></node>)")->Child("ten");
    // The first round ends with the node switched off by the effect. The second shows that
    // activating it starts again from a low alpha and does not continue where the effect ended.
    for (int round = 0; round < 2; ++round) {
        picture->SetActive(false);
        picture->SetActive(true);
        engine::Loop::Run(0.1f);
        EXPECT_NEAR(picture->Get<engine::Image>()->GetColour().a, 0.3f, 0.1f);
        engine::Loop::Run(0.4f);
        EXPECT_GE(picture->Get<engine::Image>()->GetColour().a, 1);
        engine::Loop::Run(0.4f);
        // After 0.9 seconds in all, the effect has faded in, out again and deactivated its own
        // node.
        EXPECT_FALSE(picture->IsOn());
    }
}

}  // namespace
