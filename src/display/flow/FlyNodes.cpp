/*
 * Moves effects along lines, arcs and curves between positions or units. A node plays its effect
 * in OnStart(), and OnUpdate() works out the place from the elapsed time instead of adding up
 * small steps, so uneven frames do not change the path. Ends tied to units are looked up again
 * through Follow(), and a failed lookup leaves the effect where it is. Some nodes take new
 * arguments in flight, and then restart their clock or queue another leg. Without an effect,
 * updates do nothing.
 */
#include "display/flow/FlyNodes.h"

#include <limits>

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/effects/EffectPlayer.h"
#include "engine/maths/Maths.h"
#include "engine/objects/Object.h"
#include "foundation/LogUtils.h"

using engine::Lerp;
using engine::Rotation;
using engine::Vec3;

namespace {

constexpr float Seconds(int ms) {
    return static_cast<float>(ms) / 1000;
}

Vec3 Flat(Vec3 v) {
    return {v.x, 0, v.z};
}

// Quadratic curve from one end to the other. The control point pulls the curve towards itself
// without lying on it: at t = 0.5 the three points weigh 0.25, 0.5 and 0.25.
Vec3 Bezier(Vec3 from, Vec3 control, Vec3 to, float t) {
    return from * ((1 - t) * (1 - t)) + control * (2 * t * (1 - t)) + to * (t * t);
}

}  // namespace

// --- between positions ---

void RTFlowDisplayFlyEffectNode::OnStart() {
    m_bFlyFinished = false;
    m_Effect = Play(m_Param.effectPath, m_Param.startPos, LookAlong(m_Param.rot.ToFloat()),
                    m_Param.effectPlayLodType);
    if (m_Effect && m_Param.scale > 0)
        m_Effect->Owner()->SetLocalScale({m_Param.scale, m_Param.scale, m_Param.scale});
}

void RTFlowDisplayFlyEffectNode::OnUpdate(float /*elaspedTime*/) {
    if (m_bFlyFinished || !m_Effect) return;
    Vec3 pos = Lerp(m_Param.startPos, m_Param.endPos, GetProgress(m_TimeCounter, m_Param.flyTime));
    // Here the height of the path counts from the ground, up to a fixed limit. A path at 1 over
    // ground at 20000 would be at 3, but a limit of 2.5 holds it there.
    if (m_Param.bFlySnapGround) {
        const LogicVector3 logicPos = LogicVector3::FromFloat(pos);
        const BattleExport* battle = BattleExport::GetInstance();
        const int ground = battle ? battle->GetMapY(logicPos) : logicPos.y;
        pos.y = std::min(pos.y + static_cast<float>(ground) / 10000, m_Param.bFlySnapMaxHeight);
    }
    m_Effect->SyncPosition(pos);
    // Set after the move, so the step that passes flyTime still places the effect.
    m_bFlyFinished = m_TimeCounter > m_Param.flyTime;
}

void RTFlowDisplayFlyEffectNode::DisplayFlowParam_Variation(const RTFlowDisplayCmdArgs& arg) {
    // Read before m_Param is overwritten. The new flight begins where the effect is now, not at
    // the new startPos, so the effect does not jump. As the clock restarts too, the new flyTime
    // covers the whole remaining way.
    const Vec3 from = m_Effect ? m_Effect->Owner()->Position() : m_Param.startPos;
    m_Param = static_cast<const FlyEffectArgs&>(arg);
    m_Param.startPos = from;
    m_TimeCounter = 0;
    m_bFlyFinished = false;
}

void RTFlowDisplayRetraceFlyEffectNode::OnStart() {
    // Nodes are reused, so the direction left by an earlier flight must be reset.
    m_bGoForward = true;
    m_Effect = Play(m_Param.effectPath, m_Param.startPos,
                    LookAlong(Flat(m_Param.endPos - m_Param.startPos)), m_Param.effectPlayLodType);
}

