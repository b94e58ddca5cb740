/*
 * Picks a decision by scoring. _DoCaculate must run first, as it scores the children and stores
 * the index of the winner; GetDecisionResult then follows that index down and marks the active
 * node on the way.
 */
#include "battle/ai/tree/DecNode.h"

void DecNode::Clear() {
    SetActiveNode(nullptr);
    for (const auto& child : m_ChildNodeList) child->Clear();
}

int DecNode::_DoCaculate(const BevNodeInputParam&, BevNodeOutputParam&) {
    SetActiveNode(nullptr);
    return 0;
}

void DecNode::AddChildNode(std::unique_ptr<DecNode> child) {
    // Keeps child indices within m_Socre. A refused child is destroyed along with the argument.
    if (m_ChildNodeList.size() >= kMaxChildren) return;
    child->m_ParentNode = this;
    m_ChildNodeList.push_back(std::move(child));
}

void DecNode::SetActiveNode(DecNode* node) {
    for (DecNode* at = this; at; at = at->m_ParentNode) {
        // Every call shifts, even with the same node: setting null twice clears m_LastActiveNode
        // too.
        at->m_LastActiveNode = at->m_ActiveNode;
        at->m_ActiveNode = node;
    }
}

void DecNodePrioritySelector::Clear() {
    m_Socre.fill(0);
    m_CurrentSelectIndex = kMaxChildren;
    DecNode::Clear();
}

int DecNodePrioritySelector::_DoCaculate(const BevNodeInputParam& input,
                                         BevNodeOutputParam& output) {
    for (size_t i = 0; i < m_ChildNodeList.size(); ++i)
        m_Socre[i] = m_ChildNodeList[i]->_DoCaculate(input, output);
    // Ties go to the first. Unused slots hold 0, so two children scoring -3 and -1 lose to slot 2,
    // which GetDecisionResult turns into None.
    const auto best = std::ranges::max_element(m_Socre);
    m_CurrentSelectIndex = static_cast<size_t>(best - m_Socre.begin());
    return 0;
}

E_DecisionResult DecNodePrioritySelector::GetDecisionResult() {
    if (m_CurrentSelectIndex >= m_ChildNodeList.size()) return E_DecisionResult::e_DR_None;
    DecNode& chosen = *m_ChildNodeList[m_CurrentSelectIndex];
    // Done before asking the child, so that a deeper choice can overwrite this one in the
    // ancestors.
    chosen.SetActiveNode(&chosen);
    return chosen.GetDecisionResult();
}
