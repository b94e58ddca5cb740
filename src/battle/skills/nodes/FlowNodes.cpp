/*
 * Starts, delays, ends or logs a flow; each node marks itself finished, and those that lead on
 * fire mOutput only after that.
 */
#include "battle/skills/nodes/FlowNodes.h"

#include "base/StateVisitor.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

void StartNode::OnStart(const VarContainer&) {
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void DelayNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mCacheTick = 0;
}

void DelayNode::OnFrameTick(int tick) {
    mCacheTick += tick;
    // The limit is checked only on ticks, so even a delay of 0 waits for the first one; a delay of
    // 500 with ticks of 200 fires at 600.
    if (mCacheTick < mTemplateData->mDelayTime) return;
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void DelayNode::State(StateVisitor& visit) const {
    visit("mCacheTick", mCacheTick);
}

void SkillFlowFinishNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    mRunFlow->SendFlowEvent(FlowEventType::FLOWEVENT_FINISHFLOW);
}

void DebugFlowNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    if (mTemplateData->mbBreak) LogUtils::LogError("Msg : SkillFlow DebugFlowNode Debug Break.");
}

void SkillStopDebugNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
}
