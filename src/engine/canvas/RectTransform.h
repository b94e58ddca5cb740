#pragma once

#include <array>
#include <optional>

#include "engine/core/Vector.h"
#include "engine/maths/Rect.h"

namespace engine {

class Camera;
class Object;

enum class Edge : int32_t { Left, Right, Top, Bottom };
enum class Axis : int32_t { Horizontal, Vertical };

/// The rectangle of an object on a canvas: anchored to fractions of its parent's rectangle.
/// With equal anchors `SizeDelta` is the size; apart, it is what the size has beyond the
/// anchors. The object's local position follows from it.
class RectTransform {
  public:
    explicit RectTransform(Object& owner) : m_Owner(owner) {}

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
    void Fill();  // the whole parent
    void SetInset(Edge edge, float inset, float size);
    void SetSize(Axis axis, float size);

    /// In local units around the pivot.
    Rect GetRect() const;
    Vec2 Size() const { return GetRect().Size(); }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vec3, 4> WorldCorners() const;
    /// None when the ray of the camera misses the plane.
    std::optional<Vec2> ScreenToLocal(Vec2 screen, const Camera* camera) const;
    bool ContainsScreenPoint(Vec2 screen, const Camera* camera) const;

    Object& Owner() const { return m_Owner; }

  private:
    friend class Object;
    friend class Transform;
    friend class TreeCopy;
    void ParentRectChanged();
    void Changed();

    Object& m_Owner;
    Vec2 m_AnchorMin{0.5f, 0.5f}, m_AnchorMax{0.5f, 0.5f}, m_Pivot{0.5f, 0.5f};
    Vec2 m_SizeDelta{100, 100};
    Vec2 m_AnchoredPosition;
};

}  // namespace engine
