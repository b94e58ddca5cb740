/*
 * Runs the outputs of a skill node in numbered rounds and lets the nodes started there act
 * according to the round's number. LoopNode owns the counting: RunAll() goes through the rounds in
 * one call, OnFrameTick() spaces them by an interval, and both hand the round to the RunRound() of
 * the derived class. That method writes the index before it fires, because the delay, compare and
 * direction nodes read it when they start. Fired outputs can end the running node, so IsEnded() is
 * checked before going on.
 */
#include "battle/skills/nodes/LoopNodes.h"

#include <optional>

#include "base/StateVisitor.h"
#include "battle/skills/nodes/ChanceNodes.h"
#include "foundation/LogUtils.h"

namespace {

/// Returns the direction in a variable, along the ground; empty when there is none.
std::optional<LogicVector3> ReadDirection(const BaseNode& node, const std::string& name) {
    const auto* var = node.GetNodeVar<VarPosition>(name);
    if (!var) return std::nullopt;
    LogicVector3 dir = var->value;
    // Dropped before normalizing, so that the length is shared between x and z alone.
    dir.y = 0;
    dir.NormalizeD4();
    return dir;
}

// Works on a copy: the angles in mDirList count from the original direction and do not add up from
// round to round.
LogicVector3 Turned(LogicVector3 dir, int angle) {
    dir.Rotate(angle);
    return dir;
}

}  // namespace

template <class NodeTemplate>
void LoopNode<NodeTemplate>::RunAll() {
    // Finishing is not ending: the rounds below still run, as long as IsEnded() stays false. With
    // mMaxNum at 0, just the end output fires.
    this->SetFinished();
    for (int i = 0; i < this->mTemplateData->mMaxNum && !this->IsEnded(); ++i) RunRound(i);
    if (!this->IsEnded()) this->Fire(this->mTemplateData->mLoopEndOutput);
}

// Compares the time before this tick. With an interval of 100 and ticks of 50, a round runs on the
// third tick, when the counter is 100, and the next on the fifth. The end output follows one tick
// after the last round.
template <class NodeTemplate>
void LoopNode<NodeTemplate>::OnFrameTick(int tick) {
    if (m_ExecuteCnt >= this->mTemplateData->mMaxNum) {
        this->SetFinished();
        return this->Fire(this->mTemplateData->mLoopEndOutput);
    }
    // Keeps an interval of 0 from running a round on the very first tick, when both times are 0.
    if (m_TCounter > m_LastExecuteTime &&
        m_TCounter - m_LastExecuteTime >= this->mTemplateData->mIntervalTime) {
        m_LastExecuteTime = m_TCounter;
        RunRound(m_ExecuteCnt++);
        // Must not add the tick to counters that OnEnd() clears.
        if (this->IsEnded()) return;
    }
    m_TCounter += tick;
}

template <class NodeTemplate>
void LoopNode<NodeTemplate>::OnEnd() {
    m_TCounter = m_LastExecuteTime = m_ExecuteCnt = 0;
    BaseNode::OnEnd();
}

template <class NodeTemplate>
void LoopNode<NodeTemplate>::WriteIndex(int index) {
    if (this->mTemplateData->mbIndex)
        this->m_VarContainer.SetVar(VarName::loopIterIndex, VarInt::Create(index));
}

template <class NodeTemplate>
void LoopNode<NodeTemplate>::State(StateVisitor& visit) const {
    visit("m_TCounter", m_TCounter);
    visit("m_LastExecuteTime", m_LastExecuteTime);
    visit("m_ExecuteCnt", m_ExecuteCnt);
}

// The template's bodies are in this .cpp file, so a new kind of loop needs its own line here to
// link.
template class LoopNode<BulletLoopReleaseTemplate>;
template class LoopNode<AttrProbLoopReleaseTemplate>;

void BulletLoopRelease::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TCounter = m_LastExecuteTime = m_ExecuteCnt = 0;
    if (mTemplateData->mMode == EReleaseMode::IMM) return RunAll();
    // Round 0 runs at once, without a look at mMaxNum. The count is set first because the round
    // may end the node.
    m_ExecuteCnt = 1;
    RunRound(0);
}

