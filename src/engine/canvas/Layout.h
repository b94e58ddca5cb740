#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"

namespace engine {

struct Padding {
    static void Describe(Fields& f);
    int left = 0, right = 0, top = 0, bottom = 0;
};

/// Places the active children of its object before drawing, or at once through RebuildLayout.
class LayoutGroup : public Component {
  public:
    static void Describe(Fields& f);
    Padding padding;
    TextAlignment childAlignment = TextAlignment::TopLeft;

    virtual void Arrange() = 0;
    virtual Vec2 PreferredSize() const = 0;
};

enum class GridConstraint : int32_t { Flexible, FixedColumnCount, FixedRowCount };

class GridLayout : public LayoutGroup {
  public:
    static void Describe(Fields& f);
    Vec2 cellSize{100, 100};
    Vec2 spacing;
    GridConstraint constraint = GridConstraint::Flexible;
    int constraintCount = 2;
    Axis startAxis = Axis::Horizontal;
    void Arrange() override;
    Vec2 PreferredSize() const override;
};

/// One row or one column.
class LineLayout : public LayoutGroup {
  public:
    static void Describe(Fields& f);
    Axis axis = Axis::Horizontal;
    float spacing = 0;
    bool controlChildWidth = false, controlChildHeight = false;
    bool expandChildWidth = false, expandChildHeight = false;
    void Arrange() override;
    Vec2 PreferredSize() const override;
};

/// What an element asks of the group it stands in; below 0 asks for nothing.
class LayoutElement : public Component {
  public:
    static void Describe(Fields& f);
    bool ignoreLayout = false;
    float preferredWidth = -1, preferredHeight = -1;
    float minWidth = -1, minHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;
};

enum class Fit : int32_t { Unconstrained, MinSize, PreferredSize };

/// Takes the size that the content prefers.
class ContentSizeFitter : public Component {
  public:
    static void Describe(Fields& f);
    Fit horizontal = Fit::Unconstrained;
    Fit vertical = Fit::Unconstrained;
};

enum class AspectMode : int32_t {
    None,
    WidthControlsHeight,
    HeightControlsWidth,
    FitInParent,
    EnvelopeParent
};

class AspectFitter : public Component {
  public:
    static void Describe(Fields& f);
    AspectMode mode = AspectMode::None;
    float ratio = 1;
};

/// Runs the groups and fitters of this tree now.
void RebuildLayout(Object* root);

}  // namespace engine