void RTFlowDisplayRetraceFlyEffectNode::OnUpdate(float /*elaspedTime*/) {
    if (!m_Effect) return;
    const float time = m_TimeCounter, turn = Seconds(m_Param.goForwardTime);
    if (!m_bGoForward) return FlyBack(time - turn);
    // The step that reaches the turn puts the effect exactly on endPos, wherever speed and
    // acceleration have taken it. FlyBack() starts from the same point.
    if (time >= turn) {
        m_bGoForward = false;
        return m_Effect->SyncPosition(m_Param.endPos);
    }
    // Distance under constant acceleration, in ten-thousandths until the division. A start speed
    // of 100000 and an acceleration of -20000 give (200000 - 40000) / 10000 = 16 metres after 2 s.
    const float distance = (static_cast<float>(m_Param.goForwardStartSpeed) * time +
                            0.5f * static_cast<float>(m_Param.goForwardAccSpeed) * time * time) /
                           10000;
    // Flat() removes the climb, so the effect keeps the height of startPos until the turn.
    m_Effect->SyncPosition(m_Param.startPos +
                           Flat(engine::Normalized(m_Param.endPos - m_Param.startPos)) * distance);
}

/// Flies at constant speed, so it returns sooner if the thrower has come closer.
void RTFlowDisplayRetraceFlyEffectNode::FlyBack(float time) {
    // Looked up in each step, so the effect heads for where the thrower is now. Without a thrower
    // it stays in place.
    const ActorDisplay* thrower = ActorDisplayMgr::GetActorDisplay(m_Param.startActor);
    if (!thrower) return;
    const Vec3 offset = Flat(thrower->GetPosition() - m_Param.endPos);
    const float outwardDistance = Flat(m_Param.endPos - m_Param.startPos).Length();
    // Shortens the time in proportion: 10 metres out, 5 metres back and a goBackFlyTime of 800 ms
    // give 0.4 s. If the thrower has moved farther away, the ratio stays 1 and the effect flies
    // faster to arrive in the full time. The comparison also keeps an outward distance of zero
    // from being a divisor.
    const float distanceRatio =
        offset.Length() < outwardDistance ? offset.Length() / outwardDistance : 1;
    const float progress = GetProgress(time, Seconds(m_Param.goBackFlyTime) * distanceRatio);
    Vec3 pos = m_Param.endPos + offset * progress;
    pos.y = m_Param.startPos.y;
    MoveTo(pos, LookAlong(offset));
    if (progress >= 1) StopEffect();
}

// --- to and from units ---

void RTFlowDisplayFlyToActorEffectNode::OnStart() {
    m_PosInfoBegin = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    m_PosInfoEnd = AnchorOf(m_Param.endActor, m_Param.endAnchor);
    // Both anchors are needed, as the time and the direction depend on them. If one is missing, no
    // effect is played.
    if (!m_PosInfoBegin.queryResult || !m_PosInfoEnd.queryResult) return;
    const Vec3 offset = m_PosInfoEnd.pos - m_PosInfoBegin.pos;
    // The time is fixed by the distance at the start: 12 metres at speed 8 take 1.5 s, however the
    // units move afterwards. A speed of zero or less gives a time that never runs out, so
    // OnUpdate() does not stop the effect.
    mFlyTime = m_Param.flySpeed > 0 ? offset.Length() / m_Param.flySpeed
                                    : std::numeric_limits<float>::infinity();
    m_Effect =
        Play(m_Param.effectPath, m_PosInfoBegin.pos, LookAlong(offset), m_Param.effectPlayLodType);
}

void RTFlowDisplayFlyToActorEffectNode::OnUpdate(float /*elaspedTime*/) {
    Vec3 from, to;
    if (!m_Effect || !Follow(m_PosInfoBegin, from) || !Follow(m_PosInfoEnd, to)) return;
    // Both ends may move, so the effect is placed on the current line between them and can shift
    // sideways with the units.
    MoveTo(Lerp(from, to, GetProgress(m_TimeCounter, mFlyTime)), LookAlong(to - from));
    if (m_TimeCounter > mFlyTime) StopEffect();
}

