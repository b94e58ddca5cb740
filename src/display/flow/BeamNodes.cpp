/*
 * Moves three kinds of skill effects while a display flow runs: laser beams that may sweep over
 * the screen, a ray that turns, and a seeker that flies along arcs. In each, OnStart creates the
 * effect through Play and OnUpdate advances it, doing nothing if there is no effect. The ray and
 * the seeker also take new orders during flight through their SendDisplayFlowParam methods, which
 * restart the movement from the effect's current state.
 */
#include "display/flow/BeamNodes.h"

#include <algorithm>

#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/skills/nodes/LaserBeams.h"
#include "display/effects/EffectPlayer.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"

using engine::Vec3;

// --- lasers ---

void RTFlowDisplayMultiSegmentLaserNode::OnStart() {
    // Beams that do not rotate are drawn once below, and OnUpdate then skips them.
    m_bFlyFinished = !m_Param.bRot;
    m_LaserInfos = m_Param.laserInfos;
    m_Effect = Play(m_Param.effectPath, {}, {}, m_Param.effectPlayLodType);
    if (!m_Effect) return;
    // Placed at the origin without rotation, so that the object does not shift or turn the points
    // of the beams.
    m_Effect->Owner()->SetPosition({});
    m_Effect->Owner()->SetRotation({});
    FindLines();
    SetLinRenderPos();
}

void RTFlowDisplayMultiSegmentLaserNode::FindLines() const {
    auto& lines = m_Effect->m_LineRenderArr;
    const engine::Object* all = m_Effect->Owner()->Child(0);
    // Fills the effect's own list only if it is empty, from the children of its first child. Their
    // order matters, since SetLinRenderPos pairs lines and beams by index.
    if (lines.empty() && all)
        for (const engine::Object* child : all->Children())
            if (auto* line = child->Get<engine::LineRenderer>()) lines.emplace_back(line);
    for (const auto& line : lines) {
        if (!line) continue;
        line->SetWidth(m_Param.width);
        // SetLinRenderPos sets exactly the points 0 and 1.
        line->SetPointCount(2);
    }
}

/// Draws each beam beyond the edges of the screen, so that no gap shows there. A beam that leaves
/// the caster begins exactly there; beams that rotate run from edge to edge.
void RTFlowDisplayMultiSegmentLaserNode::SetLinRenderPos() const {
    constexpr float kBeyond = 10;  // metres
    const auto& lines = m_Effect->m_LineRenderArr;
    for (size_t i = 0; i < lines.size(); ++i) {
        if (!lines[i]) continue;
        // Lines without a beam are hidden, as the number of beams can change with the reflections.
        // Beams beyond the number of lines are not drawn.
        const bool isUsed = i < m_LaserInfos.size();
        lines[i]->Owner()->SetActive(isUsed);
        lines[i]->SetOn(isUsed);
        if (!isUsed) continue;
        const SegmentLaserInfo& beam = m_LaserInfos[i];
        const Vec3 from = beam.startPos.ToFloat(), to = beam.endPos.ToFloat();
        // A beam along x from 0 to 20 is drawn from -10 to 30, or from 0 to 30 if it begins at the
        // caster.
        const Vec3 beyond = engine::Normalized(to - from) * kBeyond;
        const bool isAtCaster = m_Param.bSingleMode && !m_Param.bRot && beam.refractedId == 0;
        lines[i]->SetPoint(0, isAtCaster ? from : from - beyond);
        lines[i]->SetPoint(1, to + beyond);
    }
}

