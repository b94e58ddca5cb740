/*
 * Runs effects between a unit and another unit or a fixed position. OnStart resolves both ends
 * from the graph and then calls Prepare, which picks the skin's resources and updates the
 * visibility. OnFrameTick adds up the time, asks IsEffectDue whether to send the one display
 * command, and ends the node through mOutputFinish. The ticks read m_AvatarCustomRes without a
 * null check, so a successful OnStart has to reach Prepare. The two line nodes also end when a
 * unit dies, while the flying ones end on time alone.
 */
#include "battle/skills/nodes/FlyingEffectNodes.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/casts/SkillRuntime.h"
#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "battle/skills/nodes/NodeUtils.h"

namespace {

/// Graphs give the offset in metres.
template <class NodeTemplate>
LogicVector3 OffsetOf(const NodeTemplate& t) {
    return LogicVector3::FromFloat(
        {t.mTartgetPosOffsetX, t.mTartgetPosOffsetY, t.mTartgetPosOffsetZ});
}

}  // namespace

// These template members are instantiated by the nodes below. A node in another source file that
// used them would not link without an explicit instantiation here.
template <class NodeTemplate>
void FlyingEffectNode<NodeTemplate>::Prepare(const BattleActor& ofSkin, const BattleActor* target) {
    // The two arguments may be different units: nodes that lead from a unit to a position take the
    // skin from that unit, but test the visibility at the caster.
    this->UpdateVisibility(static_cast<LODEffectType>(this->mTemplateData->mEffectLodType), target);
    m_AvatarCustomRes = &this->ResourcesFor(ofSkin.GetModelSkinID());
}

template <class NodeTemplate>
bool FlyingEffectNode<NodeTemplate>::IsEffectDue() {
    if (m_bPlayEffected || this->mTimeCounter < m_AvatarCustomRes->mEffectDelay) return false;
    // Set whether or not the effect is visible, so a hidden effect uses up its one showing and
    // does not pop up later.
    m_bPlayEffected = true;
    return this->m_LODVisiable;
}

template <class NodeTemplate>
int FlyingEffectNode<NodeTemplate>::FlightTime(const LogicVector3& from,
                                               const LogicVector3& to) const {
    // Stays in 64 bits until the cap is applied, as a long way at a low speed could exceed an int.
    // 10 m at the default speed of 200000 takes 500 ms, and an mFinishTime of 300 cuts that to
    // 300.
    const int64_t time =
        FlyTime(BattleUtils::GetPositionDistance(from, to), this->mTemplateData->mEffectFlySpeed);
    return static_cast<int>(std::min<int64_t>(time, this->mTemplateData->mFinishTime));
}

template <class NodeTemplate>
BattleActorExport* FlyingEffectNode<NodeTemplate>::ExportOf(const InstHandle<BattleActor>& actor) {
    // Ticks run long after OnStart found the unit, so the handle may have outlived it.
    return actor.IsVaild() ? actor.ins->GetBattleActorExport() : nullptr;
}

// --- EffectChainActorNode ---

void EffectChainActorNode::OnStart(const VarContainer& vars) {
    FlyingEffectNode::OnStart(vars);
    m_StartActor = FindFirstActor(*mTemplateData);
    if (!m_StartActor.ins)
        return FailInGraph("EffectChainActorNodem_StartActorisnull,skillflow:{0}");
    m_EndActor = FindSecondActor(*mTemplateData);
    if (!m_EndActor.ins) return FailInGraph("EffectChainActorNodem_EndActorisnull,skillflow:{0}");
    // The skin comes from the unit at the end of the line, not from the one at its start.
    Prepare(*m_EndActor.ins, m_EndActor.ins);
}

void EffectChainActorNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const EffectChainActorNodeTemplate& t = *mTemplateData;
    // Checked before the effect, so a line whose unit dies during the delay is not shown at all.
    if (!m_StartActor.IsALive() || !m_EndActor.IsALive()) return Finish(t.mOutputFinish);
    // IsEffectDue changes state and has to come first: with an empty path the one showing still
    // counts as used, and nothing is sent.
    if (IsEffectDue() && !m_AvatarCustomRes->mEffectPath.empty()) {
        EffectChainOnActorArgs line;
        line.effectPath = m_AvatarCustomRes->mEffectPath;
        line.startActor = ExportOf(m_StartActor);
        line.startAnchor = t.bindPointName;
        line.endActor = ExportOf(m_EndActor);
        line.endAnchor = t.bindPointNameTo;
        line.effectPlayLodType = t.mEffectPlayLodType;
        ShowAs(Effect, line);
    }
    // 0 is a real limit, not "no limit": the node then ends at its first tick, though a line
    // without delay is still sent before that.
    if (t.mFinishTime >= 0 && mTimeCounter >= t.mFinishTime) Finish(t.mOutputFinish);
}