void RTFlowDisplayEffectFromPosFlyTarget::OnStart() {
    m_PosInfoEnd = AnchorOf(m_Param.endActor, m_Param.endAnchor);
    // Only the target has to be found, since the start is a fixed position. The tilt given here
    // remains, because OnUpdate() changes the position alone.
    if (m_PosInfoEnd.queryResult)
        m_Effect = Play(m_Param.effectPath, m_Param.startPos.ToFloat(),
                        Rotation::FromEuler(45, 0, 0), m_Param.effectPlayLodType);
}

void RTFlowDisplayEffectFromPosFlyTarget::OnUpdate(float /*elaspedTime*/) {
    const float flyTime = Seconds(m_Param.flyTime);
    Vec3 to;
    if (!m_Effect || !Follow(m_PosInfoEnd, to)) return;
    m_Effect->SyncPosition(
        Lerp(m_Param.startPos.ToFloat(), to, GetProgress(m_TimeCounter, flyTime)));
    if (m_TimeCounter > flyTime) StopEffect();
}

void RTFlowDisplayEffectFromTargetFlyPos::OnStart() {
    m_PosInfoStart = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    if (m_PosInfoStart.queryResult)
        m_Effect = Play(m_Param.effectPath, m_PosInfoStart.pos,
                        LookAlong(m_Param.endPos.ToFloat() - m_PosInfoStart.pos),
                        m_Param.effectPlayLodType);
}

void RTFlowDisplayEffectFromTargetFlyPos::OnUpdate(float /*elaspedTime*/) {
    const float flyTime = Seconds(m_Param.flyTime);
    const Vec3 to = m_Param.endPos.ToFloat();
    Vec3 from;
    if (!m_Effect || !Follow(m_PosInfoStart, from)) return;
    // The unit can move while endPos is fixed, so the direction is worked out again in each step.
    MoveTo(Lerp(from, to, GetProgress(m_TimeCounter, flyTime)), LookAlong(to - from));
    if (m_TimeCounter > flyTime) StopEffect();
}

void RTFlowDisplayReboundFlyNode::OnStart() {
    // m_TimeCounter runs on through all bounces, and this marks where the current one began.
    m_LastStartTime = 0;
    m_PosInfoStart = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    m_PosInfoTarget = AnchorOf(m_Param.endActor, m_Param.endAnchor);
    if (m_PosInfoStart.queryResult)
        m_Effect = Play(m_Param.effectPath, m_PosInfoStart.pos, m_PosInfoStart.rot,
                        m_Param.effectPlayLodType);
}

void RTFlowDisplayReboundFlyNode::OnUpdate(float /*elaspedTime*/) {
    Vec3 from, to;
    if (!m_Effect || !Follow(m_PosInfoStart, from) || !Follow(m_PosInfoTarget, to)) return;
    // With a bounce that began at 1.2 s and a flytime of 400 ms, the effect is halfway at 1.4 s.
    // Nothing stops it on arrival, since it is needed for the next bounce.
    const float progress = GetProgress(m_TimeCounter - m_LastStartTime, Seconds(m_Param.flytime));
    MoveTo(Lerp(from, to, progress), LookAlong(to - from));
}

void RTFlowDisplayReboundFlyNode::SendDisplayFlowParam_ReboundNode(BattleActorExport* startActor,
                                                                   BattleActorExport* endActor,
                                                                   int flyTime) {
    // Both ends use endAnchor; startAnchor counts only for the first flight.
    m_PosInfoStart = AnchorOf(startActor, m_Param.endAnchor);
    m_PosInfoTarget = AnchorOf(endActor, m_Param.endAnchor);
    m_Param.flytime = flyTime;
    // Starts the new bounce at progress 0 without touching the clock of the node.
    m_LastStartTime = m_TimeCounter;
}

// --- shots ---

RTFlowDisplayBulletNode::Leg::Leg(const BulletArgs& args)
    : startPos(args.startPos),
      targetPos(args.targetPos),
      cureCenterPos(args.cureCenterPos),
      bCure(args.bCure),
      traceTarget(args.traceTarget),
      time(args.time),
      traceActorTarget(args.traceActorTarget),
      targetAnchorName(args.targetAnchorName) {}

