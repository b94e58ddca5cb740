/*
 * Tests how layout components place and size boxes. A test builds a parent with children, sets the
 * fields of the layout, steps the loop with no time passing, and compares the children's corners
 * or sizes. Corners turns the centre-based, upward coordinates into distances from the parent's
 * upper left corner, so expected values can be added up from padding, cell sizes and spacing. The
 * fields are plain members, and their changes are picked up by the next step.
 */
#include "engine/canvas/Layout.h"

#include <gmock/gmock.h>

#include "CanvasScene.h"

namespace engine {
namespace {

using testing::ElementsAre;

/// The upper left corners of the active children, relative to their parent's; y is downwards.
std::vector<std::pair<float, float>> Corners(const Object* parent) {
    const Rect room = parent->Box()->GetRect();
    std::vector<std::pair<float, float>> corners;
    for (const Object* child : parent->Children()) {
        if (!child->IsActive()) continue;
        const Rect rect = child->Box()->GetRect();
        const Vec3 at = child->LocalPosition();
        // For a 40 by 20 child at (-29, 38) in a 100 by 100 parent this gives -29 - 20 + 50 = 1
        // and 50 - 38 - 10 = 2.
        corners.emplace_back(at.x + rect.x - room.x, room.Top() - at.y - rect.Top());
    }
    return corners;
}

class LayoutTest : public testing::Test {
  protected:
    template <class Group>
    Group* Add(Vec2 size, int children, Vec2 childSize = {30, 20}) {
        Object* parent = CanvasScene::Box(scene.Root(), {}, size);
        for (int i = 0; i < children; ++i) CanvasScene::Box(parent, {}, childSize);
        return parent->Add<Group>();
    }
    CanvasScene scene;
};

TEST_F(LayoutTest, GridFillsRowsAndUpdatesAfterChanges) {
    auto* grid = Add<GridLayout>({100, 100}, 4);
    grid->cellSize = {40, 20};
    grid->spacing = {5, 10};
    // Left 1 and top 2. The second column starts at 1 + 40 + 5 = 46 and the second row at 2 + 20 +
    // 10 = 32. A third column would end at 131, past the width of 100, so the row wraps.
    grid->padding = {1, 0, 2, 0};
    Loop::Step(0);
    EXPECT_THAT(Corners(grid->Owner()), ElementsAre(std::pair(1, 2), std::pair(46, 2),
                                                    std::pair(1, 32), std::pair(46, 32)));

    // An inactive child leaves no gap: the later ones move up by one cell.
    grid->Owner()->Child(1)->SetActive(false);
    Loop::Step(0);
    EXPECT_THAT(Corners(grid->Owner()),
                ElementsAre(std::pair(1, 2), std::pair(46, 2), std::pair(1, 32)));

    // A fixed count wins over the available width, so the third cell starts at 91 and sticks out
    // of the parent.
    grid->constraint = GridConstraint::FixedColumnCount;
    grid->constraintCount = 3;
    Loop::Step(0);
    EXPECT_THAT(Corners(grid->Owner()),
                ElementsAre(std::pair(1, 2), std::pair(46, 2), std::pair(91, 2)));
}

TEST_F(LayoutTest, UnchangedOrDisabledLayoutDoesNotMoveChildren) {
    auto* grid = Add<GridLayout>({300, 100}, 2);
    Loop::Step(0);
    Object* first = grid->Owner()->Child(0);
    first->Box()->SetAnchoredPosition({7, -8});  // as an animation would
    // Nothing the layout depends on has changed, so this step must not put the child back into its
    // cell.
    Loop::Step(0);
    EXPECT_EQ(first->Box()->AnchoredPosition(), (Vec2{7, -8}));

    grid->SetOn(false);
    // A new child would normally cause a new arrangement, but the layout is off, so the box stays
    // where it was put.
    CanvasScene::Box(grid->Owner(), {3, 3}, {10, 10});
    Loop::Step(0);
    EXPECT_EQ(grid->Owner()->Child(2)->Box()->AnchoredPosition(), (Vec2{3, 3}));
}

TEST_F(LayoutTest, RowDistributesRemainingWidthByFlexibleWidth) {
    auto* row = Add<LineLayout>({200, 50}, 3);
    row->spacing = 10;
    row->childAlignment = TextAlignment::Centre;
    Loop::Step(0);
    // The content is 3 * 30 + 2 * 10 = 110 wide, which leaves 90, half of it on each side.
    // Vertically (50 - 20) / 2 = 15.
    EXPECT_THAT(Corners(row->Owner()),
                ElementsAre(std::pair(45, 15), std::pair(85, 15), std::pair(125, 15)));

    // The row now sets the widths itself. After 20 of spacing and the preferred 40, 140 remain and
    // are shared 3 to 1 as 105 and 35. The last child starts at 50 + 105 + 10 = 165.
    row->controlChildWidth = true;
    row->Owner()->Child(0)->Add<LayoutElement>()->preferredWidth = 40;
    row->Owner()->Child(1)->Add<LayoutElement>()->flexibleWidth = 3;
    row->Owner()->Child(2)->Add<LayoutElement>()->flexibleWidth = 1;
    Loop::Step(0);
    EXPECT_THAT(Corners(row->Owner()),
                ElementsAre(std::pair(0, 15), std::pair(50, 15), std::pair(165, 15)));
}

TEST_F(LayoutTest, PanelGrowsWithItsText) {
    auto* panel = Add<LineLayout>({100, 10}, 0);
    panel->axis = Axis::Vertical;
    panel->controlChildWidth = panel->controlChildHeight = true;
    panel->padding = {10, 10, 5, 5};
    // Only the height follows the content. The width stays 100, which leaves 80 for the text after
    // the padding.
    panel->Owner()->Add<ContentSizeFitter>()->vertical = Fit::PreferredSize;
    auto* text = CanvasScene::Box(panel->Owner(), {}, {})->Add<Text>();
    text->SetFontSize(20);
    text->SetText("一二三四");  // 80 wide: one line
    Loop::Step(0);
    const float line = text->PreferredSize().y;
    EXPECT_GT(line, 20);
    // The 10 is the padding above and below, 5 each.
    EXPECT_FLOAT_EQ(panel->Box()->Size().y, line + 10);
    // The fifth character no longer fits into 80 and starts a second line.
    text->SetText("一二三四五");
    // Must take effect at once, without a step of the loop.
    RebuildLayout(panel->Owner());
    EXPECT_FLOAT_EQ(panel->Box()->Size().y, 2 * line + 10);
}

TEST_F(LayoutTest, AspectFitterFitsOrCoversParent) {
    Object* parent = CanvasScene::Box(scene.Root(), {}, {200, 100});
    auto* fitter = CanvasScene::Box(parent, {}, {1, 1})->Add<AspectFitter>();
    fitter->ratio = 1;
    fitter->mode = AspectMode::FitInParent;
    Loop::Step(0);
    // The largest square inside 200 by 100. Enveloping takes the smallest square that covers the
    // parent, so 300 by 100 gives 300 by 300.
    EXPECT_EQ(fitter->Box()->Size(), (Vec2{100, 100}));
    fitter->mode = AspectMode::EnvelopeParent;
    parent->Box()->SetSizeDelta({300, 100});
    Loop::Step(0);
    EXPECT_EQ(fitter->Box()->Size(), (Vec2{300, 300}));
}

}  // namespace
}  // namespace engine
