/*
 * Shows a long grid with a limited pool of cells, which are moved to other entries as the list
 * scrolls. Created finds the grid and the view, InitPool fills the pool with copies of the first
 * child, and SetAmount or SetAmount2 sets the content length and places all cells. After that,
 * scrolling leads to SetSize, which touches only the cells whose entries have left the range. The
 * shared rule is that child i of the owner shows entry curStartIndex + i, so nothing else may
 * reorder the children.
 */
#include "ui_framework/lists/InfinityGridLayoutGroupNew.h"

#include <algorithm>

#include "foundation/LogUtils.h"
#include "ui_framework/EngineUtils.h"

using engine::Axis;
using engine::Object;
using engine::Vec2;

void InfinityGridLayoutGroupNew::Created() {
    gridLayoutGroup = Owner()->Get<engine::GridLayout>();
    // The scroll view is the parent or one of the two objects above it.
    const Object* above = Owner()->Parent();
    for (int i = 0; above && !scrollRect && i < 3; ++i, above = above->Parent())
        scrollRect = above->Get<engine::ScrollView>();
    const Object* first = Owner()->Child(0);
    if (!gridLayoutGroup || !scrollRect || !first) {
        LogUtils::LogError("InfinityGridLayoutGroupNew lacks its grid, view or cell:",
                           Owner()->Name());
        return;
    }
    // Scrolling normally just moves cells. If the view needs more cells than there are, the pool
    // grows first and everything is placed again, because the new cells have no entry yet.
    scrollRect->onMoved.Add([this](Vec2) {
        if (amount == 0) return;
        const int cells = CellsInView();
        if (cells <= Owner()->ChildCount()) return SetSize();
        InitPool(cells);  // the view has grown with the screen
        RefeshAll();
    });
    // Left on, these two would overwrite the cell positions and the content length that are set
    // here. The grid still supplies cell size, spacing, padding and constraint.
    EngineUtils::Enable(gridLayoutGroup.Get(), false);
    EngineUtils::Enable(Owner()->Get<engine::ContentSizeFitter>(), false);
    startPosition = first->Box()->AnchoredPosition();
    bAwake = true;
}

void InfinityGridLayoutGroupNew::InitPool(int num) {
    const Object* first = Owner()->Child(0);
    if (!first) return;
    // The first cell is copied once, so cells added later do not take over whatever it shows by
    // then.
    if (!m_Cell) {
        m_Cell = std::make_shared<engine::Template>(Object::CreateTemplate("cell"));
        engine::Copy(first, m_Cell->Root());
    }
    // The pool grows but never shrinks. New cells stay hidden until Show gives them an entry.
    while (Owner()->ChildCount() < num)
        engine::Copy(m_Cell->Root()->Child(0), Owner())->SetActive(false);
    if (!oninitChildrenCallback) return;
    // This runs for all children whenever the pool is initialised, so the callback must cope with
    // seeing the same cell again.
    for (int i = 0; i < Owner()->ChildCount(); ++i) oninitChildrenCallback(i, Owner()->Child(i));
}

void InfinityGridLayoutGroupNew::FitView() {
    if (!IsAwake("FitView")) return;
    engine::GridLayout& grid = *gridLayoutGroup;
    // CountAcross measures the width only while the constraint is flexible; with a fixed one it
    // returns the stored count.
    grid.constraint = engine::GridConstraint::Flexible;
    grid.constraintCount = GetColCount();
    grid.constraint = engine::GridConstraint::FixedColumnCount;
    InitPool(CellsInView());
}

int InfinityGridLayoutGroupNew::CellsInView() const {
    const Axis axis = scrollRect->vertical ? Axis::Vertical : Axis::Horizontal;
    const float length = engine::Along(scrollRect->Owner()->Box()->Size(), axis);
    // The two extra lines cover those cut off at either edge. A view of 500 with a step of 120
    // gives 4 + 2 = 6 lines, which makes 18 cells in three columns.
    const int lines = static_cast<int>(length / engine::Along(Step(), axis)) + 2;
    return lines * (scrollRect->vertical ? GetColCount() : GetRowCount());
}

