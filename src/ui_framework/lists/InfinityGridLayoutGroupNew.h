#pragma once

#include <memory>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/RectTransform.h"
#include "engine/controls/ScrollView.h"
#include "engine_core/Callback.h"

/// The content of a scroll view that shows any number of entries with a few cells: those that leave
/// the view are used again for the entries that come into it. Stands beside a GridLayout, from
/// which it takes the size of the cells. Child 0 is the template of the cells.
///
///     m_Grid->InitPool(8);  // one row more than can be seen
///     m_Grid->updateChildrenCallback = [this](int index, engine::Object* cell) { ... };
///     m_Grid->SetAmount(count, true);
class InfinityGridLayoutGroupNew : public engine::Component {
  public:
    using ChildrenCallback = engine::Callback<void(int index, engine::Object* cell)>;

    void Created() override;

    void InitPool(int num);
    /// Instead, for cells side by side: as many columns as there is room for, and a cell for each
    /// entry that can be seen at once.
    void FitView();
    /// How many entries there are. `bRetPos`: back to the beginning. 2: for lists that run
    /// sideways.
    void SetAmount(int count, bool bRetPos);
    void SetAmount2(int count, bool bRetPos);
    /// Shows every cell anew.
    void RefeshAll();
    /// With that row (or column) at the beginning.
    void ReFreshIndex(int index);
    void ReFreshIndexHorizontal(int index);
    void ResetVerticalPos();
    void ResetHorizontalPos();
    /// Shows one entry anew, if it is in view.
    void RefeshIndexDate(int index);

    /// The entry of the first cell.
    int GetCurStartIndex() const { return curStartIndex; }
    int GetColCount() const { return CountAcross(engine::Axis::Horizontal); }
    int GetRowCount() const { return CountAcross(engine::Axis::Vertical); }

    /// Fills that cell with that entry.
    ChildrenCallback updateChildrenCallback;
    /// Once for each cell, when InitPool() has made it.
    ChildrenCallback oninitChildrenCallback;

  private:
    /// So far before the first entry that no number of cells reaches it.
    static constexpr int kNothingPlaced = -1'000'000'000;

    bool IsAwake(const char* caller) const;
    int CountAcross(engine::Axis axis) const;
    /// With those that are seen in part.
    int CellsInView() const;
    /// From one cell to the next.
    engine::Vec2 Step() const;
    int FirstInView(bool vertical) const;
    void SetLength(engine::Axis axis, int lines);
    void ScrollTo(engine::Axis axis, float position);
    void SetSize();
    void Place(engine::Object& cell, int index, bool vertical) const;
    void Show(engine::Object& cell, int index);

    engine::Ref<engine::GridLayout> gridLayoutGroup;
    engine::Ref<engine::ScrollView> scrollRect;
    int curStartIndex = 0;
    int amount = 0;
    engine::Vec2 startPosition;  // of the first cell
    /// An empty one. Those that are shown hold what their entries have put into them.
    std::shared_ptr<engine::Template> m_Cell;
    std::vector<engine::Object*> TempPool;
    bool bAwake = false;
};
