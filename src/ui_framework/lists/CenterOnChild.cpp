/*
 * Computes for each active child the content position that centres it, and glides the content to
 * the nearest of these positions. OnInit builds the slots and picks the first target; a drag stops
 * the glide, and its end starts a new one from wherever the content lies. Frame moves the content
 * and rescales the children once it has moved. Only OnInit rebuilds the slots, so call it again
 * after children are added, removed or switched on or off.
 */
#include "ui_framework/lists/CenterOnChild.h"

#include <algorithm>
#include <cmath>

#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"

const engine::EnumNames& NamesOf(ChildAlignment) {
    static const engine::EnumNames names{{{"UpperRight", 0}, {"UpperCenter", 1}, {"UpperLeft", 2}}};
    return names;
}

void CenterOnChild::Describe(engine::Fields& f) {
    f("centerSpeed", &CenterOnChild::centerSpeed);
    f("m_RotateCurve", &CenterOnChild::m_RotateCurve);
    f("m_ChildAlignment", &CenterOnChild::m_ChildAlignment);
    f("_childrenCount", &CenterOnChild::_childrenCount);
    f("_centerIndex", &CenterOnChild::_centerIndex);
}

void CenterOnChild::Created() {
    _scrollView = Owner()->Get<engine::ScrollView>();
    if (!_scrollView || !_scrollView->content) return;
    _content = _scrollView->content;
    _grid = _content->Get<engine::GridLayout>();
    // The first and last child can only reach the middle if the content may move past its usual
    // limits.
    if (_grid) _scrollView->movement = engine::Movement::Unrestricted;
}

bool CenterOnChild::HasContent() const {
    return _scrollView && _scrollView->IsActiveAndOn() && _content;
}

float CenterOnChild::ContentX() const {
    return _content->Box()->AnchoredPosition().x;
}

void CenterOnChild::OnInit(int index, int count) {
    _centerIndex = index;
    if (count > 0) _childrenCount = count;
    FindSlots();
    if (!m_Slots.empty()) {
        // A negative index becomes a huge number in the cast, so it falls back to slot 0 like an
        // index that is too large.
        const bool isInside = static_cast<size_t>(index) < m_Slots.size();
        _contentPosX = m_Slots[isInside ? static_cast<size_t>(index) : 0].position;
        StartCentering(_contentPosX);
    }
    Rescale();
}

void CenterOnChild::FindSlots() {
    m_Slots.clear();
    if (!HasContent() || !_grid || m_ChildAlignment == ChildAlignment::UpperCenter) return;
    const float step = _grid->cellSize.x + _grid->spacing.x;
    // With cells of 100, spacing 20 and a view of 500, the children of a left list are centred at
    // 200, 80 and -40. A right list of three gets 20, -100 and -220, and is then reversed, so
    // index 0 is its last child.
    const float toMiddle = (_scrollView->Box()->Size().x - _grid->cellSize.x) / 2;
    const bool isFromLeft = m_ChildAlignment == ChildAlignment::UpperLeft;
    float position = isFromLeft ? toMiddle : -toMiddle - _grid->spacing.x;
    _contentPosX = position;
    if (!isFromLeft) position += step * static_cast<float>(_childrenCount - 1);
    for (engine::Object* child : _content->Children()) {
        if (!child->IsOn()) continue;
        m_Slots.push_back({position, child});
        position -= step;
    }
    if (!isFromLeft) std::ranges::reverse(m_Slots);
}

float CenterOnChild::FindClosestPos(float currentPos) {
    if (m_Slots.empty()) return 0;
    const auto distance = [&](const ChildSlot& slot) {
        return std::abs(slot.position - currentPos);
    };
    // On a tie the lower index wins. With slots at 200, 80 and -40, a position of 100 selects
    // index 1 and returns 80.
    const auto closest = std::ranges::min_element(m_Slots, {}, distance);
    _centerIndex = static_cast<int>(closest - m_Slots.begin());
    return closest->position;
}

void CenterOnChild::StartCentering(float position) {
    _targetPos = FindClosestPos(position);
    _centering = true;
}

void CenterOnChild::Drag(engine::PointerEvent&) {
    _centering = false;
}

void CenterOnChild::DragEnd(engine::PointerEvent&) {
    if (HasContent() && !m_Slots.empty()) StartCentering(ContentX());
}

void CenterOnChild::Frame() {
    constexpr float kArrived = 0.01f;
    if (!HasContent()) return;
    if (_centering) {
        _scrollView->StopMoving();  // no inertia
        engine::RectTransform& box = *_content->Box();
        // Each frame covers a share of the remaining distance: at speed 9 and 0.02 seconds it is
        // 18 percent, so the glide slows down towards its target.
        const float x =
            engine::Lerp(ContentX(), _targetPos, centerSpeed * engine::Clock::DeltaTime());
        box.SetAnchoredPosition({x, box.AnchoredPosition().y});
        _centering = std::abs(x - _targetPos) >= kArrived;
    }
    if (ContentX() == _contentPosX) return;
    _contentPosX = ContentX();
    Rescale();
}

void CenterOnChild::Rescale() {
    if (m_RotateCurve.Keys().empty() || !HasContent()) return;
    const float width = _scrollView->Box()->Size().x;
    for (const ChildSlot& slot : m_Slots) {
        if (!slot.child) continue;
        // The curve is read at 1 for a centred child. One that is 120 away in a view of 500 reads
        // it at 0.76, and beyond a full view width the value drops below 0.
        const float scale = m_RotateCurve.At(1 - std::abs(slot.position - _contentPosX) / width);
        slot.child->SetLocalScale({scale, scale, scale});
    }
}
