/*
 * Provides what behaviour tree nodes share: ownership of children, the condition check before
 * _DoEvaluate, and the record of the active action. A terminal node turns ticks into an enter,
 * execute and exit cycle and reports itself through SetActiveNode(), so its ancestors know which
 * action runs. Normal endings and interruptions both go through End().
 */
#include "battle/ai/tree/BevNode.h"

#include "base/StateVisitor.h"

void BevNode::Clear() {
    SetActiveNode(nullptr);
    for (const auto& child : m_Setup->children) child->Clear();
}

bool BevNode::Evaluate(const BevNodeInputParam& input) {
    // BevNodePrioritySelector does these two steps itself, with its condition list and
    // EvaluateBelow(), so a change here must be matched there.
    return (!m_HasPrecondition || GetNodePrecondition()->ExternalCondition(input)) &&
           _DoEvaluate(input);
}

BevRunningStatus BevNode::_DoTick(const BevNodeInputParam&, BevNodeOutputParam&) {
    return BevRunningStatus::k_BRS_Finish;
}

BevNode* BevNode::AddChildNode(std::unique_ptr<BevNode> child) {
    // A rejected child is destroyed with the argument. The limit also bounds the fixed arrays of
    // the composites and keeps kNoChild, 20, from being a real index.
    if (ChildCount() == kMaxChildren) return this;
    child->m_ParentNode = this;
    m_Setup->children.push_back(std::move(child));
    ++m_ChildCount;
    return this;
}

BevNode* BevNode::SetNodePrecondition(BevCondPtr precondition) {
    // Read before the move, which empties the pointer.
    m_HasPrecondition = precondition != nullptr;
    m_Setup->precondition = std::move(precondition);
    return this;
}

BevNode* BevNode::SetDebugName(std::string name) {
    m_Setup->debugName = std::move(name);
    return this;
}

void BevNode::SetActiveNode(BevNode* node) {
    for (BevNode* above = this; above; above = above->m_ParentNode) {
        above->m_LastActiveNode = above->m_ActiveNode;
        above->m_ActiveNode = node;
    }
}

void BevNode::State(StateVisitor& visit) const {
    visit("isActive", m_ActiveNode != nullptr);
    NodeState(visit);
    if (m_HasPrecondition) GetNodePrecondition()->State(visit);
    for (int i = 0; i < m_ChildCount; ++i) {
        visit.Begin("m_ChildNodeList", i);
        Child(i).State(visit);
        visit.End();
    }
}

void BevNodeTerminal::Clear() {
    m_Status = E_TerminalNodeStaus::k_TNS_Ready;
    m_bNeedExit = false;
    BevNode::Clear();
}

bool BevNodeTerminal::Evaluate(const BevNodeInputParam& input) {
    return m_ActiveNode == this || BevNode::Evaluate(input);
}

BevRunningStatus BevNodeTerminal::_DoExecute(const BevNodeInputParam&, BevNodeOutputParam&) {
    return BevRunningStatus::k_BRS_Finish;
}

BevRunningStatus BevNodeTerminal::_DoTick(const BevNodeInputParam& input,
                                          BevNodeOutputParam& output) {
    if (m_Status == E_TerminalNodeStaus::k_TNS_Ready) {
        _DoEnter(input);
        m_bNeedExit = true;
        m_Status = E_TerminalNodeStaus::k_TNS_Running;
        SetActiveNode(this);
    }
    const BevRunningStatus result = _DoExecute(input, output);
    // Repeated after each execution because actions under a parallel node share ancestors, and a
    // sibling that ended has set their active node to null.
    SetActiveNode(this);
    const bool isOver = result == BevRunningStatus::k_BRS_Finish ||
                        result <= BevRunningStatus::k_BRS_ERROR_Transition;
    if (!isOver) return result;
    End(input, result);
    return result;
}

void BevNodeTerminal::_DoTransition(const BevNodeInputParam& input) {
    End(input, BevRunningStatus::k_BRS_ERROR_Transition);
}

void BevNodeTerminal::End(const BevNodeInputParam& input, BevRunningStatus exitStatus) {
    // False when the action has not been entered, so interrupting an idle action does not call
    // _DoExit. The exit runs before the reset, while the action still counts as running.
    if (m_bNeedExit) _DoExit(input, exitStatus);
    m_Status = E_TerminalNodeStaus::k_TNS_Ready;
    m_bNeedExit = false;
    SetActiveNode(nullptr);
}

void BevNodeTerminal::NodeState(StateVisitor& visit) const {
    visit("m_Status", m_Status);
    visit("m_bNeedExit", m_bNeedExit);
    ActionState(visit);
}
