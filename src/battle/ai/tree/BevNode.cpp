#include "battle/ai/tree/BevNode.h"

#include "base/StateVisitor.h"

void BevNode::Clear() {
    SetActiveNode(nullptr);
    for (const ChildNode& child : m_ChildNodeList) child.node->Clear();
}

bool BevNode::Evaluate(const BevNodeInputParam& input) {
    return (!m_NodePrecondition || m_NodePrecondition->ExternalCondition(input)) &&
           _DoEvaluate(input);
}

BevRunningStatus BevNode::_DoTick(const BevNodeInputParam&, BevNodeOutputParam&) {
    return BevRunningStatus::k_BRS_Finish;
}

BevNode* BevNode::AddChildNode(std::unique_ptr<BevNode> child) {
    if (ChildCount() == kMaxChildren) return this;
    child->m_ParentNode = this;
    BevNodePrecondition* condition = child->m_NodePrecondition.get();
    m_ChildNodeList.push_back({std::move(child), condition});
    return this;
}

BevNode* BevNode::SetNodePrecondition(BevCondPtr precondition) {
    m_NodePrecondition = std::move(precondition);
    return this;
}

BevNode* BevNode::SetDebugName(std::string name) {
    mz_DebugName = std::move(name);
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
    KeptState(visit);
    if (m_NodePrecondition) m_NodePrecondition->State(visit);
    for (size_t i = 0; i < m_ChildNodeList.size(); ++i) {
        visit.Begin("m_ChildNodeList", static_cast<int>(i));
        m_ChildNodeList[i].node->State(visit);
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
    if (m_bNeedExit) _DoExit(input, exitStatus);
    m_Status = E_TerminalNodeStaus::k_TNS_Ready;
    m_bNeedExit = false;
    SetActiveNode(nullptr);
}

void BevNodeTerminal::KeptState(StateVisitor& visit) const {
    visit("m_Status", m_Status);
    ActionState(visit);
}
