#include "engine/controls/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Layout.h"
#include "engine/canvas/LayoutQueue.h"
#include "engine/controls/PointerEvent.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Callbacks.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

namespace engine {
namespace {

/// Slower movement, in units per second, is invisible and stops.
constexpr float kMinSpeed = 1;
/// At this speed, in units per second, content moves by half a button before the player can react.
constexpr float kMaxSpeedToAim = 100;
/// Content pulled beyond its end moves back two thirds of the way in kReturnTime seconds, and snaps
/// into place when less than kSnapDistance units are left.
constexpr float kReturnTime = 0.1f;
constexpr float kSnapDistance = 0.5f;
/// Tolerance for rounding errors in long lists, in units.
constexpr float kSlack = 0.01f;
/// A finger's speed is averaged over about this many seconds.
constexpr float kSmoothingTime = 0.1f;

constexpr Axis kAxes[] = {Axis::Horizontal, Axis::Vertical};

/// The enabled views. Disabling one leaves a null entry, as this can happen during iteration.
std::vector<ScrollView*>& Views() {
    static auto* const views = new std::vector<ScrollView*>;
    return *views;
}

struct Span {
    float start, length;

    Span(Rect area, Axis axis)
        : start(axis == Axis::Horizontal ? area.x : area.y), length(Along(area.Size(), axis)) {}
};

/// Returns how far the content must move to cover the view. Content that is too short is aligned to
/// its beginning, left or top.
float Gap(Span content, Span view, Axis axis) {
    const float toStart = view.start - content.start;
    const float toEnd = toStart + view.length - content.length;
    if (content.length <= view.length) return axis == Axis::Horizontal ? toStart : toEnd;
    const float gap = std::min(toStart, 0.0f) + std::max(toEnd, 0.0f);
    return std::abs(gap) > kSlack ? gap : 0;
}

/// Returns how far content moves when it is pulled beyond its end. The resistance grows, so that it
/// never moves by more than half the view.
float RubberBand(float pulled, float viewLength) {
    const float max = viewLength / 2;
    return max > 0 ? pulled * max / (max + std::abs(pulled)) : 0;
}

}  // namespace

const EnumNames& NamesOf(Movement) {
    static const EnumNames names{{{"unrestricted", 0}, {"elastic", 1}, {"clamped", 2}}};
    return names;
}

void ScrollView::Describe(Fields& f) {
    f("content", &ScrollView::content);
    f("horizontal", &ScrollView::horizontal);
    f("vertical", &ScrollView::vertical);
    f("movement", &ScrollView::movement);
    f("inertia", &ScrollView::inertia);
    f("decelerationRate", &ScrollView::decelerationRate);
    f("scrollSensitivity", &ScrollView::scrollSensitivity);
}

void ScrollView::Created() {
    m_ReportedState = GetContentState();
}

void ScrollView::Enabled() {
    Views().push_back(this);
    m_IsAtRest = false;
}

void ScrollView::Disabled() {
    std::ranges::replace(Views(), this, static_cast<ScrollView*>(nullptr));
    m_Dragging = m_IsGlidingFast = false;
    StopMoving();
}

// --- position of the content ---------------------------------------------------------------

bool ScrollView::ContentState::operator==(const ContentState& other) const {
    return ExactlyEqual(position, other.position) && ExactlyEqual(size, other.size) &&
           ExactlyEqual(viewSize, other.viewSize);
}

ScrollView::ContentState ScrollView::GetContentState() const {
    if (!HasContent()) return {};
    return {content->Box()->AnchoredPosition(), content->Box()->Size(), View().Size()};
}

bool ScrollView::HasContent() const {
    return content && content->Box() && content->Parent() && content->Parent()->Box();
}

const RectTransform& ScrollView::View() const {
    return *content->Parent()->Box();
}

/// The content's rectangle in the view's coordinates.
Rect ScrollView::ContentArea() const {
    const Vec3 at = content->LocalPosition(), scale = content->LocalScale();
    const Rect area = content->Box()->GetRect();
    return {at.x + area.x * scale.x, at.y + area.y * scale.y, area.width * scale.x,
            area.height * scale.y};
}

bool ScrollView::Scrolls(Axis axis) const {
    return axis == Axis::Horizontal ? horizontal : vertical;
}

/// Returns how far the content would have to move from `position` to cover the view.
Vec2 ScrollView::GapAt(Vec2 position) const {
    const Vec2 moved = position - content->Box()->AnchoredPosition();
    Rect area = ContentArea();
    area.x += moved.x;
    area.y += moved.y;
    Vec2 gap;
    for (const Axis axis : kAxes)
        if (Scrolls(axis)) Along(gap, axis) = Gap({area, axis}, {View().GetRect(), axis}, axis);
    return gap;
}

Vec2 ScrollView::NormalizedPosition() const {
    Vec2 position{0, 1};  // for content that fits
    if (!HasContent()) return position;
    for (const Axis axis : kAxes) {
        const Span area(ContentArea(), axis), view(View().GetRect(), axis);
        if (area.length > view.length)
            Along(position, axis) = (view.start - area.start) / (area.length - view.length);
    }
    return position;
}

void ScrollView::SetNormalizedPosition(Vec2 position) {
    if (!HasContent()) return;
    RebuildLayout(content);  // the content may just have been filled
    Vec2 target = content->Box()->AnchoredPosition();
    for (const Axis axis : kAxes) {
        const Span area(ContentArea(), axis), view(View().GetRect(), axis);
        const float hidden = area.length - view.length;
        Along(target, axis) += hidden > 0 ? view.start - Along(position, axis) * hidden - area.start
                                          : Gap(area, view, axis);
    }
    StopMoving();
    SetContentPosition(target);
}

void ScrollView::SetVerticalPosition(float position) {
    SetNormalizedPosition({HorizontalPosition(), position});
}

void ScrollView::SetContentPosition(Vec2 position) {
    RectTransform& box = *content->Box();
    const Vec2 now = box.AnchoredPosition();
    if (!horizontal) position.x = now.x;
    if (!vertical) position.y = now.y;
    if (!ExactlyEqual(position, now)) box.SetAnchoredPosition(position);
}

void ScrollView::SetVelocity(Vec2 velocity) {
    m_Velocity = velocity;
    m_IsAtRest = false;
}

// --- movement ------------------------------------------------------------------------------

void ScrollView::DragBegin(PointerEvent& event) {
    if (m_Dragging || !HasContent()) return;
    const auto pointer = View().ScreenToLocal(event.position, event.camera);
    if (!pointer) return;
    m_Dragging = true;
    m_DragPointer = event.pointer;
    m_DragStartPointer = *pointer;
    m_DragStartContent = content->Box()->AnchoredPosition();
    StopMoving();
}

void ScrollView::Drag(PointerEvent& event) {
    if (!m_Dragging) ScrollView::DragBegin(event);  // the finger that held it has left
    if (!m_Dragging || event.pointer != m_DragPointer || !HasContent()) return;
    const auto pointer = View().ScreenToLocal(event.position, event.camera);
    if (!pointer) return;
    Vec2 position = m_DragStartContent + *pointer - m_DragStartPointer;
    if (movement != Movement::Unrestricted) {
        const Vec2 gap = GapAt(position);
        position += gap;
        if (movement == Movement::Elastic)
            position -= {RubberBand(gap.x, View().Size().x), RubberBand(gap.y, View().Size().y)};
    }
    SetContentPosition(position);
}

void ScrollView::DragEnd(PointerEvent& event) {
    if (!m_Dragging || event.pointer != m_DragPointer) return;
    m_Dragging = false;
    // The movement in this frame has not been measured yet. A frame without any does not count, as
    // the release is often reported after the last movement.
    if (HasContent() && !ExactlyEqual(content->Box()->AnchoredPosition(), m_ReportedState.position))
        TrackSpeed(Clock::UnscaledDeltaTime());
}

void ScrollView::Scroll(PointerEvent& event) {
    if (!HasContent()) return;
    // A mouse wheel only scrolls vertically: in a horizontal view, it moves the content sideways.
    const Vec2 turned = vertical ? event.scroll : Vec2{event.scroll.x - event.scroll.y, 0};
    Vec2 position = content->Box()->AnchoredPosition() - turned * scrollSensitivity;
    if (movement != Movement::Unrestricted) position += GapAt(position);
    StopMoving();
    SetContentPosition(position);
}

void ScrollView::Glide(float seconds) {
    Vec2 position = content->Box()->AnchoredPosition();
    const Vec2 gap = movement == Movement::Elastic ? GapAt(position) : Vec2();
    for (const Axis axis : kAxes) {
        float& speed = Along(m_Velocity, axis);
        if (const float back = Along(gap, axis); back != 0) {
            speed = 0;
            const float left = back * std::exp(-seconds / kReturnTime);
            Along(position, axis) += std::abs(left) < kSnapDistance ? back : back - left;
            continue;
        }
        speed *= inertia ? std::pow(decelerationRate, seconds) : 0;
        if (std::abs(speed) < kMinSpeed) speed = 0;
        Along(position, axis) += speed * seconds;
    }
    if (movement == Movement::Clamped) position += GapAt(position);
    SetContentPosition(position);
}

void ScrollView::TrackSpeed(float seconds) {
    const Vec2 moved = content->Box()->AnchoredPosition() - m_ReportedState.position;
    if (seconds > 0) m_Velocity = Lerp(m_Velocity, moved / seconds, seconds / kSmoothingTime);
}

bool ScrollView::Update(float seconds) {
    const ContentState before = GetContentState();
    if (!HasContent()) return false;
    const bool isHeld = m_Dragging || Pointer::IsDragging(Owner());
    if (m_Dragging)
        TrackSpeed(seconds);
    else if (isHeld)
        StopMoving();
    else if (!m_IsAtRest || !(before == m_ReportedState))
        Glide(seconds);

    const ContentState now = GetContentState();
    m_IsGlidingFast = !isHeld && Distance(now.position, before.position) > kMaxSpeedToAim * seconds;
    m_IsAtRest = !isHeld && seconds > 0 && now == before && ExactlyEqual(m_Velocity, Vec2());
    if (now == m_ReportedState) return false;
    m_ReportedState = now;
    onMoved.Raise(NormalizedPosition());
    return true;
}

void ScrollView::UpdateAll() {
    auto& views = Views();
    std::erase(views, nullptr);
    bool someMoved = false;
    for (size_t i = 0; i < views.size(); ++i) {  // handlers may open more views
        if (!views[i]) continue;
        Guarded([&] { someMoved |= views[i]->Update(Clock::UnscaledDeltaTime()); });
    }
    if (someMoved) LayoutQueue::Run();  // for content that the handlers have changed
}

}  // namespace engine
