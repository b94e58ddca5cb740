#pragma once

#include <memory>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/RectTransform.h"
#include "engine/controls/ScrollView.h"
#include "engine_core/Callback.h"

/// The content of a scroll view that shows any number of entries with a few cells, which are reused
/// while scrolling. Needs a GridLayout on the same object, which sets the size of the cells. Child
/// 0 is the template of the cells.
///
///     m_Grid->InitPool(8);  // one row more than can be seen
///     m_Grid->updateChildrenCallback = [this](int index, engine::Object* cell) { ... };
///     m_Grid->SetAmount(count, true);
class InfinityGridLayoutGroupNew : public engine::Component {
  public:
    using ChildrenCallback = engine::Callback<void(int index, engine::Object* cell)>;

    void Created() override;

    void InitPool(int num);
    /// An alternative to InitPool(): uses as many columns as fit, and creates enough cells for all
    /// entries that can be seen at once.
    void FitView();
    /// Sets the number of entries. `bRetPos` scrolls back to the beginning. SetAmount2() is for
    /// horizontal lists.
    void SetAmount(int count, bool bRetPos);
    void SetAmount2(int count, bool bRetPos);
    /// Redraws every cell.
    void RefeshAll();
    /// Scrolls to that row (or column) and redraws every cell.
    void ReFreshIndex(int index);
    void ReFreshIndexHorizontal(int index);
    void ResetVerticalPos();
    void ResetHorizontalPos();
    /// Redraws one entry, if it is in view.
    void RefeshIndexDate(int index);

    /// The index of the entry in the first cell.
    int GetCurStartIndex() const { return curStartIndex; }
    int GetColCount() const { return CountAcross(engine::Axis::Horizontal); }
    int GetRowCount() const { return CountAcross(engine::Axis::Vertical); }

    /// Fills a cell with an entry.
    ChildrenCallback updateChildrenCallback;
    /// Called by InitPool() for each cell.
    ChildrenCallback oninitChildrenCallback;

  private:
    /// The value of `curStartIndex` that makes SetSize() fill every cell again.
    static constexpr int kNothingPlaced = -1'000'000'000;

    bool IsAwake(const char* caller) const;
    int CountAcross(engine::Axis axis) const;
    /// Includes cells that are partly visible.
    int CellsInView() const;
    /// The distance from one cell to the next.
    engine::Vec2 Step() const;
    int FirstInView(bool vertical) const;
    void SetLength(engine::Axis axis, int lines);
    void ScrollTo(engine::Axis axis, float position);
    void SetSize();
    void PositionCell(engine::Object& cell, int index, bool vertical) const;
    void Show(engine::Object& cell, int index);

    engine::Ref<engine::GridLayout> gridLayoutGroup;
    engine::Ref<engine::ScrollView> scrollRect;
    int curStartIndex = 0;
    int amount = 0;
    engine::Vec2 startPosition;  // position of the first cell
    /// An unused cell to copy: those in use contain what their entries have added.
    std::shared_ptr<engine::Template> m_Cell;
    std::vector<engine::Object*> TempPool;
    bool bAwake = false;
};
