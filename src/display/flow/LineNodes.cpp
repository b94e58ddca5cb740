/*
 * Draws effects between positions: a lightning line placed once, a chain whose start follows a
 * unit, a hook that drags a unit along, and bolts joined by a link. OnStart plays the effects, and
 * the per-frame methods then reshape them. A line or chain is not played when an anchor it needs
 * cannot be resolved, so later steps check m_Effect first. The hook also depends on a battle
 * message, which switches it from shooting out to pulling back.
 */
#include "display/flow/LineNodes.h"

#include "battle/actors/ActorTypes.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorDisplayMgr.h"
#include "display/effects/EffectPlayer.h"
#include "engine/maths/Maths.h"

using engine::Vec3;

void RTFlowDisplayEffectChainOnActorNode::OnStart() {
    POS_ROT_INFO from = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    const POS_ROT_INFO to = AnchorOf(m_Param.endActor, m_Param.endAnchor);
    // A given source position replaces the start anchor and counts as resolved, even if the start
    // unit has no such anchor. The end anchor is still required.
    if (m_Param.bSourcePos) {
        from.pos = m_Param.sourcePos.ToFloat();
        from.queryResult = true;
    }
    if (from.queryResult && to.queryResult)
        m_Effect = PlayLine(m_Param.effectPath, from.pos, to.pos, m_Param.effectPlayLodType);
}

void RTFlowDisplayEffectChainOnActorToPosNode::OnStart() {
    m_PosInfoBegin = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    if (!m_PosInfoBegin.queryResult) return;
    m_Effect =
        Play(m_Param.effectPath, m_PosInfoBegin.pos, m_PosInfoBegin.rot, m_Param.effectPlayLodType);
    if (m_Effect) m_Effect->bHideInFog = m_Param.effectHideInFog;
    // Stretches the chain already at the start, instead of leaving it at the template's own length
    // until the next late update.
    OnLateUpdate();
}

/// Late, as other commands may move the unit in the same frame.
void RTFlowDisplayEffectChainOnActorToPosNode::OnLateUpdate() {
    Vec3 from;
    if (m_Effect && Follow(m_PosInfoBegin, from))
        Stretch(from, m_Param.endPos.ToFloat(), m_Param.effectLength);
}

// --- the hook ---

void RTFlowDisplayEffectWolfRiderHookNode::OnStart() {
    m_bGoForward = true;
    m_PosInfoBegin = AnchorOf(m_Param.startActor, m_Param.startAnchor);
    m_PosInfoEnd = AnchorOf(m_Param.endActor, m_Param.endAnchor);
    if (m_PosInfoBegin.queryResult && m_PosInfoEnd.queryResult)
        m_Effect =
            Play(m_Param.effectPath, m_PosInfoBegin.pos,
                 LookAlong(m_PosInfoEnd.pos - m_PosInfoBegin.pos), m_Param.effectPlayLodType);
}

void RTFlowDisplayEffectWolfRiderHookNode::OnUpdate(float /*elaspedTime*/) {
    Vec3 from, to;
    if (!m_Effect || !Follow(m_PosInfoBegin, from) || !Follow(m_PosInfoEnd, to)) return;
    if (m_bGoForward) {
        // The parameter is in milliseconds, the counter in seconds: 400 becomes 0.4 s. After that
        // time the hook still follows both units, until the message clears m_bGoForward.
        const float fraction =
            GetProgress(m_TimeCounter, static_cast<float>(m_Param.goForwardTime) / 1000);
        return Stretch(from, to, m_Param.effectLength, fraction);
    }
    ActorDisplay* hooked = ActorDisplayMgr::GetActorDisplay(m_Param.endActor);
    if (!hooked) return;
    const float time = m_TimeCounter - m_BackStartTime;
    hooked->SetPosition(
        engine::Lerp(m_BackStartPos, m_BackTargetPos, GetProgress(time, m_BackFlyTime)),
        BattleActorPosChangeReason::AUTOMOVE);
    // Moving the unit also moved its anchor, so the end is read again. With the earlier value the
    // chain would lag behind the unit by one step.
    Follow(m_PosInfoEnd, to);
    Stretch(from, to, m_Param.effectLength);
    if (time > m_BackFlyTime) StopEffect();
}

void RTFlowDisplayEffectWolfRiderHookNode::SendDisplayFlowParam_WolfRiderHookNode(
    const LogicVector3& backStartPos, const LogicVector3& backTargetPos, int backFlyTime) {
    m_BackStartPos = backStartPos.ToFloat();
    m_BackTargetPos = backTargetPos.ToFloat();
    // The way back is timed from this message, not from the launch.
    m_BackStartTime = m_TimeCounter;
    m_BackFlyTime = static_cast<float>(backFlyTime) / 1000;
    m_bGoForward = false;
}

// --- bolts ---

void RTFlowDisplayLightBoltNode::OnStart() {
    const auto count = static_cast<int>(m_Param.movPoints.size());
    m_DisplayPoints.assign(count, m_Param.startPoint.ToFloat());
    m_EffectPlayer_PointList.clear();
    m_Effect = Play(m_Param.linkEffectPath, {}, {}, m_Param.effectPlayLodType);
    if (m_Effect) {
        m_Effect->bHideInFog = m_Param.effectHideInFog;
        m_Effect->SetLinkEnable(true);
        m_Effect->SetLinkPointNum(count);
    }
    for (const LogicVector3& point : m_Param.movPoints) {
        EffectPlayer* bolt =
            Play(m_Param.pointEffectPath, point.ToFloat(), {}, m_Param.effectPlayLodType);
        if (bolt) bolt->bHideInFog = m_Param.effectHideInFog;
        // Failed bolts are stored as null, so that an index means the same point here, in
        // m_DisplayPoints and in movPoints.
        m_EffectPlayer_PointList.emplace_back(bolt);
    }
}

void RTFlowDisplayLightBoltNode::OnUpdate(float elaspedTime) {
    // Only x and z come from the flight. The link and the bolts have fixed heights of their own:
    // 15000 becomes 1.5.
    const auto at = [](Vec3 point, int height) {
        return Vec3(point.x, static_cast<float>(height) / 10000, point.z);
    };
    // The share of the remaining way covered in this frame, so bolts slow down as they approach. A
    // speed of 50000 and a frame of 0.02 s give 0.1: with 10 m left a bolt moves 1 m, then 0.9 m.
    const float fraction = static_cast<float>(m_Param.speed) / 10000 * elaspedTime;
    for (size_t i = 0; i < m_DisplayPoints.size(); ++i) {
        Vec3& point = m_DisplayPoints[i];
        point = engine::Lerp(point, m_Param.movPoints[i].ToFloat(), fraction);
        if (m_Param.bLinkBolt && m_Effect)
            m_Effect->SetLinkPointPosition(static_cast<int>(i), at(point, m_Param.linkYH));
        if (EffectPlayer* bolt = m_EffectPlayer_PointList[i])
            bolt->SyncPosition(at(point, m_Param.boltYH));
    }
}

void RTFlowDisplayLightBoltNode::OnEnd() {
    if (m_Effect) m_Effect->SetLinkEnable(false);
    // The bolts are effects of their own besides m_Effect, so they are stopped one by one.
    for (auto& bolt : m_EffectPlayer_PointList) Stop(bolt);
    m_EffectPlayer_PointList.clear();
}
