/*
 * Runs one display graph through the list of its active nodes. ExecuteTemplateNode() adds and
 * starts nodes, OnFixedUpdate() ticks them and retires the finished ones, and OnEnd() retires
 * whatever is left. A retired node is first ended and then released.
 */
#include "display/flow/DisplayRunTimeFlow.h"

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "foundation/LogUtils.h"

void DisplayRunTimeFlow::OnStart(const RuntimeFlowParam& param, int seqIndex) {
    RuntimeFlowBase::OnStart(param, seqIndex);
    m_ActiveNodeList.Clear();
    m_NodeInsIdCnt = 0;
    m_Rounds = 0;
    SetStartVars(param);
}

bool DisplayRunTimeFlow::ExecuteTemplateNode(const BaseNodeTemplate& node,
                                             const VarContainer& vars) {
    if (node.GetSkillNodeType() == SkillNodeType::NODE_LOGIC) {
        LogUtils::LogError("严重错误!RunTimeFlow显示模式执行了逻辑节点:{0}", node.mNodeName);
        return false;
    }
    // Only the start node is counted, so a graph that loops without waiting is cut off here. The
    // first round above the limit logs an error; later ones fail silently.
    if (&node == m_FlowTemplate->GetStartNodeTemplate() && ++m_Rounds > kMaxRounds) {
        if (m_Rounds == kMaxRounds + 1)
            LogUtils::LogError("DisplayRunTimeFlow comes back to its start without waiting:{0}",
                               GetFilePath());
        return false;
    }
    BaseNode* running = node.AllocNode();
    running->mRunFlow = this;
    running->mNodeInsId = ++m_NodeInsIdCnt;
    m_ActiveNodeList.Add(running);
    running->OnStart(vars);
    return true;
}

void DisplayRunTimeFlow::OnFixedUpdate(int tick) {
    if (m_Rounds <= kMaxRounds) m_Rounds = 0;  // above the limit it stays stopped
    for (int i = 0; i < m_ActiveNodeList.Count();) {
        BaseNode* node = m_ActiveNodeList[i];
        if (!node->IsFinished()) {
            node->OnFrameTick(tick);
            ++i;
            continue;
        }
        // Taken out first, so the list no longer holds the node while End() runs. The index stays,
        // because the next node has moved into this place.
        m_ActiveNodeList.RemoveAt(i);
        node->End();
        node->ReleaseNode();
    }
}

void DisplayRunTimeFlow::OnEnd() {
    for (BaseNode* node : m_ActiveNodeList) {
        node->End();
        node->ReleaseNode();
    }
    m_ActiveNodeList.Clear();
    RuntimeFlowBase::OnEnd();
}

void DisplayRunTimeFlow::OnRelease() {
    m_VarContainer.VarClean();
    m_FlowTemplate = nullptr;
}
