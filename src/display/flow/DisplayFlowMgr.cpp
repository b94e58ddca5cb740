/*
 * Starts display graphs on pooled objects, steps them once per frame and returns them to the pool.
 * A graph that runs out of nodes, or is ended by StopFlow(), stays in the list until the next
 * FrameTick() finds it finished.
 */
#include "display/flow/DisplayFlowMgr.h"

#include "battle/skills/flow/FlowTemplate.h"
#include "foundation/LogUtils.h"

DisplayFlowMgr::DisplayFlowMgr() {
    m_Pool.PreInst(40, 20);
}

void DisplayFlowMgr::Uninit() {
    for (DisplayRunTimeFlow* flow : m_RunTimeFlowList) {
        flow->OnEnd();
        Release(flow);
    }
    m_RunTimeFlowList.Clear();
}

void DisplayFlowMgr::Release(DisplayRunTimeFlow* flow) {
    flow->OnRelease();
    m_Pool.Free(flow);
}

int DisplayFlowMgr::ExecuteFlow(const std::string& flow, const RuntimeFlowParam& param) {
    if (flow.empty()) return 0;
    const FlowTemplate* graph = FlowTemplateMgr::GetFlowTemplate(flow);
    if (!graph) {
        LogUtils::LogError("ExecuteFlow(),can not find flow:", flow);
        return 0;
    }
    const int index = ++m_NextIndex;
    DisplayRunTimeFlow* running = m_Pool.Alloc();
    // OnStart() clears the node list and the counters, so it must come before the graph runs its
    // first nodes.
    running->OnStart(param, index);
    if (running->StartExecute(*graph, param.speed)) {
        m_RunTimeFlowList.Add(running);
        return index;
    }
    running->OnEnd();
    Release(running);
    return 0;
}

void DisplayFlowMgr::FrameTick(int tick) {
    for (int i = 0; i < m_RunTimeFlowList.Count();) {
        DisplayRunTimeFlow* flow = m_RunTimeFlowList[i];
        if (!flow->IsFinished()) {
            flow->OnFixedUpdate(tick);
            ++i;
            continue;
        }
        m_RunTimeFlowList.RemoveAt(i);
        Release(flow);
    }
}

void DisplayFlowMgr::StopFlow(int seqIndex) {
    if (seqIndex < 1) return;
    // OnEnd() empties the node list of the graph, which makes IsFinished() true; FrameTick() then
    // removes and releases it.
    for (DisplayRunTimeFlow* flow : m_RunTimeFlowList)
        if (flow->GetSeqIndex() == seqIndex) return flow->OnEnd();
}