void RTFlowDisplayMultiSegmentLaserNode::OnUpdate(float /*elaspedTime*/) {
    const Battle* battle = BattleCore::CurBattle();
    if (m_bFlyFinished || !m_Effect || !battle) return;
    // Progress in ten-thousandths, from a time in seconds and a duration in milliseconds: 0.5
    // seconds of 2000 give 2500. A duration below 1 gives 0, which avoids dividing by zero.
    const auto blend = m_Param.duration < 1
                           ? int64_t{0}
                           : static_cast<int64_t>(m_TimeCounter * 10000 /
                                                  static_cast<float>(m_Param.duration) * 1000);
    m_bFlyFinished = blend >= 10000;
    const ScreenRect screen(*battle);
    // Starts from the unturned beams each time, because the angle passed to Turn is the total so
    // far. Turning the previous result would add the angles up.
    m_LaserInfos = m_Param.baseLaserInfos;
    LaserBeams::Turn(screen, m_LaserInfos, static_cast<int>(blend * m_Param.rotTotalAngle / 10000));
    // Reflections depend on where the turned beams meet the edges, so they are added after Turn.
    if (m_Param.bRefracted)
        LaserBeams::AddReflections(screen, m_LaserInfos, m_Param.refractedCount,
                                   !m_Param.bSingleMode);
    SetLinRenderPos();
}

// --- rays ---

void RTFlowDisplayRectRayEffectNode::OnStart() {
    m_bTurns = false;
    const POS_ROT_INFO from = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    if (!from.queryResult) return;
    m_Effect = Play(m_Param.effectPath, from.pos, from.rot, m_Param.effectPlayLodType);
    if (!m_Effect) return;
    m_Effect->Owner()->SetPosition(from.pos);
    m_Effect->Owner()->SetRotation(LookAlong(m_Param.effectDir.ToFloat()));
}

void RTFlowDisplayRectRayEffectNode::SendDisplayFlowParam_RectRayNode(const LogicVector3& curDir) {
    constexpr int64_t kMinSquaredLength = 1000;
    if (!m_Effect) return;
    m_RotateQuaStart = m_Effect->Owner()->WorldRotation();
    // Directions that are too short keep the current rotation: a length of 31 gives 961 and is
    // ignored, 32 gives 1024 and counts.
    m_RotateQuaEnd =
        curDir.magnitudeSq() > kMinSquaredLength ? LookAlong(curDir.ToFloat()) : m_RotateQuaStart;
    m_RotateDuraTime = 0;
    m_bTurns = true;
}

void RTFlowDisplayRectRayEffectNode::OnUpdate(float elaspedTime) {
    if (!m_bTurns || !m_Effect) return;
    m_RotateDuraTime += elaspedTime;
    const float angle = engine::AngleBetween(m_RotateQuaStart, m_RotateQuaEnd);
    const float turned = m_RotateDuraTime * static_cast<float>(m_Param.rotateSpeed);
    // Below an angle of 1 the turn ends at once, which also keeps the division below away from
    // zero. For an angle of 90 at speed 180, 0.25 seconds give 45 turned, so Slerp gets 0.5. The
    // last step sets the exact end rotation.
    m_bTurns = angle >= 1 && turned < angle;
    m_Effect->Owner()->SetRotation(
        m_bTurns ? engine::Slerp(m_RotateQuaStart, m_RotateQuaEnd, turned / angle)
                 : m_RotateQuaEnd);
}

// --- seekers ---

void RTFlowDisplayExorcismEffectNode::OnStart() {
    m_bSecondArc = m_bEffectFlyback = false;
    m_RotateDuraTime = 0;
    m_Effect = Play(m_Param.effectPath, m_Param.startPos, {}, m_Param.effectPlayLodType);
}

void RTFlowDisplayExorcismEffectNode::OnUpdate(float elaspedTime) {
    if (!m_Effect) return;
    m_RotateDuraTime += elaspedTime;
    if (m_bEffectFlyback)
        Flyback(elaspedTime);
    else
        UpdateTrack();
}

/// Returns the centre of an arc: beside the middle of its ends, towards the world's origin.
static Vec3 CentreOf(Vec3 from, Vec3 to, float bulge) {
    constexpr float kMinSquaredLength = 0.001f, kMinLength = 0.00001f;
    const Vec3 middle = (from + to) * 0.5f, chord = from - to;
    const float squaredLength =
        chord.SquaredLength() > 0 ? chord.SquaredLength() : kMinSquaredLength;
    // This is the part of the middle at right angles to the chord, pointing to the origin. The
    // centre is therefore equally far from both ends. For ends (4, 0, 2) and (0, 0, 2) the offset
    // is (0, 0, -2).
    const Vec3 offset = chord * (engine::Dot(middle, chord) / squaredLength) - middle;
    // The bulge limits how far the centre moves. In that example, a bulge of 1 gives the centre
    // (2, 0, 1), and 3 gives (2, 0, 0), the full offset.
    if (offset.Length() <= std::abs(bulge)) return middle + offset;
    // A negative bulge moves the centre away from the origin instead. The length test avoids
    // dividing by almost nothing.
    return offset.Length() < kMinLength ? middle : middle + offset * (bulge / offset.Length());
}

