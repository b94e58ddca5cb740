#pragma once

#include <array>
#include <optional>

#include "engine/canvas/CanvasPart.h"
#include "engine/maths/Rect.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Vector.h"

namespace engine {

class Camera;
class Object;

enum class Edge : int32_t { Left, Right, Top, Bottom };
enum class Axis : int32_t { Horizontal, Vertical };
const EnumNames& NamesOf(Axis);

inline float Along(const Vec2& vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}
inline float& Along(Vec2& vector, Axis axis) {
    return axis == Axis::Horizontal ? vector.x : vector.y;
}

/// The rectangle of an object on a canvas, anchored to fractions of its parent's rectangle. With
/// equal anchors, SizeDelta() is the size; otherwise it is added to the distance between the
/// anchors. The object's local position is computed from it.
class RectTransform {
  public:
    explicit RectTransform(Object& owner);
    ~RectTransform();

    Vec2 AnchorMin() const { return m_AnchorMin; }
    Vec2 AnchorMax() const { return m_AnchorMax; }
    Vec2 Pivot() const { return m_Pivot; }
    Vec2 SizeDelta() const { return m_SizeDelta; }
    Vec2 AnchoredPosition() const { return m_AnchoredPosition; }
    void SetAnchorMin(Vec2 anchor);
    void SetAnchorMax(Vec2 anchor);
    void SetPivot(Vec2 pivot);
    void SetSizeDelta(Vec2 size);
    void SetAnchoredPosition(Vec2 position);

    /// Lower left and upper right corner relative to the anchors.
    Vec2 OffsetMin() const;
    Vec2 OffsetMax() const;
    void SetOffsetMin(Vec2 offset);
    void SetOffsetMax(Vec2 offset);
    void FillParent();
    /// Anchors the rectangle to an edge of its parent: `inset` is the distance from that edge,
    /// `size` the length along the same axis.
    void SetInset(Edge edge, float inset, float size);
    void SetSize(Axis axis, float size);

    /// In local units, relative to the pivot.
    Rect GetRect() const { return m_Rect; }
    Vec2 Size() const { return m_Rect.Size(); }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vec3, 4> WorldCorners() const;
    /// Returns nullopt when the camera's ray misses the rectangle's plane. Without a camera, screen
    /// pixels are world units.
    std::optional<Vec2> ScreenToLocal(Vec2 screen, const Camera* camera) const;
    bool ContainsScreenPoint(Vec2 screen, const Camera* camera) const;

    Object& Owner() const { return m_Owner; }
    CanvasParts& Parts() { return m_Parts; }
    const CanvasParts& Parts() const { return m_Parts; }
    /// Makes the groups and fitters that depend on this rectangle run before the next drawing.
    void SetLayoutDirty();

  private:
    friend class Lifecycle;
    friend class Object;
    friend class Transform;
    friend class TreeCopy;
    void ParentRectChanged();
    /// To be called when its place among its siblings or its active state has changed.
    void SetParentLayoutDirty();
    void Changed();
    Rect ParentRect() const;

    Object& m_Owner;
    Vec2 m_AnchorMin{0.5f, 0.5f}, m_AnchorMax{0.5f, 0.5f}, m_Pivot{0.5f, 0.5f};
    Vec2 m_SizeDelta{100, 100};
    Vec2 m_AnchoredPosition;
    Rect m_Rect{-50, -50, 100, 100};  // computed from the others and the parent
    CanvasParts m_Parts;
};

}  // namespace engine
