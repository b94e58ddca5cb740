/*
 * Tests the arithmetic that links anchors, pivot, offsets and size to an object's position, and
 * the reports of size changes. The tests need no canvas or camera and never step the loop, so each
 * setter must have updated the box, and the boxes below it, by the time it returns. Parents are
 * centred on the origin, which lets world corners be read as distances from the parent's centre.
 */
#include "engine/canvas/RectTransform.h"

#include <gtest/gtest.h>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Layout.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

Object* Box(Object* parent, Vec2 size) {
    Object* object = Object::Create("box", parent);
    object->AddBox()->SetSizeDelta(size);
    return object;
}

TEST(RectTransform, FollowsParentSizeThroughAnchors) {
    Object* parent = Box(nullptr, {400, 200});
    RectTransform& box = *Box(parent, {100, 50})->Box();
    EXPECT_EQ(Vec2(box.Owner().LocalPosition()), Vec2());

    box.SetAnchorMin({1, 1});
    box.SetAnchorMax({1, 1});
    box.SetPivot({1, 1});
    // The position is that of the pivot, here the upper right corner, which sits on the parent's
    // corner at half of 400 by 200.
    EXPECT_EQ(Vec2(box.Owner().LocalPosition()), (Vec2{200, 100}));
    parent->Box()->SetSizeDelta({600, 200});
    EXPECT_EQ(Vec2(box.Owner().LocalPosition()), (Vec2{300, 100}));

    box.FillParent();
    // Offsets run from the parent's corners to the box's. In 600 by 200 the size is 600 - 10 - 30
    // = 560 by 200 - 20 - 40 = 140, and the lower left corner is (-300 + 10, -100 + 20).
    box.SetOffsetMin({10, 20});
    box.SetOffsetMax({-30, -40});
    EXPECT_EQ(box.Size(), (Vec2{560, 140}));
    EXPECT_EQ(Vec2(box.WorldCorners()[0]), (Vec2{-290, -80}));
    EXPECT_EQ(Vec2(box.WorldCorners()[2]), (Vec2{270, 60}));

    // Each inset fixes one axis by a distance from the edge and a size: the right side lies at 300
    // - 5 = 295, and the top at 100.
    box.SetInset(Edge::Right, 5, 50);
    box.SetInset(Edge::Top, 0, 30);
    EXPECT_EQ(Vec2(box.WorldCorners()[2]), (Vec2{295, 100}));
    EXPECT_EQ(box.Size(), (Vec2{50, 30}));
}

TEST(RectTransform, LocalAndAnchoredPositionStayInSync) {
    Object* parent = Box(nullptr, {400, 200});
    Object* child = Box(parent, {10, 10});
    child->Box()->SetAnchorMin({0, 0});
    child->Box()->SetAnchorMax({0, 0});
    // The anchor is the parent's lower left corner at (-200, -100), so the anchored position is
    // (50, 30). Setting it later must leave z at 3.
    child->SetLocalPosition({-150, -70, 3});
    EXPECT_EQ(child->Box()->AnchoredPosition(), (Vec2{50, 30}));
    child->Box()->SetAnchoredPosition({60, 30});
    EXPECT_EQ(child->LocalPosition(), Vec3(-140, -70, 3));
}

TEST(RectTransform, IsAddedAutomaticallyWithCanvasGroup) {
    Object* panel = Object::CreateTemplate("panel");
    panel->Add<CanvasGroup>();
    EXPECT_TRUE(panel->Box());
    DestroyNow(panel);
}

// Counts the reports and notes the width of the first child, if there is one, at the moment of the
// report.
class CountsChanges : public Component {
  public:
    void RectChanged() override {
        ++count;
        if (const Object* child = Owner()->Child(0)) childWidth = child->Box()->Size().x;
    }
    int count = 0;
    float childWidth = 0;
};

TEST(RectTransform, ReportsSizeChangesButNotMovement) {
    Object* parent = Box(nullptr, {400, 200});
    Object* child = Box(parent, {10, 10});
    auto* counts = child->Add<CountsChanges>();
    child->Box()->SetAnchoredPosition({5, 5});
    // Both anchors are still at the centre, so the parent's width affects neither the child's size
    // nor the count.
    parent->Box()->SetSizeDelta({500, 200});
    EXPECT_EQ(counts->count, 0);
    // The anchors now lie apart, so the child stretches with its parent and its width changes.
    child->Box()->SetAnchorMin({0, 0.5f});
    EXPECT_EQ(counts->count, 1);
    // Fills the child, so its width must already be the new one when the next report arrives.
    Box(child, {})->Box()->FillParent();
    parent->Box()->SetSizeDelta({600, 200});
    EXPECT_EQ(counts->count, 2);
    EXPECT_EQ(counts->childWidth, child->Box()->Size().x)
        << "reported before the child was resized";
}

}  // namespace
}  // namespace engine