bool InfinityGridLayoutGroupNew::IsAwake(const char* caller) const {
    if (!bAwake) LogUtils::Log("InfinityGridLayoutGroupNew." + std::string(caller) + " not aWake");
    return bAwake;
}

Vec2 InfinityGridLayoutGroupNew::Step() const {
    return gridLayoutGroup->cellSize + gridLayoutGroup->spacing;
}

int InfinityGridLayoutGroupNew::CountAcross(Axis axis) const {
    const engine::GridLayout& grid = *gridLayoutGroup;
    if (grid.constraint != engine::GridConstraint::Flexible)
        return std::max(grid.constraintCount, 1);
    const int padding = axis == Axis::Horizontal ? grid.padding.left + grid.padding.right
                                                 : grid.padding.top + grid.padding.bottom;
    const float room = engine::Along(Owner()->Box()->Size(), axis) - static_cast<float>(padding);
    // At least 1, because callers divide by the result. A width of 500 with 20 of padding and a
    // step of 120 gives 4.
    return std::max(static_cast<int>(room / engine::Along(Step(), axis)), 1);
}

void InfinityGridLayoutGroupNew::SetLength(Axis axis, int lines) {
    const engine::Padding& padding = gridLayoutGroup->padding;
    const int ends =
        axis == Axis::Vertical ? padding.top + padding.bottom : padding.left + padding.right;
    Vec2 size = Owner()->Box()->SizeDelta();
    engine::Along(size, axis) =
        engine::Along(Step(), axis) * static_cast<float>(lines) + static_cast<float>(ends);
    Owner()->Box()->SetSizeDelta(size);
}

void InfinityGridLayoutGroupNew::SetAmount(int count, bool bRetPos) {
    if (!bAwake) return;
    amount = count;
    // The division rounds up so that a part-filled line gets its room: 10 entries in three columns
    // need (10 + 2) / 3 = 4 lines. With another constraint the length stays as it is.
    if (scrollRect->vertical &&
        gridLayoutGroup->constraint == engine::GridConstraint::FixedColumnCount)
        SetLength(Axis::Vertical, (count + GetColCount() - 1) / GetColCount());
    // The position is reset before the refresh, which derives the first entry from it.
    if (bRetPos) ResetVerticalPos();
    RefeshAll();
}

void InfinityGridLayoutGroupNew::SetAmount2(int count, bool bRetPos) {
    if (!bAwake) return;
    amount = count;
    if (scrollRect->horizontal &&
        gridLayoutGroup->constraint == engine::GridConstraint::FixedRowCount)
        SetLength(Axis::Horizontal, (count + GetRowCount() - 1) / GetRowCount());
    if (bRetPos) ResetHorizontalPos();
    RefeshAll();
}

void InfinityGridLayoutGroupNew::RefeshAll() {
    // Forgetting the old start keeps SetSize from returning early when the first entry is
    // unchanged, so each cell is placed and filled again.
    curStartIndex = kNothingPlaced;
    if (IsAwake("RefeshAll")) SetSize();
}

void InfinityGridLayoutGroupNew::ScrollTo(Axis axis, float position) {
    Vec2 anchoredPosition = Owner()->Box()->AnchoredPosition();
    engine::Along(anchoredPosition, axis) = position;
    Owner()->Box()->SetAnchoredPosition(anchoredPosition);
    scrollRect->StopMoving();  // the player may have flung the list just before
}

void InfinityGridLayoutGroupNew::ReFreshIndex(int index) {
    if (!IsAwake("ReFreshIndex")) return;
    const engine::Padding& padding = gridLayoutGroup->padding;
    ScrollTo(Axis::Vertical, Step().y * static_cast<float>(index) +
                                 static_cast<float>(padding.top + padding.bottom));
    RefeshAll();
}

