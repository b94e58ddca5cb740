/*
 * Shows a line for a limited time and keeps its ends on the units it belongs to. The longer
 * DrawLine() overloads store the anchors, the duration and the mode, and then pass on to the
 * shortest one, which sets the colour, the points and the start time and switches the object on.
 * From then on Frame() fades the line and moves its ends. Hiding goes through SetVisible(), which
 * also runs the callback.
 */
#include "display/input/LineHelper.h"

#include "display/actor/ActorDisplay.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/objects/Classes.h"
#include "engine/objects/Object.h"
#include "engine_core/Clock.h"
#include "ui_framework/EngineUtils.h"

using engine::Vec3;

namespace {
// Equal to the initial value of m_ShowTime, so that the first use of a line lasts as long as a
// later one.
constexpr float kShowTime = 0.5f;
constexpr const char* kAnchor = "e_spine";
}  // namespace

void LineHelper::Describe(engine::Fields& f) {
    f("m_ColorMove", &LineHelper::m_ColorMove);
    f("m_ColorAtk", &LineHelper::m_ColorAtk);
    f("m_SegmentNum", &LineHelper::m_SegmentNum);
}

void LineHelper::Created() {
    _lineRender = Owner()->Get<engine::LineRenderer>();
    // The other methods set points 0 and 1, so there must be two.
    if (_lineRender) _lineRender->SetPointCount(2);
}

void LineHelper::Disabled() {
    // Back to the defaults, as the DrawLine() overloads without a duration do not set these two.
    // The callback is kept; OnClear() removes it.
    m_ShowTime = kShowTime;
    m_LineEnum = LineEnum::ACTOR_TO_POINT;
}

void LineHelper::DrawLine(Vec3 startPos, Vec3 endPos, bool isAtk) {
    m_CurColor = isAtk ? m_ColorAtk : m_ColorMove;
    m_startPos = startPos;
    m_endPos = endPos;
    _lineRender->OwnMaterial()->Set("_Color", m_CurColor);
    _lineRender->SetPoint(0, startPos);
    _lineRender->SetPoint(1, endPos);
    m_StartShowTime = engine::Clock::RealTime();
    SetVisible(true);
}

void LineHelper::DrawLine(const ActorDisplay& actor, Vec3 endPos, bool isAtk) {
    DrawLine(actor.GetPosition(), endPos, isAtk);
}

void LineHelper::DrawLine(const ActorDisplay* startActor, Vec3 endPos, bool isAtk, bool bVisiable,
                          float ShowTime) {
    if (!bVisiable) return SetVisible(false);
    // Without a unit, a line that is already shown goes on unchanged.
    if (!startActor) return;
    m_startTrans = startActor->GetAnchor(kAnchor);
    m_endTrans = nullptr;
    m_ShowTime = ShowTime;
    m_LineEnum = LineEnum::ACTOR_TO_POINT;
    // Starts at the unit's position; the next Frame() moves the start to the anchor.
    DrawLine(*startActor, endPos, isAtk);
}

void LineHelper::DrawLine(const ActorDisplay* startActor, const ActorDisplay* endActor,
                          bool bVisiable, float ShowTime) {
    if (!bVisiable) return SetVisible(false);
    if (!startActor || !endActor) return;
    m_startTrans = startActor->GetAnchor(kAnchor);
    m_endTrans = endActor->GetAnchor(kAnchor);
    m_ShowTime = ShowTime;
    m_LineEnum = LineEnum::ACTOR_TO_ACTOR;
    // A line between two units takes the attack colour.
    DrawLine(m_startTrans->Position(), m_endTrans->Position(), true);
}

void LineHelper::Frame() {
    const bool isToActor = m_LineEnum == LineEnum::ACTOR_TO_ACTOR;
    if (!isToActor && !m_startTrans) return SetVisible(false);
    Fade();
    // Fade() may have hidden the line and reset its points, which must not be set again below.
    if (!Owner()->IsOn()) return;
    if (m_startTrans) _lineRender->SetPoint(0, m_startPos = m_startTrans->Position());
    // Without an end anchor, the line keeps the last known end position.
    if (isToActor && m_endTrans) m_endPos = m_endTrans->Position();
    _lineRender->SetPoint(1, m_endPos);
    // A line of 8 metres with 0.5 repetitions per metre shows its image 4 times.
    _lineRender->OwnMaterial()->Set("_Region", (m_endPos - m_startPos).Length() * m_SegmentNum);
}

void LineHelper::Fade() {
    const auto shown = static_cast<float>(engine::Clock::RealTime() - m_StartShowTime);
    if (m_ShowTime >= 0 && shown > m_ShowTime) return SetVisible(false);
    // With a duration of 0.5, the line is at 0.75 after 0.125 seconds. Durations of 0 and below
    // stay opaque, which also avoids a division by zero. The alpha of the template's colour is
    // replaced.
    m_CurColor.a = m_ShowTime > 0 ? 1 - shown / m_ShowTime : 1;
    _lineRender->OwnMaterial()->Set("_Color", m_CurColor);
}

void LineHelper::SetVisible(bool visible) {
    if (!visible) {
        _lineRender->SetPoint(0, {});
        // IsOn() is tested before the object is switched off, so hiding a hidden line does not run
        // the callback. The callback is taken out before it runs, so one that it sets itself is
        // kept for the next time.
        _lineRender->SetPoint(1, {});
        // The callback may set itself again. If it draws a line, that is hidden, too.
        if (Owner()->IsOn() && m_ShowFinishedEvent) std::exchange(m_ShowFinishedEvent, {})();
    }
    EngineUtils::SetActive(Owner(), visible);
}

void LineHelper::SetOnShowFinishedEvent(LineShowFinished functionEvent) {
    // An empty callback does not replace the current one.
    if (functionEvent) m_ShowFinishedEvent = std::move(functionEvent);
}
