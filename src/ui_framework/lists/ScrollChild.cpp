/*
 * Three small helpers for lists. ScrollChild looks up the surrounding scroll view once and hands
 * it the drag events, so a drag begun on a child still scrolls the list. DynamicScrollRect decides
 * on release whether to glide back, and Frame() then moves the content until it arrives or a new
 * drag takes over. SortChildIndex reorders the siblings once per call.
 */
#include "ui_framework/lists/ScrollChild.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/Maths.h"
#include "engine_core/Clock.h"
#include "engine_core/Parse.h"

// --- ScrollChild ---

void ScrollChild::Created() {
    // The search starts at the parent, so a scroll view on this same object is not taken. Without
    // a parent the reference stays empty and drags do nothing.
    if (const engine::Object* parent = Owner()->Parent())
        upperscroll = parent->GetInParents<engine::ScrollView>();
}

void ScrollChild::DragBegin(engine::PointerEvent& event) {
    if (upperscroll) upperscroll->DragBegin(event);
}

void ScrollChild::Drag(engine::PointerEvent& event) {
    if (upperscroll) upperscroll->Drag(event);
}

void ScrollChild::DragEnd(engine::PointerEvent& event) {
    if (upperscroll) upperscroll->DragEnd(event);
}

// --- DynamicScrollRect ---

void DynamicScrollRect::Describe(engine::Fields& f) {
    f.Base<ScrollView>();
    f("centerSpeed", &DynamicScrollRect::centerSpeed);
}

void DynamicScrollRect::Drag(engine::PointerEvent& event) {
    ScrollView::Drag(event);
    // Otherwise Frame() would go on pulling the content against the pointer.
    _centering = false;
}

void DynamicScrollRect::DragEnd(engine::PointerEvent& event) {
    constexpr float kNear = 100;
    ScrollView::DragEnd(event);
    _centering = content && std::abs(content->LocalPosition().y - _targetPos) < kNear;
}

void DynamicScrollRect::Frame() {
    constexpr float kArrived = 0.01f;
    if (!_centering || !content) return;
    StopMoving();  // no inertia
    engine::Vec3 position = content->LocalPosition();
    // At 60 frames a second the factor is 9 / 60 = 0.15, so a distance of 60 shrinks to 51 in one
    // frame. The steps keep getting smaller, hence the cut-off at kArrived.
    position.y = engine::Lerp(position.y, _targetPos, centerSpeed * engine::Clock::DeltaTime());
    content->SetLocalPosition(position);
    _centering = std::abs(position.y - _targetPos) >= kArrived;
}

// --- SortChildIndex ---

void SortChildIndex::ExecuteSort(bool decrease) {
    std::vector<engine::Object*> children = Owner()->Children();
    const auto key = [](const engine::Object* child) {
        // The exact name decides between names that differ only in case, so their order does not
        // depend on where they stood before.
        return std::pair(engine::Lowered(child->Name()), child->Name());
    };
    std::ranges::stable_sort(children, {}, key);
    if (decrease) std::ranges::reverse(children);
    // Moving each child to the end in turn leaves them in sorted order. The loop runs over a copy
    // of the list, which the moves do not disturb.
    for (engine::Object* child : children) {
        child->SetAsLastSibling();
        child->SetLocalPosition({});
    }
}