void RTFlowDisplayBulletNode::OnStart() {
    const ActorDisplay* attacker = ActorDisplayMgr::GetActorDisplay(m_Param.attacker);
    // An anchor of the attacker replaces the given start. It is written back to m_Param first, so
    // the leg, the effect and m_GraphicPos all begin at the same point.
    if (attacker && !m_Param.anchorName.empty())
        m_Param.startPos = attacker->GetAnchor(m_Param.anchorName)->Position();
    m_GraphicPos = m_Param.startPos;
    m_BulletArgs.clear();
    m_BulletArgs.emplace_back(m_Param);
    m_Effect = Play(m_Param.effectPath, m_Param.startPos,
                    LookAlong(m_Param.targetPos - m_Param.startPos), m_Param.effectPlayLodType);
    if (m_Effect) m_Effect->bHideInFog = m_Param.effectHideInFog;
}

/// Follows a moving target. When the target dies, the shot flies to where it died.
void RTFlowDisplayBulletNode::Trace(Leg& leg) {
    const BattleActorExport* target = leg.traceActorTarget;
    if (!leg.traceTarget || !target) return;
    // Once the target is found dead, the flag stays false. This step still takes its position
    // below, and later steps return above and keep it.
    leg.traceTarget = target->IsALive();
    // Without an anchor name the position of the unit itself is used. If a living target has no
    // display, targetPos keeps its last value.
    if (!leg.traceTarget || leg.targetAnchorName.empty())
        leg.targetPos = target->GetPosition().ToFloat();
    else if (const ActorDisplay* display = ActorDisplayMgr::GetActorDisplay(target))
        leg.targetPos = display->GetAnchor(leg.targetAnchorName)->Position();
}

void RTFlowDisplayBulletNode::OnUpdate(float /*elaspedTime*/) {
    if (m_BulletArgs.empty() || !m_Effect) return;
    // The front leg is the one being flown; those behind it wait for their turn.
    Leg& leg = m_BulletArgs.front();
    Trace(leg);
    // A leg without time stays at its start and is removed at the end of this same step.
    const float progress = leg.time > 0 ? GetProgress(m_TimeCounter, leg.time) : 0;
    // Only arcs keep their height; Flat() puts straight shots at height 0.
    const Vec3 pos = leg.bCure ? Bezier(leg.startPos, leg.cureCenterPos, leg.targetPos, progress)
                               : Flat(Lerp(leg.startPos, leg.targetPos, progress));
    if (pos != m_GraphicPos) MoveTo(pos, LookAlong(pos - m_GraphicPos));  // otherwise it is paused
    m_GraphicPos = pos;
    if (m_TimeCounter < leg.time) return;
    // leg refers into the vector, so its time must be read before erase(). With 0.53 s on the
    // clock and a leg of 0.5 s, the next leg starts 0.03 s in.
    m_TimeCounter -= leg.time;  // the rest counts for the next leg
    m_BulletArgs.erase(m_BulletArgs.begin());
}

// Queues another leg. The new arguments also bring the final end and time of the leg before it,
// which is the last one in the queue and not always the one in flight.
void RTFlowDisplayBulletNode::DisplayFlowParam_Variation(const RTFlowDisplayCmdArgs& arg) {
    const auto& next = static_cast<const BulletArgs&>(arg);
    if (!m_BulletArgs.empty()) {
        m_BulletArgs.back().targetPos = next.lastEndPos;
        m_BulletArgs.back().time = next.lastFlyTime;
    }
    m_BulletArgs.emplace_back(next);
}

// --- arcs ---

void RTFlowDisplayCurveFlyNode::OnStart() {
    POS_ROT_INFO start;
    // The mode only decides where the effect first appears. The path in OnUpdate() runs from
    // startPos to targetPos in both modes.
    if (m_Param.m_FlyStartPointMode == CurveFlyNodePointMode::Trans_StartPoint) {
        start = RunTimeFlowDisplayUtils::GetFirstPosRot(m_Param.one_nodeInfo);
    } else {
        start.pos = m_Param.startPos;
        start.rot = LookAlong(m_Param.targetPos - m_Param.startPos);
        start.queryResult = true;
    }
    m_GraphicPos = m_Param.startPos;
    if (start.queryResult)
        m_Effect = Play(m_Param.effectPath, start.pos, start.rot, m_Param.effectPlayLodType);
}

