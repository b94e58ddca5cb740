#pragma once

#include <array>

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Text.h"
#include "engine/objects/Component.h"

namespace engine {

struct Padding {
    static void Describe(Fields& f);
    int left = 0, right = 0, top = 0, bottom = 0;
};

/// Base class of components that take part in the layout of a canvas. Their fields can be set
/// directly: changes take effect before the next drawing, or at once with RebuildLayout().
class LayoutComponent : public Component {
  public:
    void Enabled() override;
    void Disabled() override;

  protected:
    /// The current values of the fields, used to detect changes.
    using Settings = std::array<float, 12>;
    virtual Settings GetSettings() const = 0;

  private:
    friend class LayoutQueue;
    Settings m_Settings{};
};

/// The minimum, preferred and flexible length of a rectangle along one axis.
struct SizeHint {
    float min = 0, preferred = 0;
    float flexible = 0;  // its share of the remaining space
};
SizeHint SizeHintOf(const RectTransform& box, Axis axis);

/// Arranges the active children of its object before drawing, or at once with RebuildLayout().
class LayoutGroup : public CanvasPart<&CanvasParts::layout, LayoutComponent> {
  public:
    static void Describe(Fields& f);
    Padding padding;
    TextAlignment childAlignment = TextAlignment::TopLeft;

    void Arrange();
    Vec2 PreferredSize() const;
    virtual void Arrange(Axis axis) = 0;
    virtual SizeHint GetSizeHint(Axis axis) const = 0;

  protected:
    float PaddingBefore(Axis axis) const;
    float PaddingOf(Axis axis) const;
    /// 0 at the left or top, 1 at the right or bottom.
    float AlignmentOf(Axis axis) const;
};

enum class GridConstraint : int32_t { Flexible, FixedColumnCount, FixedRowCount };
const EnumNames& NamesOf(GridConstraint);

/// Arranges children in cells of equal size, from the upper left.
class GridLayout : public LayoutGroup {
  public:
    static void Describe(Fields& f);
    Vec2 cellSize{100, 100};
    Vec2 spacing;
    GridConstraint constraint = GridConstraint::Flexible;
    int constraintCount = 2;
    Axis startAxis = Axis::Horizontal;  // filled first

    using LayoutGroup::Arrange;
    void Arrange(Axis axis) override;
    SizeHint GetSizeHint(Axis axis) const override;

  protected:
    Settings GetSettings() const override;

  private:
    int Columns(int children) const;
    int Rows(int children) const;
    float LengthOf(int cells, Axis axis) const;
};

/// Arranges children in one row or one column.
class LineLayout : public LayoutGroup {
  public:
    static void Describe(Fields& f);
    Axis axis = Axis::Horizontal;
    float spacing = 0;
    /// Whether the group resizes its children, to their preferred size or a share of the space.
    bool controlChildWidth = false, controlChildHeight = false;
    /// Whether the remaining space is distributed among the children.
    bool expandChildWidth = false, expandChildHeight = false;

    using LayoutGroup::Arrange;
    void Arrange(Axis axis) override;
    SizeHint GetSizeHint(Axis axis) const override;

  protected:
    Settings GetSettings() const override;

  private:
    SizeHint ChildSizeHint(const RectTransform& child, Axis along) const;
    bool Controls(Axis along) const;
};

/// The sizes that an element requests from its layout group; negative: no request.
class LayoutElement : public CanvasPart<&CanvasParts::element, LayoutComponent> {
  public:
    static void Describe(Fields& f);
    bool ignoreLayout = false;
    float preferredWidth = -1, preferredHeight = -1;
    float minWidth = -1, minHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;

  protected:
    Settings GetSettings() const override;
};

enum class Fit : int32_t { Unconstrained, MinSize, PreferredSize };
const EnumNames& NamesOf(Fit);

/// Resizes its rectangle to the minimum or preferred size of its content.
class ContentSizeFitter : public CanvasPart<&CanvasParts::sizeFitter, LayoutComponent> {
  public:
    static void Describe(Fields& f);
    Fit horizontal = Fit::Unconstrained;
    Fit vertical = Fit::Unconstrained;

    void Apply(Axis axis);

  protected:
    Settings GetSettings() const override;
};

enum class AspectMode : int32_t {
    None,
    WidthControlsHeight,
    HeightControlsWidth,
    FitInParent,
    EnvelopeParent
};
const EnumNames& NamesOf(AspectMode);

/// Keeps width / height at `ratio`.
class AspectFitter : public CanvasPart<&CanvasParts::aspectFitter, LayoutComponent> {
  public:
    static void Describe(Fields& f);
    AspectMode mode = AspectMode::None;
    float ratio = 1;

    void Apply();

  protected:
    Settings GetSettings() const override;
};

/// Runs the layout groups and fitters of this tree at once.
void RebuildLayout(Object* root);

}  // namespace engine
