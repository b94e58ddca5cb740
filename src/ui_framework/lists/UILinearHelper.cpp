/*
 * Shows a line that fades in over time, and starts staggered fades on the children of a list.
 * DrawLineStart() stores the ends, colour and start time, and Frame() then derives the opacity
 * from the time passed until the line is opaque. Hiding the line collapses it and reports to the
 * handler that was set. UIListAlphaTween only computes a delay for each child and leaves the
 * fading to UIAlphaTween.
 */
#include "ui_framework/lists/UILinearHelper.h"

#include <utility>

#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"
#include "ui_framework/effects/UITweenComponent.h"

using engine::Vec3;

// --- UILinearHelper ---

void UILinearHelper::Describe(engine::Fields& f) {
    f("m_ShowTime", &UILinearHelper::m_ShowTime);
    f("m_SegmentNum", &UILinearHelper::m_SegmentNum);
}

void UILinearHelper::Created() {
    _lineRender = Owner()->Get<engine::LineRenderer>();
}

void UILinearHelper::DrawLineStart(const Vec3& p1, const Vec3& p2, engine::Colour color) {
    SetUILinePoint(p1, p2);
    SetUILineColor(color);
    // Frame() measures the fade from here, so calling this again with a translucent colour
    // restarts it.
    m_StartShowTime = engine::Clock::RealTime();
    SetVisible(true);
}

void UILinearHelper::SetUILineColor(engine::Colour color) {
    m_CurColor = color;
    ApplyColour(color);
}

void UILinearHelper::ApplyColour(engine::Colour colour) {
    static const engine::PropertyId kColour("_Color");
    if (_lineRender) _lineRender->OwnMaterial()->Set(kColour, colour);
}

void UILinearHelper::SetUILinePoint(const Vec3& start, const Vec3& end) {
    m_StartPos = start;
    m_EndPos = end;
    if (!_lineRender) return;
    _lineRender->SetPointCount(2);
    _lineRender->SetPoint(0, start);
    _lineRender->SetPoint(1, end);
}

void UILinearHelper::Frame() {
    static const engine::PropertyId kRegion("_Region");
    // An alpha of 1 or more means the fade is over, or was never wanted.
    if (m_CurColor.a >= 1 || !_lineRender) return;
    const double shown = engine::Clock::RealTime() - m_StartShowTime;
    // The alpha follows from the time alone: 0.25 s into a fade of 0.5 s it is 0.5. An initial
    // alpha below 1 only turns the fade on, its value is replaced here.
    m_CurColor.a = static_cast<float>(shown) / m_ShowTime;
    ApplyColour(m_CurColor);
    _lineRender->OwnMaterial()->Set(kRegion, (m_EndPos - m_StartPos).Length() * m_SegmentNum);
}

void UILinearHelper::SetVisible(bool visible) {
    if (!visible) SetUILinePoint({}, {});
    // The handler is taken out before it runs, so one that it sets itself is kept for the next
    // time. Hiding an object that is already off calls nothing.
    if (!visible && Owner()->IsOn()) std::exchange(m_ShowFinishedEvent, nullptr)();
    EngineUtils::SetActive(Owner(), visible);
}

void UILinearHelper::SetOnShowFinishedEvent(LineShowFinished event) {
    // An empty handler is ignored, so this cannot be used to remove the current one.
    if (event) m_ShowFinishedEvent = std::move(event);
}

// --- UIListAlphaTween ---

void UIListAlphaTween::StartAlphaTween() {
    constexpr float kStartAlpha = 0.08f, kDuration = 0.5f, kColumnDelay = 0.035f, kRowDelay = 0.25f;
    if (!mGridLayoutGroup) mGridLayoutGroup = Owner()->Get<engine::GridLayout>();
    const int columns = mGridLayoutGroup ? mGridLayoutGroup->constraintCount : 0;
    int shown = 0;
    for (engine::Object* child : Owner()->Children()) {
        // Children that are off do not count, so they leave no gap in the delays.
        if (!child->IsOn()) continue;
        // Without a grid or a column count, the children form a single row. With 4 columns, the
        // sixth visible child has column 1 and row 1, and waits 0.035 + 0.25 = 0.285 s.
        const int column = columns > 0 ? shown % columns : shown;
        const int row = columns > 0 ? shown / columns : 0;
        child->GetOrAdd<UIAlphaTween>()->StartTween(
            kStartAlpha, 1, kDuration,
            static_cast<float>(column) * kColumnDelay + static_cast<float>(row) * kRowDelay);
        ++shown;
    }
}
