/*
 * Implements the composite nodes, which decide in _DoEvaluate whether and which children may run,
 * then pass ticks and interruptions down to them. Evaluation comes first in a frame; the selectors
 * and BevNodeParallelSequence leave its outcome in members that the following tick reads. Progress
 * such as a child index, a status array or a round count stays in the node between frames, and
 * Clear() puts it back to its start values.
 */
#include "battle/ai/tree/BevComposites.h"

#include "base/StateVisitor.h"

using enum BevRunningStatus;

// --- BevNodePrioritySelector ---

void BevNodePrioritySelector::Clear() {
    m_CurrentSelectIndex = kNoChild;
    Run(kNoChild);
    BevNode::Clear();
}

BevNode* BevNodePrioritySelector::AddChildNode(std::unique_ptr<BevNode> child) {
    // Must come before the base call, which takes the child away. Using the same limit as the base
    // class keeps entry i matched to child i. A child without a condition adds null, which
    // _DoEvaluate treats as true.
    if (ChildCount() < kMaxChildren) m_ChildConditions->push_back(child->GetNodePrecondition());
    return BevNode::AddChildNode(std::move(child));
}

void BevNodePrioritySelector::ShareConditions(BevConditionList& shared) {
    // Lists are compared by condition address, so trees share one only when they hold the same
    // condition objects in the same order. Otherwise this tree's list becomes the one offered to
    // the next call.
    if (shared && *shared == *m_ChildConditions)
        m_ChildConditions = shared;
    else
        shared = m_ChildConditions;
}

void BevNodePrioritySelector::Run(int index) {
    m_LastSelectIndex = index;
    m_RunningChild = index == kNoChild ? nullptr : &Child(index);
}

bool BevNodePrioritySelector::_DoEvaluate(const BevNodeInputParam& input) {
    const auto& conditions = *m_ChildConditions;
    const size_t count = conditions.size();
    // True when the running child is itself the active action, not a composite above it. Only
    // earlier children can then replace it, so the loop stops short of it. With four children and
    // action 2 running, 0 and 1 are checked; if both fail, chosen ends at 2, which is below 4, and
    // the action stays selected. With no action running, four failures give 4, hence kNoChild and
    // false.
    const bool isActionRunning = m_RunningChild && m_RunningChild == m_ActiveNode;
    const size_t end = isActionRunning ? m_LastSelectIndex : count;  // no need to check it again
    size_t chosen = 0;
    // EvaluateBelow() leaves out the child's own condition, which the list has just covered.
    for (; chosen < end; ++chosen)
        if ((!conditions[chosen] || conditions[chosen]->ExternalCondition(input)) &&
            EvaluateBelow(static_cast<int>(chosen), input))
            break;
    m_CurrentSelectIndex = chosen < count ? chosen : kNoChild;
    return chosen < count;
}

BevRunningStatus BevNodePrioritySelector::_DoTick(const BevNodeInputParam& input,
                                                  BevNodeOutputParam& output) {
    // A failed evaluation leaves kNoChild, which lets the old child go on. For a new choice the
    // old child is interrupted first, so its exit comes before the new child's enter.
    if (m_CurrentSelectIndex != kNoChild && m_CurrentSelectIndex != m_LastSelectIndex) {
        if (m_RunningChild) m_RunningChild->Transition(input);
        Run(m_CurrentSelectIndex);
    }
    if (!m_RunningChild) return k_BRS_Finish;
    const BevRunningStatus result = m_RunningChild->Tick(input, output);
    if (result == k_BRS_Finish) Run(kNoChild);
    return result;
}

void BevNodePrioritySelector::_DoTransition(const BevNodeInputParam& input) {
    if (m_RunningChild) m_RunningChild->Transition(input);
    Run(kNoChild);
}

void BevNodePrioritySelector::NodeState(StateVisitor& visit) const {
    visit("m_CurrentSelectIndex", m_CurrentSelectIndex);
    visit("m_LastSelectIndex", m_LastSelectIndex);
}

