#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/ScrollView.h"
#include "engine_core/EnumNames.h"

enum class ChildAlignment : int32_t { UpperRight = 0, UpperCenter = 1, UpperLeft = 2 };
const engine::EnumNames& NamesOf(ChildAlignment);

/// Turns a horizontal list into a carousel: it stops with a child in the middle, and children grow
/// as they approach it.
class CenterOnChild : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// Moves the child at `index` to the middle. `count`: the number of children, for lists that
    /// begin at the right; 0 leaves it unchanged.
    void OnInit(int index, int count);
    /// Selects the child that is nearest to `currentPos`, and returns the position of the content
    /// that centres it.
    float FindClosestPos(float currentPos);

    void Created() override;
    void FirstFrame() override { OnInit(_centerIndex, _childrenCount); }
    void Frame() override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;

  private:
    struct ChildSlot {
        float position;  // of the content when the child is centred
        engine::Ref<engine::Object> child;
    };
    bool HasContent() const;
    float ContentX() const;
    void FindSlots();
    void StartCentering(float position);
    void Rescale();

    float centerSpeed = 9;
    engine::Curve m_RotateCurve;  // scale by nearness to the middle, from 0 to 1
    ChildAlignment m_ChildAlignment = ChildAlignment::UpperLeft;
    int _childrenCount = 0;
    int _centerIndex = 0;

    engine::Ref<engine::ScrollView> _scrollView;
    engine::Ref<engine::Object> _content;
    engine::Ref<engine::GridLayout> _grid;
    std::vector<ChildSlot> m_Slots;
    float _targetPos = 0;
    float _contentPosX = 0;  // in the last frame
    bool _centering = false;
};
