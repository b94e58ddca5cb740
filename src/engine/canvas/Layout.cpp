/*
 * Sizes and places boxes, one axis at a time. RebuildLayout() finishes the widths before it starts
 * on the heights; for each axis, fitters run from the leaves up and groups from the root down.
 * Both ask SizeHintOf() what a box needs, which may in turn ask the group on that box and so reach
 * further down the tree. The groups keep no hints between calls, so each call sees the current
 * children and sizes.
 */
#include "engine/canvas/Layout.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/LayoutQueue.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

constexpr Axis kAxes[] = {Axis::Horizontal, Axis::Vertical};

// Vertical insets count from the top, so the first row or child is the uppermost.
Edge NearEdge(Axis axis) {
    return axis == Axis::Horizontal ? Edge::Left : Edge::Top;
}

/// Visits the children that a group arranges, in order.
template <class Visit>
void ForEachChild(const Object& owner, Visit visit) {
    // Children without a box, inactive ones and those with ignoreLayout are left out. As counting
    // and placing both go through here, such children take up neither a cell nor a gap.
    const auto& children = owner.Children();
    for (size_t i = 0; i < children.size(); ++i) {  // handlers may change the list
        RectTransform* box = children[i]->Box();
        if (!box || !children[i]->IsActive()) continue;
        const LayoutElement* element = box->Parts().element;
        if (!element || !element->ignoreLayout) visit(*box);
    }
}

int CountChildren(const Object& owner) {
    int count = 0;
    ForEachChild(owner, [&count](const RectTransform&) { ++count; });
    return count;
}

int CeilDivide(int a, int b) {
    // Rounds up: 7 children by 3 give 3, 6 by 3 give 2, and 0 gives 0. `b` must be positive, which
    // the callers ensure with std::max().
    return (a + b - 1) / b;
}

void Override(float& value, float requested) {
    // A negative value means that nothing was requested, while 0 is a real request.
    if (requested >= 0) value = requested;
}

/// Runs before the groups and from the leaves up, as groups need the size of their children.
void RunFitters(Object& root, Axis axis) {
    // Descends even from objects without a box, as there may be boxes below them.
    for (size_t i = 0; i < root.Children().size(); ++i) RunFitters(*root.Children()[i], axis);
    ContentSizeFitter* fitter = root.Box() ? root.Box()->Parts().sizeFitter : nullptr;
    if (fitter) fitter->Apply(axis);
}

/// Runs from the root down, as groups may resize their children.
void RunGroups(Object& root, Axis axis) {
    if (RectTransform* box = root.Box()) {
        // The aspect fitter comes first, as the group then divides up the size that it sets. It
        // takes no axis, so it runs in both passes.
        if (AspectFitter* fitter = box->Parts().aspectFitter) fitter->Apply();
        if (LayoutGroup* group = box->Parts().layout) group->Arrange(axis);
    }
    for (size_t i = 0; i < root.Children().size(); ++i) RunGroups(*root.Children()[i], axis);
}

}  // namespace

void RebuildLayout(Object* root) {
    if (!root) return;
    const LayoutQueue::Scope scope(*root);
    // Horizontally first, as the height of a text depends on its width.
    for (const Axis axis : kAxes) {
        RunFitters(*root, axis);
        RunGroups(*root, axis);
    }
}

// Later sources win over earlier ones. A text that prefers 80 with an element that asks for a
// preferred width of 50 and a minimum of 60 goes from 80 to 50 and ends at 60.
SizeHint SizeHintOf(const RectTransform& box, Axis axis) {
    const CanvasParts& parts = box.Parts();
    SizeHint hint;
    if (parts.layout) hint = parts.layout->GetSizeHint(axis);
    // Several graphics on one object overlap, so the largest counts and not the sum. They never
    // raise the minimum.
    for (const Graphic* graphic = parts.graphic; graphic; graphic = graphic->NextOnObject())
        hint.preferred = std::max(hint.preferred, graphic->PreferredLength(axis));
    if (const LayoutElement* element = parts.element) {
        const bool across = axis == Axis::Horizontal;
        Override(hint.min, across ? element->minWidth : element->minHeight);
        Override(hint.preferred, across ? element->preferredWidth : element->preferredHeight);
        Override(hint.flexible, across ? element->flexibleWidth : element->flexibleHeight);
    }
    // LineLayout::Arrange() blends from the minimum to the preferred length and relies on this
    // order.
    hint.preferred = std::max(hint.preferred, hint.min);
    return hint;
}

