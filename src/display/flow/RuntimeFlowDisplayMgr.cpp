/*
 * Starts, updates and stops display nodes, which it borrows from DisplayNodePools and gives back
 * after their run. The list holds the running nodes by ascending number, and lookups rely on that
 * order. OnInit() must come first, since without pools no command starts.
 */
#include "display/flow/RuntimeFlowDisplayMgr.h"

#include <algorithm>

#include "display/flow/DisplayNodePools.h"
#include "foundation/LogUtils.h"

RuntimeFlowDisplayMgr::RuntimeFlowDisplayMgr() = default;
// Defined here because unique_ptr needs the complete DisplayNodePools to delete it, and the header
// only declares that class.
RuntimeFlowDisplayMgr::~RuntimeFlowDisplayMgr() = default;

void RuntimeFlowDisplayMgr::OnInit() {
    m_Pools = std::make_unique<DisplayNodePools>();
    m_NextInsID = 0;
}

void RuntimeFlowDisplayMgr::OnUnInit() {
    // Must precede the reset, as stopping a node returns it to the pools.
    StopAll();
    m_NextInsID = 0;
    m_Pools.reset();
}

int RuntimeFlowDisplayMgr::ExecuteDisplayFlow(const RTFlowDisplayCmdInput& input) {
    RTFlowDisplayNode* node = m_Pools ? m_Pools->Alloc(input.cmdId) : nullptr;
    if (!node) {
        LogUtils::LogError("ExecuteDisplayFlownotfind:{0}", input.cmdId);
        return 0;
    }
    const int id = ++m_NextInsID;
    // Appending growing numbers keeps the list sorted.
    m_RTFlowNodeList.push_back({id, input.cmdId, node});
    node->Start(id, DisplayNodePools::RulesOf(input.cmdId), input);
    return id;
}

/// Nodes that ended by themselves are removed in the next frame.
void RuntimeFlowDisplayMgr::OnUpdate(float elaspedTime) {
    std::erase_if(m_RTFlowNodeList, [this](const Running& running) {
        if (running.node->IsFinished()) m_Pools->Free(running.cmd, running.node);
        return running.node->IsFinished();
    });
    // Uses an index because a push_back during an update would invalidate iterators.
    for (size_t i = 0; i < m_RTFlowNodeList.size(); ++i)
        m_RTFlowNodeList[i].node->Update(elaspedTime);
}

void RuntimeFlowDisplayMgr::OnLateUpdate() {
    // Nodes that ended during OnUpdate() are still listed here.
    for (size_t i = 0; i < m_RTFlowNodeList.size(); ++i)
        if (!m_RTFlowNodeList[i].node->IsFinished()) m_RTFlowNodeList[i].node->OnLateUpdate();
}

void RuntimeFlowDisplayMgr::StopDisplayFlow(int id) {
    const auto found = FindRunning(id);
    if (found == m_RTFlowNodeList.end()) return;
    const Running running = *found;
    // Removed before End(), so a repeated stop of this number during End() finds nothing and the
    // node is freed once.
    m_RTFlowNodeList.erase(found);
    running.node->End();
    m_Pools->Free(running.cmd, running.node);
}

void RuntimeFlowDisplayMgr::StopAll() {
    while (!m_RTFlowNodeList.empty()) StopDisplayFlow(m_RTFlowNodeList.front().id);
}

std::vector<RuntimeFlowDisplayMgr::Running>::iterator RuntimeFlowDisplayMgr::FindRunning(int id) {
    // With 2, 5 and 9 running, a search for 6 lands on 9, so the number has to be compared as
    // well.
    const auto found = std::ranges::lower_bound(m_RTFlowNodeList, id, {}, &Running::id);
    return found != m_RTFlowNodeList.end() && found->id == id ? found : m_RTFlowNodeList.end();
}

RTFlowDisplayNode* RuntimeFlowDisplayMgr::Find(int id) {
    const auto found = FindRunning(id);
    return found == m_RTFlowNodeList.end() ? nullptr : found->node;
}
