/*
 * Two nodes that hold a flow until something happens to a buff or time runs out. The first looks
 * for the buff itself on every tick; the second waits for an event. Both fire exactly one of their
 * two outputs when the wait ends.
 */
#include "battle/skills/nodes/BuffWaitNodes.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/buffs/ActorBuffMgr.h"
#include "battle/skills/nodes/NodeUtils.h"

void BuffPeriodCompareNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    mTargetActor = ReadActor(*this, mTemplateData->mVarName);
    // Without a unit the node finishes and fires nothing. A buff that is already there fires at
    // once, without waiting for a tick.
    if (mTargetActor.ins && !HasBuff()) return;
    SetFinished();
    if (mTargetActor.ins) Fire(mTemplateData->mOutput);
}

bool BuffPeriodCompareNode::HasBuff() const {
    return mTargetActor.IsVaild() &&
           mTargetActor.ins->GetBuffMgr()->IsContainBuff(mTemplateData->iBuffGroupID);
}

void BuffPeriodCompareNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    const bool hasBuff = HasBuff();
    // The buff wins if it appears on the very tick of the timeout.
    if (!hasBuff && mTimeCounter < mTemplateData->iTimeout) return;
    SetFinished();
    Fire(hasBuff ? mTemplateData->mOutput : mTemplateData->mOutputTimeout);
}

void BuffPeriodCompareNode::State(StateVisitor& visit) const {
    visit("mTargetActor", mTargetActor);
    visit("mTimeCounter", mTimeCounter);
}

void BuffEventFeedBackNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mTimeCounter = 0;
    m_bTrigger = false;
}

void BuffEventFeedBackNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam&) {
    // Only noted here; the next tick finishes the node and fires.
    if (type == FlowNodeEventType::FLOWNODEEVENT_BUFFEFFECTFEEDBACK) m_bTrigger = true;
}

void BuffEventFeedBackNode::OnFrameTick(int tick) {
    mTimeCounter += tick;
    if (!m_bTrigger && mTimeCounter < mTemplateData->iTimeout) return;
    SetFinished();
    Fire(m_bTrigger ? mTemplateData->mOutput : mTemplateData->mOutputTimeout);
}

void BuffEventFeedBackNode::State(StateVisitor& visit) const {
    visit("mTimeCounter", mTimeCounter);
    visit("m_bTrigger", m_bTrigger);
}
