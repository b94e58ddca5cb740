/*
 * Copies variables between a branch and its flow, and repeats an output until a total time has
 * passed or another node stops it by name. The stopping node sends a finish event through the
 * flow, and a repeating node whose mName matches then finishes and fires mOutput, as it does when
 * its time runs out.
 */
#include "battle/skills/nodes/FlowVarNodes.h"

#include "base/StateVisitor.h"
#include "battle/skills/flow/RuntimeFlow.h"
#include "foundation/LogUtils.h"

void SetFlowVarNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    Copy();
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void SetFlowVarNode::Copy() {
    const SetFlowVarNodeTemplate& t = *mTemplateData;
    VarContainer& ofFlow = mRunFlow->GetFlowVarContainer();
    const bool isLocal = t.mEInSetVarMode == ESetVarMode::E_LOCAL_VAR;
    const VarBase* source = (isLocal ? m_VarContainer : ofFlow).GetVar(t.mInParam);
    if (!source) return LogUtils::LogError("Local Var is null . Param Name :{0}", t.mInParam);

    std::string_view name = t.mOutParam;
    // With a loop index, the value goes to a numbered name; without one, the plain name is used.
    // The input name is not numbered in any mode.
    if (t.mESetVarMode == ESetVarMode::E_GLOBAL_INDEX_VAR)
        if (const auto* index = GetNodeVar<VarInt>(VarName::loopIterIndex))
            name = NumberedName(name, index->value);
    (t.mESetVarMode == ESetVarMode::E_LOCAL_VAR ? m_VarContainer : ofFlow)
        .SetVar(name, source->Clone());
}

void RepeatNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    mIntervalCnt = mTickCnt = 0;
    Fire(mTemplateData->mIntervalOutput);
}

void RepeatNode::OnFrameTick(int tick) {
    mIntervalCnt += tick;
    mTickCnt += tick;
    // Fires at most once per tick and carries the rest over: with an interval of 100, a tick of
    // 250 fires once and leaves 150.
    if (mIntervalCnt >= mTemplateData->mIntervalTime) {
        mIntervalCnt -= mTemplateData->mIntervalTime;
        Fire(mTemplateData->mIntervalOutput);
        if (IsEnded()) return;
    }
    // The total must be exceeded: with 1000 and ticks of 100 the node ends at 1100, so an interval
    // due at 1000 still fires.
    if (mTemplateData->mTotalTime <= 0 || mTickCnt <= mTemplateData->mTotalTime) return;
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void RepeatNode::OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) {
    if (type != FlowNodeEventType::FLOWNODEEVENT_FINISHNODE ||
        param.templateNodeName != mTemplateData->mName)
        return;
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void RepeatNode::State(StateVisitor& visit) const {
    visit("mIntervalCnt", mIntervalCnt);
    visit("mTickCnt", mTickCnt);
}

void SetOtherNodeFinishNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    Fire(mTemplateData->mOutputFinish);
    if (IsEnded()) return;
    FlowNodeEventParam event;
    event.templateNodeName = mTemplateData->mName;
    mRunFlow->SendFlowNodeEvent(FlowNodeEventType::FLOWNODEEVENT_FINISHNODE, event, false);
}
