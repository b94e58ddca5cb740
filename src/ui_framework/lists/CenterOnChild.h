#pragma once

// Ready for use: nothing in the game needs it yet.

#include <vector>

#include "engine/animation/Curve.h"
#include "engine/canvas/Layout.h"
#include "engine/controls/ScrollView.h"
#include "engine_core/EnumNames.h"

enum class ChildAlignment : int32_t { UpperRight = 0, UpperCenter = 1, UpperLeft = 2 };
const engine::EnumNames& NamesOf(ChildAlignment);

/// Makes a horizontal list a carousel: it comes to rest with one child in its middle, and children
/// are the larger the nearer they are to it.
class CenterOnChild : public engine::Component {
  public:
    static void Describe(engine::Fields& f);
    /// `count` is that of the children, for lists that begin at the right; 0: as before.
    void OnInit(int index, int count);
    /// The place of the content at which the child that is nearest to `currentPos` is centred. That
    /// child is the chosen one from then on.
    float FindClosestPos(float currentPos);

    void Created() override;
    void FirstFrame() override { OnInit(_centerIndex, _childrenCount); }
    void Frame() override;
    void Drag(engine::PointerEvent& event) override;
    void DragEnd(engine::PointerEvent& event) override;

  private:
    struct Place {
        float position;  // of the content, with the child in the middle
        engine::Ref<engine::Object> child;
    };
    bool HasContent() const;
    float ContentX() const;
    void FindPlaces();
    void StartCentering(float position);
    void Rescale();

    float centerSpeed = 9;
    engine::Curve m_RotateCurve;  // the scale, by nearness from 0 to 1
    ChildAlignment m_ChildAlignment = ChildAlignment::UpperLeft;
    int _childrenCount = 0;
    int _centerIndex = 0;

    engine::Ref<engine::ScrollView> _scrollView;
    engine::Ref<engine::Object> _content;
    engine::Ref<engine::GridLayout> _grid;
    std::vector<Place> m_Places;
    float _targetPos = 0;
    float _contentPosX = 0;  // as last seen
    bool _centering = false;
};
