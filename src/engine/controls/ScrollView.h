#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Event.h"

namespace engine {

/// What happens at the ends: nothing, the content springs back, or it stops.
enum class Movement : int32_t { Unrestricted, Elastic, Clamped };
const EnumNames& NamesOf(Movement);

/// Shows a part of a larger content. Position 1 is the top (and the right end). `onMoved` is
/// told after every movement of the content, by code too, before the frame is drawn.
class ScrollView : public Component {
  public:
    static void Describe(Fields& f);
    Event<Vec2> onMoved;
    Ref<Object> content;  // its parent is the view
    bool horizontal = true, vertical = true;
    Movement movement = Movement::Elastic;
    bool inertia = true;
    float decelerationRate = 0.135f;  // the share of the speed that is left after a second
    float scrollSensitivity = 100;    // how far a notch of the wheel goes

    virtual Vec2 NormalizedPosition() const;
    virtual void SetNormalizedPosition(Vec2 position);
    float VerticalPosition() const { return NormalizedPosition().y; }
    void SetVerticalPosition(float position);
    float HorizontalPosition() const { return NormalizedPosition().x; }
    void SetVelocity(Vec2 velocity);
    void StopMoving() { m_Velocity = {}; }

    // Whoever overrides one of these calls it too.
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void DragBegin(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void DragEnd(PointerEvent& event) override;
    void Scroll(PointerEvent& event) override;

    /// Lets all of them glide on, and tells who has moved.
    static void UpdateAll();

  protected:
    /// Of the content's anchored position; leaves out the directions that do not scroll.
    virtual void SetContentPosition(Vec2 position);
    Vec2 m_Velocity;  // units a second
    bool m_Dragging = false;

  private:
    /// What a movement can be told by.
    struct Place {
        Vec2 position, size, viewSize;
        bool operator==(const Place& other) const;
    };
    Place GetPlace() const;
    bool HasContent() const;
    bool Scrolls(Axis axis) const;
    const RectTransform& View() const;
    Rect ContentArea() const;
    Vec2 Uncovered(Vec2 position) const;

    bool Update(float seconds);
    void Glide(float seconds);
    void TrackSpeed(Vec2 moved, float seconds);

    int m_DragPointer = 0;  // the finger that moves the content; others are left alone
    Vec2 m_DragStartPointer, m_DragStartContent;
    Place m_Told;
    bool m_IsAtRest = false;
};

}  // namespace engine