// Overrides have to call this, and Disabled() likewise, or the queue misses the component coming
// or going.
void LayoutComponent::Enabled() {
    LayoutQueue::Enter(*this);
}

void LayoutComponent::Disabled() {
    LayoutQueue::Leave(*this);
}

// Places only the direct children: unlike RebuildLayout(), it runs no fitters and does not descend
// into nested groups.
void LayoutGroup::Arrange() {
    const LayoutQueue::Scope scope(*Owner());
    for (const Axis axis : kAxes) Arrange(axis);
}

Vec2 LayoutGroup::PreferredSize() const {
    return {GetSizeHint(Axis::Horizontal).preferred, GetSizeHint(Axis::Vertical).preferred};
}

float LayoutGroup::PaddingBefore(Axis axis) const {
    return static_cast<float>(axis == Axis::Horizontal ? padding.left : padding.top);
}

float LayoutGroup::PaddingOf(Axis axis) const {
    return static_cast<float>(axis == Axis::Horizontal ? padding.left + padding.right
                                                       : padding.top + padding.bottom);
}

float LayoutGroup::AlignmentOf(Axis axis) const {
    return axis == Axis::Horizontal ? HorizontalFraction(childAlignment)
                                    : VerticalFraction(childAlignment);
}

// --- grids ---------------------------------------------------------------------------------

int GridLayout::Columns(int children) const {
    // Counts below 1 are taken as 1, which keeps the divisions valid.
    const int count = std::max(constraintCount, 1);
    if (constraint == GridConstraint::FixedColumnCount) return count;
    if (constraint == GridConstraint::FixedRowCount) return CeilDivide(children, count);
    constexpr float kSlack = 0.001f;  // tolerance for rounding errors
    // n cells have only n - 1 gaps; one extra spacing lets each cell count as a full step. A width
    // of 320 with padding 20, cells of 90 and spacing 10 gives 310 / 100, so 3 columns. The slack
    // keeps an exact fit from being rounded down to one column less.
    const float room = Box()->GetRect().width - PaddingOf(Axis::Horizontal) + spacing.x + kSlack;
    const float step = cellSize.x + spacing.x;
    const int max = std::max(children, 1);
    // A box narrower than a cell still gets one column. A step of 0 or less can't be divided by,
    // so all children go into one row.
    return step > 0 ? std::clamp(static_cast<int>(room / step), 1, max) : max;
}

int GridLayout::Rows(int children) const {
    // The fixed count holds even with fewer children. Otherwise the rows follow from the columns,
    // which may depend on the current width, so heights are right only after the horizontal pass.
    if (constraint == GridConstraint::FixedRowCount) return std::max(constraintCount, 1);
    return CeilDivide(children, std::max(Columns(children), 1));
}

float GridLayout::LengthOf(int cells, Axis along) const {
    const auto count = static_cast<float>(cells);
    // Three cells of 90 with spacing 10 take 290. Without the test, zero cells would give minus
    // one spacing.
    return cells > 0 ? count * Along(cellSize, along) + (count - 1) * Along(spacing, along) : 0;
}

SizeHint GridLayout::GetSizeHint(Axis along) const {
    const int children = CountChildren(*Owner());
    // For the square grid, 7 children have a root of about 2.6 and so prefer 3 columns.
    const int cells = along == Axis::Vertical ? Rows(children)
                      : constraint == GridConstraint::Flexible
                          // Without a constraint, a square grid is preferred.
                          ? static_cast<int>(std::ceil(std::sqrt(static_cast<float>(children))))
                          : Columns(children);
    const float length = LengthOf(cells, along) + PaddingOf(along);
    // A flexible grid can wrap down to a single column, so that is its minimum width. In all other
    // cases the minimum equals the preferred length. An empty grid needs just its padding.
    return {constraint == GridConstraint::Flexible && along == Axis::Horizontal
                ? LengthOf(std::min(children, 1), along) + PaddingOf(along)
                : length,
            length};
}