// --- EffectChainActorToPosNode ---

void EffectChainActorToPosNode::OnStart(const VarContainer& vars) {
    FlyingEffectNode::OnStart(vars);
    const EffectChainActorToPosNodeTemplate& t = *mTemplateData;
    m_StartActor = FindFirstActor(t);
    if (!m_StartActor.ins)
        return FailInGraph("EffectChainActorNodem_StartActorisnull,skillflow:{0}");
    const auto position = FindPosition(t.mPosVarName);
    if (!position) return Fail("EffectFromTargetFlyPosNode.Start()变量名错误!:{0}", t.mPosVarName);
    // Worked out once, so the line keeps its end even if the graph changes the variable later.
    m_EndPos = *position + OffsetOf(t);
    Prepare(*m_StartActor.ins, mRunFlow->GetCaster());
}

void EffectChainActorToPosNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const EffectChainActorToPosNodeTemplate& t = *mTemplateData;
    if (!m_StartActor.IsALive()) return Finish(t.mOutputFinish);
    if (IsEffectDue() && !m_AvatarCustomRes->mEffectPath.empty()) {
        const SkillRuntime* skill = mRunFlow->GetSkillRuntime();
        EffectChainOnActorToPosArgs line;
        line.effectPath = m_AvatarCustomRes->mEffectPath;
        line.startActor = ExportOf(m_StartActor);
        line.startAnchor = t.bindPointName;
        line.endPos = m_EndPos;
        line.effectPlayLodType = t.mEffectPlayLodType;
        line.effectLength = t.mEffectLength;
        // Asked only when the line is sent; later ticks do not update it. Without a skill runtime,
        // a null owner is passed.
        line.effectHideInFog =
            BattleUtils::IsHideInFog(skill ? skill->GetOwner() : nullptr, m_StartActor.ins);
        ShowAs(Effect, line);
    }
    if (t.mFinishTime >= 0 && mTimeCounter >= t.mFinishTime) Finish(t.mOutputFinish);
}

// --- EffectFlyTargetNode ---

void EffectFlyTargetNode::OnStart(const VarContainer& vars) {
    FlyingEffectNode::OnStart(vars);
    m_bPlayAudioed = false;
    m_StartActor = FindFirstActor(*mTemplateData);
    if (!m_StartActor.ins)
        return FailInGraph("EffectFlyTargetNodem_StartActorisnull,skillflow:{0}");
    m_EndActor = FindSecondActor(*mTemplateData);
    if (!m_EndActor.ins) return FailInGraph("EffectFlyTargetNodem_EndActorisnull,skillflow:{0}");
    Prepare(*m_EndActor.ins, m_EndActor.ins);
}

void EffectFlyTargetNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const EffectFlyTargetNodeTemplate& t = *mTemplateData;
    // Unlike the line nodes, this one goes on when a unit dies. An end that no longer exists is
    // passed as null.
    if (IsEffectDue()) {
        FlyToActorEffectArgs flight;
        flight.effectPath = m_AvatarCustomRes->mEffectPath;
        flight.startActor = ExportOf(m_StartActor);
        flight.startAnchor = t.bindPointName;
        flight.endActor = ExportOf(m_EndActor);
        flight.endAnchor = t.bindPointNameTo;
        // Converts to m per second: 200000 becomes 20. The cast comes before the division, so
        // 25000 gives 2.5 and not 2.
        flight.flySpeed = static_cast<float>(t.mEffectFlySpeed) / 10000;
        flight.effectPlayLodType = t.mEffectPlayLodType;
        ShowAs(Effect, flight);
    }
    // The sound has its own delay and flag, so it may come before or after the effect. The flag is
    // set before the checks, so a sound that is skipped once is not tried again.
    if (!m_bPlayAudioed && mTimeCounter >= m_AvatarCustomRes->mAudioDelay) {
        m_bPlayAudioed = true;
        if (m_LODVisiable && m_StartActor.IsVaild())
            m_Shown[Audio] =
                ShowAudio(*m_AvatarCustomRes, t.GetOnePointNodeInfo(*this), ExportOf(m_StartActor));
    }
    // The flight time is not calculated in this node, so mFinishTime alone decides when the output
    // fires, whatever the distance.
    if (mTimeCounter >= t.mFinishTime) Finish(t.mOutputFinish);
}