bool BevNodeNonePrioritySelector::_DoEvaluate(const BevNodeInputParam& input) {
    // Repeats the previous choice while it can run, even if an earlier child could run now.
    // kNoChild fails the index check and leads to the normal scan.
    if (_bCheckIndex(m_CurrentSelectIndex) && Child(m_CurrentSelectIndex).Evaluate(input))
        return true;
    return BevNodePrioritySelector::_DoEvaluate(input);
}

// --- BevNodeSequence ---

void BevNodeSequence::Clear() {
    m_LastSelectIndex = kNoChild;
    BevNode::Clear();
}

bool BevNodeSequence::_DoEvaluate(const BevNodeInputParam& input) {
    const int index = m_LastSelectIndex == kNoChild ? 0 : m_LastSelectIndex;
    return _bCheckIndex(index) && Child(index).Evaluate(input);
}

BevRunningStatus BevNodeSequence::_DoTick(const BevNodeInputParam& input,
                                          BevNodeOutputParam& output) {
    if (ChildCount() == 0) return k_BRS_Finish;
    if (m_LastSelectIndex == kNoChild) m_LastSelectIndex = 0;
    const BevRunningStatus result = Child(m_LastSelectIndex).Tick(input, output);
    // An error makes the sequence start again from its first child and is passed up unchanged.
    if (result <= k_BRS_ERROR_Transition) m_LastSelectIndex = kNoChild;
    if (result != k_BRS_Finish) return result;
    // The next child waits a frame, so it can be evaluated before its first tick. With three
    // children, finishing child 1 gives index 2 and Executing; finishing child 2 gives 3, a reset
    // and Finish.
    if (++m_LastSelectIndex < ChildCount()) return k_BRS_Executing;
    m_LastSelectIndex = kNoChild;
    return k_BRS_Finish;
}

void BevNodeSequence::_DoTransition(const BevNodeInputParam& input) {
    if (_bCheckIndex(m_LastSelectIndex)) Child(m_LastSelectIndex).Transition(input);
    m_LastSelectIndex = kNoChild;
}

void BevNodeSequence::NodeState(StateVisitor& visit) const {
    visit("m_LastSelectIndex", m_LastSelectIndex);
}

// --- BevNodeParallel ---

void BevNodeParallel::Clear() {
    m_ChildNodeStatus = {};
    BevNode::Clear();
}

bool BevNodeParallel::_DoEvaluate(const BevNodeInputParam& input) {
    // Finished children are left out, so their conditions may fail while the others go on. One
    // unfinished child that cannot run fails the whole node.
    for (int i = 0; i < ChildCount(); ++i)
        if (!IsDone(i) && !Child(i).Evaluate(input)) return false;
    return true;
}

BevRunningStatus BevNodeParallel::_DoTick(const BevNodeInputParam& input,
                                          BevNodeOutputParam& output) {
    const bool isOneEnough = m_FinishCondition == E_ParallelFinishCondition::k_PFC_OR;
    int done = 0;
    for (int i = 0; i < ChildCount(); ++i) {
        // The stored status keeps a finished child from being ticked again while others run. An
        // error counts as done too.
        if (!IsDone(i)) m_ChildNodeStatus[static_cast<size_t>(i)] = Child(i).Tick(input, output);
        if (!IsDone(i)) continue;
        ++done;
        if (isOneEnough) break;
    }
    const bool isFinished = done == ChildCount() || (isOneEnough && done > 0);
    if (!isFinished) return k_BRS_Executing;
    m_ChildNodeStatus = {};
    return k_BRS_Finish;
}

void BevNodeParallel::_DoTransition(const BevNodeInputParam& input) {
    m_ChildNodeStatus = {};
    // Finished actions get this call as well, but End() has already cleared their m_bNeedExit, so
    // _DoExit does not run twice.
    for (int i = 0; i < ChildCount(); ++i) Child(i).Transition(input);
}