void GridLayout::Arrange(Axis along) {
    const int children = CountChildren(*Owner());
    // With at least one child, rows and columns are both 1 or more, so the divisions below are
    // valid.
    if (children == 0) return;
    const int columns = Columns(children), rows = Rows(children);
    const bool rowsFirst = startAxis == Axis::Horizontal;
    // Only cells in use count for the alignment: 2 children in a grid of 4 fixed columns are
    // centred as two cells.
    const int used = std::min(children, along == Axis::Horizontal ? columns : rows);
    // Negative when the cells don't fit. Centred cells then stick out equally at both ends.
    const float room = Along(Box()->Size(), along) - PaddingOf(along) - LengthOf(used, along);
    const float start = PaddingBefore(along) + room * AlignmentOf(along);
    const float cell = Along(cellSize, along), step = cell + Along(spacing, along);

    int index = 0;
    ForEachChild(*Owner(), [&](RectTransform& child) {
        // With 3 columns and 2 rows, child 4 lands in column 1 of row 1 when rows are filled
        // first, and in column 2 of row 0 when columns are.
        const int column = rowsFirst ? index % columns : index / rows;
        const int row = rowsFirst ? index / columns : index % rows;
        const int place = along == Axis::Horizontal ? column : row;
        child.SetInset(NearEdge(along), start + step * static_cast<float>(place), cell);
        ++index;
    });
}

// --- rows and columns ----------------------------------------------------------------------

bool LineLayout::Controls(Axis along) const {
    return along == Axis::Horizontal ? controlChildWidth : controlChildHeight;
}

SizeHint LineLayout::ChildSizeHint(const RectTransform& child, Axis along) const {
    // A child whose size is not controlled reports its current size as both minimum and preferred,
    // so it is never squeezed. Expanding gives it at least one share of the surplus but keeps a
    // larger share of its own.
    SizeHint hint;
    if (Controls(along))
        hint = SizeHintOf(child, along);
    else
        hint.min = hint.preferred = Along(child.Size(), along);
    const bool expands = along == Axis::Horizontal ? expandChildWidth : expandChildHeight;
    if (expands) hint.flexible = std::max(hint.flexible, 1.0f);
    return hint;
}

SizeHint LineLayout::GetSizeHint(Axis along) const {
    SizeHint total;
    int children = 0;
    ForEachChild(*Owner(), [&](const RectTransform& child) {
        const SizeHint hint = ChildSizeHint(child, along);
        const auto join = [&](float& sum, float value) {
            // Lengths add up along the line, while across it the largest child decides: three
            // children of 50 x 20 prefer 150 x 20 in a row, before gaps and padding.
            sum = along == axis ? sum + value : std::max(sum, value);
        };
        join(total.min, hint.min);
        join(total.preferred, hint.preferred);
        join(total.flexible, hint.flexible);
        ++children;
    });
    // An empty group has no gaps, not minus one. The flexible total gets neither gaps nor padding,
    // as it counts shares and not units.
    const float gaps = along == axis ? spacing * static_cast<float>(std::max(children - 1, 0)) : 0;
    total.min += gaps + PaddingOf(along);
    total.preferred += gaps + PaddingOf(along);
    return total;
}