void RTFlowDisplayCurveFlyNode::OnUpdate(float /*elaspedTime*/) {
    if (!m_Effect) return;
    const float length = m_Param.time, progress = GetProgress(m_TimeCounter, length);
    // The height added below is 0.5 * gAccel * time * (length - time), which is zero at both ends
    // and largest halfway. With gAccel 10 and a length of 2 s, it is 5 metres after 1 s.
    const float time = progress * length;
    Vec3 pos = Lerp(m_Param.startPos, m_Param.targetPos, progress);
    // Gravity bends the straight line, but leaves its two ends in place.
    pos.y += 0.5f * m_Param.gAccel * time * (length - time);
    // Without movement there is no direction to look along, so the last rotation stays.
    if (pos == m_GraphicPos) return;
    MoveTo(pos, LookAlong(pos - m_GraphicPos));
    m_GraphicPos = pos;
}

void RTFlowDisplayRandomCurveBulletNode::OnStart() {
    m_PosInfoStart = RunTimeFlowDisplayUtils::GetFirstPosRot(m_Param.one_nodeInfo);
    m_PosInfoTarget = RunTimeFlowDisplayUtils::GetSecondPosRot(m_Param.tow_nodeInfo);
    m_GraphicPos = m_PosInfoStart.pos;
    m_bFlyFinished = false;
    // Both ends must be found. The start then stays fixed, while OnUpdate() follows the target.
    if (!m_PosInfoStart.queryResult || !m_PosInfoTarget.queryResult) return;
    m_Effect = Play(m_Param.effectPath, m_PosInfoStart.pos,
                    LookAlong(m_PosInfoTarget.pos - m_PosInfoStart.pos), m_Param.effectPlayLodType);
    if (m_Effect) m_Effect->bHideInFog = m_Param.effectHideInFog;
}

/// Returns the sideways offset: fast at first, slowing down at the farthest point, and back.
float RTFlowDisplayRandomCurveBulletNode::Offset(float time, float total) const {
    const auto range = static_cast<float>(m_Param.mRange / 10000);  // whole metres
    const float turn = Seconds(m_Param.phase1Time);
    // Falls from 1 to 0 in the first phase and rises back to 1 in the second; its square makes the
    // offset a parabola on each side. With a range of 4, a first phase of 1 s and a total of 3 s,
    // the offset is 3 at 0.5 s, 4 at 1 s, 3 at 2 s and 0 at 3 s.
    const float away =
        time < turn ? 1 - GetProgress(time, turn) : GetProgress(time - turn, total - turn);
    return range * (1 - away * away);
}

void RTFlowDisplayRandomCurveBulletNode::OnUpdate(float /*elaspedTime*/) {
    const float total = Seconds(m_Param.totalTime);
    // Capped, so a late last step uses the offset at the very end, which is 0, and the shot lands
    // on its target.
    const float time = std::min(m_TimeCounter, total);
    Vec3 to;
    if (m_bFlyFinished || !m_Effect) return;
    if (!Follow(m_PosInfoTarget, to)) {
        m_bFlyFinished = true;  // it stays where it is
        return LogUtils::LogError("RTFlowDisplayRandomCurveBulletNode target null");
    }
    // Set before the move, but only tested in the next update, so the last step is still carried
    // out.
    m_bFlyFinished = m_TimeCounter >= total;
    // Turns the upward offset into the frame of the flight and rolls it around the flight
    // direction by mAngle, which decides the side the curve bends to.
    const Rotation side =
        LookAlong(to - m_PosInfoStart.pos) *
        Rotation::FromAngleAxis(static_cast<float>(m_Param.mAngle / 10000), {0, 0, 1});
    const Vec3 pos = Lerp(m_PosInfoStart.pos, to, GetProgress(time, total)) +
                     side * Vec3(0, Offset(time, total), 0);
    if (pos == m_GraphicPos) return;
    MoveTo(pos, LookAlong(pos - m_GraphicPos));
    m_GraphicPos = pos;
}