void BevNodeParallel::NodeState(StateVisitor& visit) const {
    visit("m_ChildNodeStatus", m_ChildNodeStatus);
}

// --- BevNodeParallelSequence ---

using enum E_ParallelSequenceNodeStaus;

void BevNodeParallelSequence::Clear() {
    m_ChildNodeEva.fill(k_PSS_Ready);
    BevNode::Clear();
}

bool BevNodeParallelSequence::_DoEvaluate(const BevNodeInputParam& input) {
    bool mayRun = false;
    // There is no early exit, because the tick needs the state of each child. A running child that
    // fails is only marked here; _DoTick interrupts it. A finished child that evaluates to true
    // again runs again while a sibling keeps the node going.
    for (int i = 0; i < ChildCount(); ++i) {
        E_ParallelSequenceNodeStaus& state = m_ChildNodeEva[static_cast<size_t>(i)];
        if (Child(i).Evaluate(input)) {
            state = k_PSSRunning;
            mayRun = true;
        } else if (state == k_PSSRunning) {
            state = k_PSS_Transition;
        }
    }
    return mayRun;
}

BevRunningStatus BevNodeParallelSequence::_DoTick(const BevNodeInputParam& input,
                                                  BevNodeOutputParam& output) {
    bool isFinished = true;
    for (int i = 0; i < ChildCount(); ++i) {
        E_ParallelSequenceNodeStaus& state = m_ChildNodeEva[static_cast<size_t>(i)];
        if (state == k_PSSRunning) {
            if (Child(i).Tick(input, output) == k_BRS_Finish)
                state = k_PSS_Finish;
            else
                isFinished = false;
        } else if (state == k_PSS_Transition) {
            Child(i).Transition(input);
            state = k_PSS_Ready;
        }
    }
    if (!isFinished) return k_BRS_Executing;
    m_ChildNodeEva.fill(k_PSS_Ready);
    return k_BRS_Finish;
}

void BevNodeParallelSequence::_DoTransition(const BevNodeInputParam& input) {
    for (int i = 0; i < ChildCount(); ++i)
        if (m_ChildNodeEva[static_cast<size_t>(i)] == k_PSSRunning) Child(i).Transition(input);
    m_ChildNodeEva.fill(k_PSS_Ready);
}

void BevNodeParallelSequence::NodeState(StateVisitor& visit) const {
    visit("m_ChildNodeEva", m_ChildNodeEva);
}

// --- BevNodeLoop ---

void BevNodeLoop::Clear() {
    m_CurrentCount = 0;
    BevNode::Clear();
}

bool BevNodeLoop::_DoEvaluate(const BevNodeInputParam& input) {
    if (m_LoopCount != m_kInfiniteLoop && m_CurrentCount >= m_LoopCount) return false;
    return ChildCount() > 0 && Child(0).Evaluate(input);
}

BevRunningStatus BevNodeLoop::_DoTick(const BevNodeInputParam& input, BevNodeOutputParam& output) {
    const BevRunningStatus result = ChildCount() > 0 ? Child(0).Tick(input, output) : k_BRS_Finish;
    if (result != k_BRS_Finish) return result;
    if (ChildCount() > 0 && m_LoopCount == m_kInfiniteLoop) return k_BRS_Executing;
    // With m_LoopCount 3, the first two finishes give 1 and 2 and return Executing. The third
    // gives 3 and falls through to the reset, without which _DoEvaluate would refuse the next run.
    if (ChildCount() > 0 && ++m_CurrentCount < m_LoopCount) return k_BRS_Executing;
    m_CurrentCount = 0;
    return k_BRS_Finish;
}

void BevNodeLoop::_DoTransition(const BevNodeInputParam& input) {
    if (ChildCount() > 0) Child(0).Transition(input);
    m_CurrentCount = 0;
}

void BevNodeLoop::NodeState(StateVisitor& visit) const {
    visit("m_CurrentCount", m_CurrentCount);
}