void BulletLoopRelease::RunRound(int index) {
    WriteIndex(index);
    Fire(mTemplateData->mLoopSingleOutput);
}

void AttrProbLoopRelease::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    m_TCounter = m_LastExecuteTime = m_ExecuteCnt = 0;
    m_OrginDir = ReadDirection(*this, mTemplateData->m_InParam).value_or(LogicVector3::forward);
    if (mTemplateData->mbDefault) WriteDirection(m_OrginDir);
    if (mTemplateData->mbDefaultIndex)
        m_VarContainer.SetVar(VarName::loopIterIndex, VarInt::Create(0));
    // One extra round even if both flags are set. It is not drawn and does not count towards
    // mMaxNum.
    if (mTemplateData->mbDefault || mTemplateData->mbDefaultIndex)
        Fire(mTemplateData->mLoopSingleOutput);
    if (!IsEnded() && mTemplateData->mMode == EReleaseMode::IMM) RunAll();
}

// A failed draw uses up its index without a replacement. Rounds past the end of mDirList leave the
// direction variable as it is.
void AttrProbLoopRelease::RunRound(int index) {
    const AttrProbLoopReleaseTemplate& t = *mTemplateData;
    if (!RollSkillChance(*mRunFlow, index, t.mResSkillDescType, t.mResSkillAttrType)) return;
    if (index < t.mDirList.Count()) WriteDirection(Turned(m_OrginDir, t.mDirList[index]));
    WriteIndex(index);
    Fire(t.mLoopSingleOutput);
}

void AttrProbLoopRelease::WriteDirection(const LogicVector3& dir) {
    if (!mTemplateData->m_OutParam.empty())
        m_VarContainer.SetVar(mTemplateData->m_OutParam, VarPosition::Create(dir));
}

void AttrProbLoopRelease::State(StateVisitor& visit) const {
    LoopNode::State(visit);
    visit("m_OrginDir", m_OrginDir);
}

void LoopDelayNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    const auto* index = m_VarContainer.GetVar<VarInt>(VarName::loopIterIndex);
    mTimeScale = index ? index->value : 0;
    mCacheTick = 0;
}

void LoopDelayNode::OnFrameTick(int tick) {
    mCacheTick += tick;
    // With mDelayTime 200, index 3 waits 600 ms. Index 0, or no index, fires on the first tick.
    if (mCacheTick < mTemplateData->mDelayTime * mTimeScale) return;
    SetFinished();
    Fire(mTemplateData->mOutput);
}

void LoopDelayNode::State(StateVisitor& visit) const {
    visit("mCacheTick", mCacheTick);
    visit("mTimeScale", mTimeScale);
}

void LoopIndexCmpNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const auto* index = m_VarContainer.GetVar<VarInt>(VarName::loopIterIndex);
    // A missing index counts as another round, even if mIndex is -1.
    const bool matches = index && index->value == mTemplateData->mIndex;
    Fire(matches ? mTemplateData->mOutput1 : mTemplateData->mOutput2);
}

void LoopIndexDirNode::OnStart(const VarContainer& vars) {
    BaseNode::OnStart(vars);
    SetFinished();
    const LoopIndexDirNodeTemplate& t = *mTemplateData;
    const auto inDir = ReadDirection(*this, t.m_InParam);
    if (!inDir) LogUtils::LogError("LoopIndexDirNode Param . pos is null.");
    const LogicVector3 dir = inDir.value_or(LogicVector3::forward);
    const auto* index = GetNodeVar<VarInt>(VarName::loopIterIndex);
    // Without an index neither output fires, whereas a missing direction is replaced by forward.
    if (!index) return LogUtils::LogError("LoopIndexDirNode Error curIndex is null .");
    const int round = index->value;
    // Rounds outside the list or past m_ScatterNum skip the turned direction and go straight to
    // mSuccessOutput.
    if (round >= 0 && round < t.m_ScatterNum && round < t.mDirList.Count()) {
        if (!t.m_OutParam.empty())
            m_VarContainer.SetVar(t.m_OutParam,
                                  VarPosition::Create(Turned(dir, t.mDirList[round])));
        Fire(t.mDirExecCommonOutput);
    }
    if (!IsEnded()) Fire(t.mSuccessOutput);
}