// --- consecutive arcs ---

void RTFlowDisplayMultiSegmentFlyNode::OnStart() {
    const Vec3 offset = m_Param.targetPos - m_Param.startPos;
    m_GraphicPos = m_Param.startPos;
    m_bFlyFinished = false;
    m_CurSegment = 1;
    // The first arc spans the whole way to targetPos and has its own scales. Later arcs share one
    // length and one pair of scales.
    CalsPos(offset, m_Param.startPos, offset.Length(), m_Param.firstHorizontalScale,
            m_Param.firstVerticalScale);
    m_Effect = Play(m_Param.effectPath, m_Param.startPos,
                    m_Param.bRot ? LookAlong(offset) : Rotation(), m_Param.effectPlayLodType);
    if (!m_Effect) return;
    // volumeAdd is an addition in ten-thousandths: 5000 makes the effect 1.5 times as large, and 0
    // keeps its normal size.
    const float size = 1 + static_cast<float>(m_Param.volumeAdd) / 10000;
    m_Effect->Owner()->SetLocalScale({size, size, size});
}

// Sets the start, end and control point of an arc with a chord of length dis. Only the direction
// of dir counts, not its length.
void RTFlowDisplayMultiSegmentFlyNode::CalsPos(Vec3 dir, Vec3 startPos, float dis,
                                               float horizontalScale, float verticalScale) {
    Vec3 ahead = engine::Normalized(dir);
    m_StartPos = startPos;
    m_EndPos = startPos + ahead * dis;
    // An end beyond an edge is mirrored at the x of the start: from 8, an end at 11 with the edge
    // at 10 becomes 5. This keeps the length, but ahead has to be worked out again for the control
    // point.
    if (m_EndPos.x < m_Param.screenLeftBoundry || m_EndPos.x > m_Param.screenRightBoundry) {
        m_EndPos.x = 2 * startPos.x - m_EndPos.x;
        ahead = engine::Normalized(m_EndPos - startPos);
    }
    // All arcs curve to the same side of the screen.
    const float side = m_EndPos.x > startPos.x ? 1.0f : -1.0f;
    // From the origin with dis 10 and scales 0.5 and 0.2, a flight along +x gets its control point
    // at (5, 0, 2), and one along -x at (-5, 0, 2). Without side, the second would bend to z = -2.
    m_CenterPos = startPos + ahead * (dis * horizontalScale) +
                  Vec3(-ahead.z, 0, ahead.x) * (side * dis * verticalScale);
}

void RTFlowDisplayMultiSegmentFlyNode::OnUpdate(float /*elaspedTime*/) {
    if (m_bFlyFinished || !m_Effect) return;
    const float length = m_CurSegment == 1 ? m_Param.time : m_Param.secondSementTime;
    const Vec3 pos = Bezier(m_StartPos, m_CenterPos, m_EndPos, GetProgress(m_TimeCounter, length));
    if (!m_Param.bRot)
        m_Effect->SyncPosition(pos);
    else if (pos != m_GraphicPos)
        MoveTo(pos, LookAlong(pos - m_GraphicPos));
    m_GraphicPos = pos;
    if (m_TimeCounter < length) return;
    // With a segmentCnt of 3, arcs 1 and 2 lead to another one and arc 3 ends the flight at its
    // end point.
    m_bFlyFinished = m_CurSegment >= m_Param.segmentCnt;
    if (m_bFlyFinished) return;
    ++m_CurSegment;
    // The time left over counts for the next arc, so late frames do not delay the flight as a
    // whole.
    m_TimeCounter -= length;
    // The next arc goes on from the end of the last one in the direction of its chord, so a
    // mirrored direction is kept. The points are passed by value, which lets CalsPos() overwrite
    // the members they came from.
    CalsPos(m_EndPos - m_StartPos, m_EndPos, m_Param.segmentSecondDis, m_Param.horizontalScale,
            m_Param.verticalScale);
}