void LineLayout::Arrange(Axis along) {
    const float room = Along(Box()->Size(), along);
    const SizeHint total = GetSizeHint(along);
    const float alignment = AlignmentOf(along);
    const auto place = [&](RectTransform& child, float from, float length) {
        // `length` is the slot. A controlled child fills it; any other keeps its size and is
        // aligned inside: 60 in a slot of 100 moves by 20 when centred.
        const float own = Controls(along) ? length : Along(child.Size(), along);
        child.SetInset(NearEdge(along), from + (length - own) * alignment, own);
    };

    // Across the line, each child is treated on its own. A flexible one takes all the room, others
    // at most their preferred length, but the minimum wins over both: with room for 100, a
    // preferred length of 150 and a minimum of 120, the child gets 120 and sticks out.
    if (along != axis) {
        const float inner = room - PaddingOf(along);
        ForEachChild(*Owner(), [&](RectTransform& child) {
            const SizeHint hint = ChildSizeHint(child, along);
            const float max = hint.flexible > 0 ? inner : hint.preferred;
            const float length = std::max(std::min(inner, max), hint.min);
            place(child, PaddingBefore(along) + (inner - length) * alignment, length);
        });
        return;
    }
    // Beyond the preferred total, the surplus is split by shares: 60 units over for children with
    // 1 and 2 shares add 20 and 40.
    const float surplus = std::max(room - total.preferred, 0.0f);
    const float perShare = total.flexible > 0 ? surplus / total.flexible : 0;
    const float between = total.preferred - total.min;
    // Below the preferred total, all children give way by the same fraction: two with minimum 50
    // and preferred 100 get 75 each in a room of 150. Below the minimum total, the fraction stays
    // 0 and the line overflows. If both totals are equal, so are the lengths of each child, and 0
    // is as good as 1.
    const float preferredShare = between > 0 ? Clamp01((room - total.min) / between) : 0;
    // Flexible children use up the whole surplus; only without them is there room left to align
    // the line as a whole.
    float at = PaddingBefore(along) + (total.flexible > 0 ? 0 : surplus * alignment);
    ForEachChild(*Owner(), [&](RectTransform& child) {
        const SizeHint hint = ChildSizeHint(child, along);
        const float length =
            Lerp(hint.min, hint.preferred, preferredShare) + hint.flexible * perShare;
        place(child, at, length);
        // The spacing added here is already part of both totals, so the lengths and gaps together
        // fill the room.
        at += length + spacing;
    });
}

// --- fitters -------------------------------------------------------------------------------

void ContentSizeFitter::Apply(Axis axis) {
    const Fit fit = axis == Axis::Horizontal ? horizontal : vertical;
    if (fit == Fit::Unconstrained) return;
    // The hint covers the group, graphics and element on the fitter's own object. RunFitters() has
    // already been through the objects below, so their fitted sizes count.
    const SizeHint hint = SizeHintOf(*Box(), axis);
    Box()->SetSize(axis, fit == Fit::MinSize ? hint.min : hint.preferred);
}

void AspectFitter::Apply() {
    // The ratio is width divided by height: with 2, a width of 200 leads to a height of 100.
    // Values of 0 or less would break the divisions.
    if (mode == AspectMode::None || ratio <= 0) return;
    RectTransform& box = *Box();
    if (mode == AspectMode::WidthControlsHeight) {
        box.SetSize(Axis::Vertical, box.Size().x / ratio);
        return;
    }
    if (mode == AspectMode::HeightControlsWidth) {
        box.SetSize(Axis::Horizontal, box.Size().y * ratio);
        return;
    }
    // Anchored to the whole parent, so that a change of the parent's size triggers a new layout.
    const Object* parent = Owner()->Parent();
    // The two remaining modes measure the parent, so without a parent box the size stays as it is.
    if (!parent || !parent->Box()) return;
    const Vec2 room = parent->Box()->Size();
    const bool isWider = room.x > room.y * ratio;
    // A parent of 300 x 100 with ratio 2 is wider than needed. Fitting then goes by height and
    // gives 200 x 100; enveloping goes by width and gives 300 x 150. For a narrower parent the
    // choice is reversed.
    const bool byHeight = isWider == (mode == AspectMode::FitInParent);
    const Vec2 size = byHeight ? Vec2{room.y * ratio, room.y} : Vec2{room.x, room.x / ratio};
    box.SetAnchorMin({0, 0});
    box.SetAnchorMax({1, 1});
    box.SetAnchoredPosition({});
    // With the anchors at the parent's corners, the delta is the difference from the parent's
    // size: 200 in a parent of 300 needs -100.
    box.SetSizeDelta(size - room);
}

// --- fields --------------------------------------------------------------------------------

namespace {

/// Returns the fields of a part as numbers.
template <class... Values>
std::array<float, 12> Numbers(const Values&... values) {
    static_assert(sizeof...(Values) <= 12);
    // Enumerations and flags become numbers too, and unused places at the end are 0.
    return {static_cast<float>(values)...};
}

}  // namespace

