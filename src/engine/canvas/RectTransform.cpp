/*
 * Turns anchors, pivot, size delta and anchored position into a rectangle around the pivot and a
 * local position for the owner. The setters store their values and call Changed(), which
 * recomputes both from the parent's rectangle. When the rectangle itself differs, it marks the
 * layout, updates the children and then notifies the components. The last functions go the other
 * way, from screen points to local ones.
 */
#include "engine/canvas/RectTransform.h"

#include "engine/canvas/LayoutQueue.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"

namespace engine {
namespace {

Vec2 Scaled(Vec2 a, Vec2 b) {
    return {a.x * b.x, a.y * b.y};
}

}  // namespace

const EnumNames& NamesOf(Axis) {
    static const EnumNames names{{{"horizontal", 0}, {"vertical", 1}}};
    return names;
}

CanvasParts& PartsOf(const Component& component) {
    return component.Box()->Parts();
}

RectTransform::RectTransform(Object& owner)
    : m_Owner(owner), m_AnchoredPosition(owner.LocalPosition()) {}

RectTransform::~RectTransform() {
    // A set flag means that the queue still holds a pointer to this rectangle, which would dangle.
    if (m_Parts.awaitsLayout) LayoutQueue::Remove(*this);
}

void RectTransform::SetAnchorMin(Vec2 anchor) {
    m_AnchorMin = anchor;
    Changed();
}

void RectTransform::SetAnchorMax(Vec2 anchor) {
    m_AnchorMax = anchor;
    Changed();
}

void RectTransform::SetPivot(Vec2 pivot) {
    m_Pivot = pivot;
    Changed();
}

void RectTransform::SetSizeDelta(Vec2 size) {
    m_SizeDelta = size;
    Changed();
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
    m_AnchoredPosition = position;
    Changed();
}

Vec2 RectTransform::OffsetMin() const {
    return m_AnchoredPosition - Scaled(m_SizeDelta, m_Pivot);
}

Vec2 RectTransform::OffsetMax() const {
    return OffsetMin() + m_SizeDelta;
}

void RectTransform::SetOffsetMin(Vec2 offset) {
    // The upper right corner stays in place. With size 100, pivot 0.5 and position 0, the offsets
    // are -50 and 50; setting the lower one to -30 moves it by 20, giving size 80 and position 10,
    // so the upper one is still 50.
    const Vec2 moved = offset - OffsetMin();
    m_SizeDelta -= moved;
    m_AnchoredPosition += moved - Scaled(moved, m_Pivot);
    Changed();
}

void RectTransform::SetOffsetMax(Vec2 offset) {
    const Vec2 moved = offset - OffsetMax();
    m_SizeDelta += moved;
    // Moving by the pivot's share of the growth keeps OffsetMin() unchanged.
    m_AnchoredPosition += Scaled(moved, m_Pivot);
    Changed();
}

void RectTransform::FillParent() {
    m_AnchorMin = {0, 0};
    m_AnchorMax = {1, 1};
    m_SizeDelta = m_AnchoredPosition = {};
    Changed();
}

void RectTransform::SetInset(Edge edge, float inset, float size) {
    const Axis axis = edge == Edge::Left || edge == Edge::Right ? Axis::Horizontal : Axis::Vertical;
    const bool isFar = edge == Edge::Right || edge == Edge::Top;
    const float pivot = Along(m_Pivot, axis);
    Along(m_AnchorMin, axis) = Along(m_AnchorMax, axis) = isFar ? 1 : 0;
    Along(m_SizeDelta, axis) = size;
    // The position is that of the pivot, measured from the edge. For the right edge with inset 10,
    // size 40 and pivot 0.5 it is -30, so the rectangle reaches from -50 to -10.
    Along(m_AnchoredPosition, axis) = isFar ? -inset - size * (1 - pivot) : inset + size * pivot;
    Changed();
}

void RectTransform::SetSize(Axis axis, float size) {
    const float span = Along(m_AnchorMax, axis) - Along(m_AnchorMin, axis);
    // Takes off what the anchors already contribute: in a parent 200 wide with anchors 0 and 1, a
    // width of 150 needs a delta of -50.
    Along(m_SizeDelta, axis) = size - Along(ParentRect().Size(), axis) * span;
    Changed();
}

Rect RectTransform::ParentRect() const {
    const Object* parent = m_Owner.Parent();
    // Without a parent rectangle the size is zero, so anchors have no effect and the size delta is
    // the whole size.
    return parent && parent->Box() ? parent->Box()->m_Rect : Rect{};
}

void RectTransform::SetLayoutDirty() {
    LayoutQueue::Mark(*this);
}

void RectTransform::ParentRectChanged() {
    Changed();
    SetParentLayoutDirty();
}

void RectTransform::SetParentLayoutDirty() {
    const Object* parent = m_Owner.Parent();
    if (parent && parent->Box()) parent->Box()->SetLayoutDirty();
}

void RectTransform::Changed() {
    const Rect parent = ParentRect();
    const Vec2 span = m_AnchorMax - m_AnchorMin;
    const Vec2 size = m_SizeDelta + Scaled(span, parent.Size());
    // The reference point lies between the anchors at the pivot's fraction. With anchors 0 and 1,
    // pivot 0.5 and a parent 200 wide starting at -100, it is 100 from the parent's left side,
    // which is 0 in the parent's local space.
    const Vec2 anchor = Scaled(m_AnchorMin + Scaled(span, m_Pivot), parent.Size());
    const Vec2 position = Vec2{parent.x, parent.y} + anchor + m_AnchoredPosition;
    Vec3& local = m_Owner.m_LocalPosition;
    if (!ExactlyEqual(Vec2(local), position)) {
        local = {position.x, position.y, local.z};
        m_Owner.PoseChanged();
    }

    const Rect rect{-size.x * m_Pivot.x, -size.y * m_Pivot.y, size.x, size.y};
    // Children depend on this rectangle, not on its position, so a mere move ends here. The new
    // value must be stored before they read it through ParentRect().
    if (rect == m_Rect) return;
    m_Rect = rect;
    SetLayoutDirty();
    const auto& children = m_Owner.Children();
    for (size_t i = 0; i < children.size(); ++i)  // handlers may change the list
        if (RectTransform* child = children[i]->Box()) child->Changed();
    // Last, as handlers may need the new sizes of the children.
    CallComponents(m_Owner, Hook::RectChanged, &Component::RectChanged);
}

std::array<Vec3, 4> RectTransform::WorldCorners() const {
    const Matrix& world = m_Owner.LocalToWorld();
    const Rect& r = m_Rect;
    return {world.TransformPoint({r.x, r.y}), world.TransformPoint({r.x, r.Top()}),
            world.TransformPoint({r.Right(), r.Top()}), world.TransformPoint({r.Right(), r.y})};
}

std::optional<Vec2> RectTransform::ScreenToLocal(Vec2 screen, const Camera* camera) const {
    if (!camera) return Vec2(m_Owner.PointToLocal(screen));
    const Ray ray = camera->ScreenToRay(screen);
    const Vec3 normal = m_Owner.Forward();
    const float towards = Dot(ray.direction, normal);
    // The ray runs almost parallel to the plane, and the division below would give a huge or
    // infinite distance.
    if (std::abs(towards) < kNearlyEqual) return std::nullopt;
    const float distance = Dot(m_Owner.Position() - ray.origin, normal) / towards;
    // An orthographic camera also shows objects at its own position, behind the start of the ray.
    if (distance < 0 && !camera->orthographic) return std::nullopt;
    return Vec2(m_Owner.PointToLocal(ray.origin + ray.direction * distance));
}

bool RectTransform::ContainsScreenPoint(Vec2 screen, const Camera* camera) const {
    const auto local = ScreenToLocal(screen, camera);
    return local && m_Rect.Contains(*local);
}

}  // namespace engine