void InfinityGridLayoutGroupNew::ReFreshIndexHorizontal(int index) {
    if (!IsAwake("ReFreshIndex")) return;
    const engine::Padding& padding = gridLayoutGroup->padding;
    ScrollTo(Axis::Horizontal, static_cast<float>(padding.left + padding.right) -
                                   Step().x * static_cast<float>(index));
    RefeshAll();
}

void InfinityGridLayoutGroupNew::ResetVerticalPos() {
    if (IsAwake("ResetVerticalPos")) ScrollTo(Axis::Vertical, 0);
}

void InfinityGridLayoutGroupNew::ResetHorizontalPos() {
    if (IsAwake("ResetHorizontalPos")) ScrollTo(Axis::Horizontal, 0);
}

void InfinityGridLayoutGroupNew::RefeshIndexDate(int index) {
    // Only an entry that has a cell now is refreshed: with start 6 and 18 cells, those are 6 to
    // 23. Others are filled by Show when they scroll into range.
    const int cell = index - curStartIndex;
    if (cell < 0 || cell >= Owner()->ChildCount() || !updateChildrenCallback) return;
    updateChildrenCallback(index, Owner()->Child(cell));
}

int InfinityGridLayoutGroupNew::FirstInView(bool vertical) const {
    const Vec2 position = Owner()->Box()->AnchoredPosition();
    const int line = static_cast<int>(vertical ? position.y / Step().y : -position.x / Step().x);
    return std::max(line * (vertical ? GetColCount() : GetRowCount()), 0);
}

/// Reuses the cells that have left the view for the entries that have come into it, and keeps the
/// cells in the order of their entries.
void InfinityGridLayoutGroupNew::SetSize() {
    const bool vertical = scrollRect->vertical;
    if (!vertical && !scrollRect->horizontal) return;
    const int first = FirstInView(vertical);
    // The first entry changes by whole lines, so smaller movements end here.
    if (first == curStartIndex) return;

    const int cells = Owner()->ChildCount();
    const auto isShownBy = [cells](int index, int start) {
        return index >= start && index < start + cells;
    };
    // The free cells are collected before any is moved, since moving one changes the child
    // indices. Old and new range are equally long, so there are as many free cells as entries
    // without one. Going from start 0 to 3 with 18 cells frees those of entries 0 to 2 for entries
    // 18 to 20.
    TempPool.clear();
    for (int i = 0; i < cells; ++i)
        if (!isShownBy(curStartIndex + i, first)) TempPool.push_back(Owner()->Child(i));
    size_t next = 0;
    for (int i = 0; i < cells; ++i) {
        const int index = first + i;
        if (isShownBy(index, curStartIndex)) continue;
        Object& cell = *TempPool[next++];
        PositionCell(cell, index, vertical);
        // Moving forward, the new entries follow the kept ones, so their cells go to the end in
        // turn. Moving back, they come before them and are inserted at 0, 1, 2 and so on.
        if (first > curStartIndex)
            cell.SetAsLastSibling();
        else
            cell.SetSiblingIndex(i);
        Show(cell, index);
    }
    curStartIndex = first;
}

void InfinityGridLayoutGroupNew::PositionCell(Object& cell, int index, bool vertical) const {
    const int cellsPerLine = vertical ? GetColCount() : GetRowCount();
    // A vertical list fills row by row, a horizontal one column by column. With three cells per
    // line, entry 7 is at column 1, row 2 in the former and at column 2, row 1 in the latter.
    // Positions count from where the first cell stood on creation.
    const int column = vertical ? index % cellsPerLine : index / cellsPerLine;
    const int row = vertical ? index / cellsPerLine : index % cellsPerLine;
    cell.Box()->SetAnchoredPosition({startPosition.x + Step().x * static_cast<float>(column),
                                     startPosition.y - Step().y * static_cast<float>(row)});
}

void InfinityGridLayoutGroupNew::Show(Object& cell, int index) {
    // Cells past the last entry are hidden but keep their place in the order. The others are
    // switched on before the callback fills them.
    EngineUtils::SetActive(&cell, index < amount);
    if (index < amount && updateChildrenCallback) updateChildrenCallback(index, &cell);
}