// These are exactly twelve values, so one more field needs a larger array in Numbers().
LayoutComponent::Settings GridLayout::GetSettings() const {
    return Numbers(padding.left, padding.right, padding.top, padding.bottom, childAlignment,
                   cellSize.x, cellSize.y, spacing.x, spacing.y, constraint, constraintCount,
                   startAxis);
}

LayoutComponent::Settings LineLayout::GetSettings() const {
    return Numbers(padding.left, padding.right, padding.top, padding.bottom, childAlignment, axis,
                   spacing, controlChildWidth, controlChildHeight, expandChildWidth,
                   expandChildHeight);
}

// A field that is missing from this list does not show in the settings; the same goes for the
// other layout classes.
LayoutComponent::Settings LayoutElement::GetSettings() const {
    return Numbers(ignoreLayout, preferredWidth, preferredHeight, minWidth, minHeight,
                   flexibleWidth, flexibleHeight);
}

LayoutComponent::Settings ContentSizeFitter::GetSettings() const {
    return Numbers(horizontal, vertical);
}

LayoutComponent::Settings AspectFitter::GetSettings() const {
    return Numbers(mode, ratio);
}

// The table is built on first use and lives until the program ends, so callers may keep the
// reference.
const EnumNames& NamesOf(GridConstraint) {
    static const EnumNames names{{{"flexible", 0}, {"fixedColumnCount", 1}, {"fixedRowCount", 2}}};
    return names;
}

const EnumNames& NamesOf(Fit) {
    static const EnumNames names{{{"unconstrained", 0}, {"minSize", 1}, {"preferredSize", 2}}};
    return names;
}

const EnumNames& NamesOf(AspectMode) {
    static const EnumNames names{{{"none", 0},
                                  {"widthControlsHeight", 1},
                                  {"heightControlsWidth", 2},
                                  {"fitInParent", 3},
                                  {"envelopeParent", 4}}};
    return names;
}

void Padding::Describe(Fields& f) {
    f("left", &Padding::left);
    f("right", &Padding::right);
    f("top", &Padding::top);
    f("bottom", &Padding::bottom);
}

// GridLayout and LineLayout bring in these fields through Base<LayoutGroup>() and list only their
// own.
void LayoutGroup::Describe(Fields& f) {
    f("padding", &LayoutGroup::padding);
    f("childAlignment", &LayoutGroup::childAlignment);
}

void GridLayout::Describe(Fields& f) {
    f.Base<LayoutGroup>();
    f("cellSize", &GridLayout::cellSize);
    f("spacing", &GridLayout::spacing);
    f("constraint", &GridLayout::constraint);
    f("constraintCount", &GridLayout::constraintCount);
    f("startAxis", &GridLayout::startAxis);
}

void LineLayout::Describe(Fields& f) {
    f.Base<LayoutGroup>();
    f("axis", &LineLayout::axis);
    f("spacing", &LineLayout::spacing);
    f("controlChildWidth", &LineLayout::controlChildWidth);
    f("controlChildHeight", &LineLayout::controlChildHeight);
    f("expandChildWidth", &LineLayout::expandChildWidth);
    f("expandChildHeight", &LineLayout::expandChildHeight);
}

// ForEachChild() reads ignoreLayout and SizeHintOf() the lengths, where a negative number leaves
// the value from the group or graphics in place.
void LayoutElement::Describe(Fields& f) {
    f("ignoreLayout", &LayoutElement::ignoreLayout);
    f("preferredWidth", &LayoutElement::preferredWidth);
    f("preferredHeight", &LayoutElement::preferredHeight);
    f("minWidth", &LayoutElement::minWidth);
    f("minHeight", &LayoutElement::minHeight);
    f("flexibleWidth", &LayoutElement::flexibleWidth);
    f("flexibleHeight", &LayoutElement::flexibleHeight);
}

// Each axis has its own setting, so a text can keep its width and fit only its height.
void ContentSizeFitter::Describe(Fields& f) {
    f("horizontal", &ContentSizeFitter::horizontal);
    f("vertical", &ContentSizeFitter::vertical);
}

void AspectFitter::Describe(Fields& f) {
    f("mode", &AspectFitter::mode);
    f("ratio", &AspectFitter::ratio);
}

}  // namespace engine