void RTFlowDisplayExorcismEffectNode::UpdateTrack() {
    constexpr float kTurn = 0.8f;  // seconds until it faces its direction of flight
    const Vec3 from = m_bSecondArc ? m_Param.targetPos1 : m_Param.startPos;
    const Vec3 to = m_bSecondArc ? m_Param.targetPos2 : m_Param.targetPos1;
    const float startTime = m_bSecondArc ? m_Param.iStartTime2 : m_Param.iStartTime1;
    const float progress = GetProgress(std::max(m_TimeCounter - startTime, 0.0f),
                                       m_bSecondArc ? m_Param.flyTime2 : m_Param.flyTime1);
    const Vec3 centre = CentreOf(from, to, m_bSecondArc ? m_Param.inc2 : m_Param.inc1);
    Vec3 pos = centre + engine::Slerp(from - centre, to - centre, progress);
    // Keeps the height of the arc's start, whatever the height of its target.
    pos.y = from.y;

    engine::Object& effect = *m_Effect->Owner();
    // The rotation must come before SetPosition, as the direction of flight is the step from the
    // old position to the new one.
    effect.SetRotation(engine::Slerp(effect.WorldRotation(), LookAlong(pos - effect.Position()),
                                     GetProgress(m_RotateDuraTime, kTurn)));
    effect.SetPosition(pos);
    if (progress < 1 || m_bSecondArc) return;
    m_bSecondArc = true;
    m_RotateDuraTime = 0;
    // The second arc begins now. Without this its progress would count from the time of the order
    // and skip the part that the first arc took.
    m_Param.iStartTime2 = m_TimeCounter;
}

void RTFlowDisplayExorcismEffectNode::Flyback(float elaspedTime) {
    constexpr float kNear = 0.1f;  // metres; it slows down there
    engine::Object& effect = *m_Effect->Owner();
    Vec3 offset = m_Param.targetPos2 - effect.Position();
    // Far away, the offset has length 1, so the speed is speedReturn. Nearer, the offset itself
    // scales the step: at 0.05 metres the speed is a twentieth of that, and it cannot divide by a
    // zero length.
    if (offset.Length() > kNear) offset = engine::Normalized(offset);
    effect.SetRotation(LookAlong(offset));
    effect.SetPosition(effect.Position() + offset * (m_Param.speedReturn * elaspedTime));
}

void RTFlowDisplayExorcismEffectNode::SendDisplayFlowParam_ExorcismNode(
    const LogicVector3& /*startPos*/, const LogicVector3& targetPos1, int inc1, int flyTime1,
    const LogicVector3& targetPos2, int inc2, int flyTime2, bool bFlyback) {
    if (!m_Effect) return;
    // Flies on from where the effect is now, not from the position in the order, so that it does
    // not jump.
    m_Param.startPos = m_Effect->Owner()->Position();
    m_Param.targetPos1 = targetPos1.ToFloat();
    m_Param.targetPos2 = targetPos2.ToFloat();
    // Whole numbers become fractions here: a bulge of 15000 becomes 1.5, and a flight time of 500
    // becomes 0.5 seconds.
    m_Param.inc1 = static_cast<float>(inc1) / 10000;
    m_Param.inc2 = static_cast<float>(inc2) / 10000;
    m_Param.flyTime1 = static_cast<float>(flyTime1) / 1000;
    m_Param.flyTime2 = static_cast<float>(flyTime2) / 1000;
    m_Param.iStartTime1 = m_Param.iStartTime2 = m_TimeCounter;
    m_RotateDuraTime = 0;
    m_bSecondArc = false;
    // When set, OnUpdate skips both arcs and heads straight for targetPos2.
    m_bEffectFlyback = bFlyback;
}
