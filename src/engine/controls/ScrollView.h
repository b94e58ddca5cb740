#pragma once

#include "engine/canvas/RectTransform.h"
#include "engine/objects/Component.h"
#include "engine_core/EnumNames.h"
#include "engine_core/Event.h"

namespace engine {

/// What happens beyond the ends of the content: it moves freely, springs back, or stops there.
enum class Movement : int32_t { Unrestricted, Elastic, Clamped };
const EnumNames& NamesOf(Movement);

/// Shows a part of larger content. Position 1 is the top or the right end. `onMoved` is raised
/// after every movement of the content, also by code, before the frame is drawn.
class ScrollView : public Component {
  public:
    static void Describe(Fields& f);
    Event<Vec2> onMoved;
    Ref<Object> content;  // its parent is the view
    bool horizontal = true, vertical = true;
    Movement movement = Movement::Elastic;
    bool inertia = true;
    float decelerationRate = 0.135f;  // the fraction of the speed left after a second
    float scrollSensitivity = 100;    // units per notch of the mouse wheel

    virtual Vec2 NormalizedPosition() const;
    virtual void SetNormalizedPosition(Vec2 position);
    float VerticalPosition() const { return NormalizedPosition().y; }
    void SetVerticalPosition(float position);
    float HorizontalPosition() const { return NormalizedPosition().x; }
    void SetVelocity(Vec2 velocity);
    void StopMoving() { m_Velocity = {}; }
    /// True while the content moves by itself, too fast for the player to aim at a button on it.
    bool IsGlidingFast() const { return m_IsGlidingFast; }

    // Overrides must call the base version.
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void DragBegin(PointerEvent& event) override;
    void Drag(PointerEvent& event) override;
    void DragEnd(PointerEvent& event) override;
    void Scroll(PointerEvent& event) override;

    /// Moves all gliding views, and raises onMoved for those that have moved.
    static void UpdateAll();

  protected:
    /// Sets the content's anchored position, except along axes that do not scroll.
    virtual void SetContentPosition(Vec2 position);
    Vec2 m_Velocity;  // units a second
    bool m_Dragging = false;

  private:
    /// The values that change when the content moves.
    struct ContentState {
        Vec2 position, size, viewSize;
        bool operator==(const ContentState& other) const;
    };
    ContentState GetContentState() const;
    bool HasContent() const;
    bool Scrolls(Axis axis) const;
    const RectTransform& View() const;
    Rect ContentArea() const;
    Vec2 GapAt(Vec2 position) const;

    bool Update(float seconds);
    void Glide(float seconds);
    void TrackSpeed(float seconds);

    int m_DragPointer = 0;  // the finger that moves the content; others are ignored
    Vec2 m_DragStartPointer, m_DragStartContent;
    ContentState m_ReportedState;
    bool m_IsAtRest = false;
    bool m_IsGlidingFast = false;
};

}  // namespace engine