// --- EffectFromPosFlyTargetNode ---

void EffectFromPosFlyTargetNode::OnStart(const VarContainer& vars) {
    FlyingEffectNode::OnStart(vars);
    const EffectFromPosFlyTargetNodeTemplate& t = *mTemplateData;
    const auto position = FindPosition(t.mPosVarName);
    if (!position) return Fail("EffectFromPosFlyTargetNode.Start()变量名错误!:{0}", t.mPosVarName);
    m_StartPos = *position + OffsetOf(t);
    // The start is a position here, so the graph's first unit is the target.
    m_EndActor = FindFirstActor(t);
    if (!m_EndActor.ins)
        return FailInGraph("EffectFromPosFlyTargetNodem_StartActorisnull,skillflow:{0}");
    // Measured to where the unit stands now. If it moves during the flight, the time stays the
    // same.
    m_FlyTime = FlightTime(m_StartPos, m_EndActor.ins->GetPosition());
    Prepare(*m_EndActor.ins, m_EndActor.ins);
}

void EffectFromPosFlyTargetNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const EffectFromPosFlyTargetNodeTemplate& t = *mTemplateData;
    if (IsEffectDue()) {
        EffectFromPosFlyTargetArgs flight;
        flight.effectPath = m_AvatarCustomRes->mEffectPath;
        flight.startPos = m_StartPos;
        flight.endActor = ExportOf(m_EndActor);
        flight.endAnchor = t.bindPointName;
        flight.flyTime = m_FlyTime;
        flight.effectPlayLodType = t.mEffectPlayLodType;
        ShowAs(Effect, flight);
    }
    // Time counts from the start of the node, including the effect's delay. FlightTime has already
    // capped m_FlyTime at mFinishTime.
    if (mTimeCounter >= std::min(t.mFinishTime, m_FlyTime)) Finish(t.mOutputFinish);
}

// --- EffectFromTargetFlyPosNode ---

void EffectFromTargetFlyPosNode::OnStart(const VarContainer& vars) {
    FlyingEffectNode::OnStart(vars);
    const EffectFromTargetFlyPosNodeTemplate& t = *mTemplateData;
    const auto position = FindPosition(t.mPosVarName);
    if (!position) return Fail("EffectFromTargetFlyPosNode.Start()变量名错误!:{0}", t.mPosVarName);
    m_EndPos = *position;
    m_StartActor = FindFirstActor(t);
    if (!m_StartActor.ins)
        return FailInGraph("EffectFromTargetFlyPosNodem_StartActorisnull,skillflow:{0}");
    // A time given in the graph wins over the speed, but has the same cap: 800 ms with an
    // mFinishTime of 500 gives 500. Values below 1 fall back to distance and speed.
    m_FlyTime = t.m_EffectFlyTime < 1 ? FlightTime(m_StartActor.ins->GetPosition(), m_EndPos)
                                      : std::min(t.m_EffectFlyTime, t.mFinishTime);
    Prepare(*m_StartActor.ins, mRunFlow->GetCaster());
}

void EffectFromTargetFlyPosNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const EffectFromTargetFlyPosNodeTemplate& t = *mTemplateData;
    if (IsEffectDue()) {
        EffectFromTargetFlyPosArgs flight;
        flight.effectPath = m_AvatarCustomRes->mEffectPath;
        flight.endPos = m_EndPos;
        flight.startActor = ExportOf(m_StartActor);
        flight.startAnchor = t.bindPointName;
        flight.flyTime = m_FlyTime;
        flight.effectPlayLodType = t.mEffectPlayLodType;
        ShowAs(Effect, flight);
    }
    if (mTimeCounter >= std::min(t.mFinishTime, m_FlyTime)) Finish(t.mOutputFinish);
}
