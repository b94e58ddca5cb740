#pragma once

// Ready for use: nothing in the game needs it yet.

#include "engine/controls/ScrollView.h"
#include "engine/objects/Object.h"

/// Passes drags on its object to the scroll view around it.
class ScrollChild : public engine::Component {
  public:
    void Created() override;
    void DragBegin(engine::PointerEvent& event) override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;

  private:
    engine::Ref<engine::ScrollView> upperscroll;
};

/// A scroll view whose content eases back to its start when it is released near it.
class DynamicScrollRect : public engine::ScrollView {
  public:
    static void Describe(engine::Fields& f);
    void Frame() override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;

  private:
    float centerSpeed = 9;
    float _targetPos = 0;  // of the content, upwards
    bool _centering = false;
};

/// Sorts children by name.
class SortChildIndex : public engine::Component {
  public:
    void ExecuteSort(bool decrease);
};
