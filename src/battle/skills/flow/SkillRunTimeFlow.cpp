/*
 * Steps the nodes of one cast: a step first delivers the queued events, then ticks the active
 * nodes in start order and ends those that had already finished. Handlers and ticks can start
 * nodes, send events or end the flow while a loop is still running over the list. The functions in
 * which this can happen therefore hold a Call, and the count of nested calls decides when objects
 * go back to their pools. The phase decides whether nodes may still start.
 */
#include "battle/skills/flow/SkillRunTimeFlow.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "battle/skills/nodes/AttackNode.h"
#include "foundation/LogUtils.h"

namespace {

/// Drawing nodes may differ between devices, so they are left out of the flow's state.
bool IsDrawing(const BaseNodeTemplate& node) {
    return node.GetSkillNodeType() == SkillNodeType::NODE_GRAPHICS;
}

}  // namespace

/// Guards every call into the flow. The outermost releases ended nodes and, if asked, the flow.
class SkillRunTimeFlow::Call {
  public:
    explicit Call(SkillRunTimeFlow& flow) : m_Flow(flow) {
        // A nested call must not reset the count, or a graph that loops within one step would
        // never reach kMaxRounds.
        if (m_Flow.m_Calls++ == 0) m_Flow.m_Rounds = 0;
    }
    ~Call() {
        if (--m_Flow.m_Calls == 0 && (!m_Flow.m_EndedNodes.IsEmpty() || m_Flow.m_IsReleased))
            m_Flow.ReleaseEnded();
    }
    Call(const Call&) = delete;
    Call& operator=(const Call&) = delete;

  private:
    SkillRunTimeFlow& m_Flow;
};

/// Delivers events to nodes. A change of the cast's duration is passed on to its last AttackNode.
class SkillRunTimeFlow::Delivery {
  public:
    void Visit(BaseNode& node) {
        // A later AttackNode replaces an earlier one, so the last in start order remains.
        if (auto* attack = dynamic_cast<AttackNode*>(&node)) m_Attack = attack;
    }
    void Send(BaseNode& node, FlowNodeEventType type, const FlowNodeEventParam& param) {
        if (type != FlowNodeEventType::FLOWNODEEVENT_CHANGE_SKILL_DURATION)
            return node.OnFlowEventMsg(type, param);
        // Only the addressed node gets this event. Its answer goes to m_Out and is applied in
        // Finish(), after the loop over the nodes.
        if (node.GetNodeId() != param.nodeId) return;
        node.OnFlowEventMsg(type, param, m_Out);
        m_IsMatched = true;
    }
    void Finish() {
        if (m_Attack && m_IsMatched && !m_Attack->IsEnded())
            m_Attack->ChangeSkillDuration(m_Out.param1);
    }

  private:
    AttackNode* m_Attack = nullptr;
    FlowNodeEventOutParam m_Out;
    bool m_IsMatched = false;
};

void SkillRunTimeFlow::OnStart(const RuntimeFlowParam& param, int seqIndex) {
    RuntimeFlowBase::OnStart(param, seqIndex);
    m_OwnerSkillRuntime = param.skillRuntime;
    m_FlowNodeEventList.Clear();
    m_NodeInsIdCnt = 0;
    m_IsFinishRequested = false;
    m_IsReleased = false;
    // ExecuteTemplateNode() refuses nodes while the phase is Closed, so this must happen before
    // StartExecute().
    m_Phase = Phase::Open;
    SetStartVars(param);
}

bool SkillRunTimeFlow::ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) {
    if (m_Phase == Phase::Closed) return false;
    const Call call(*this);
    if (&node == m_FlowTemplate->GetStartNodeTemplate() && !IsNextRoundAllowed()) return false;
    BaseNode* running = node.AllocNode();
    running->mRunFlow = this;
    // Drawing nodes take no number, so the other nodes are numbered alike on devices that draw
    // differently.
    running->mNodeInsId = IsDrawing(node) ? 0 : ++m_NodeInsIdCnt;
    // Listed before it starts: if OnStart() ends the flow, this node must be ended and released
    // with the rest.
    m_ActiveNodeList.Add(running);
    running->OnStart(vars);
    return true;
}

bool SkillRunTimeFlow::IsNextRoundAllowed() {
    if (m_Phase == Phase::Ending) return false;  // looping while ending would never stop
    // Runs 1 to 100 pass, and run 101 ends the flow. A graph that waits comes back in a later
    // step, where the count starts again at 0.
    if (++m_Rounds <= kMaxRounds) return true;
    LogUtils::LogError("SkillRunTimeFlow comes back to its start without waiting:{0}",
                       GetFilePath());
    OnEnd();
    return false;
}

void SkillRunTimeFlow::OnUpdateEvent() {
    if (std::exchange(m_IsFinishRequested, false)) OnEnd();
}

void SkillRunTimeFlow::OnFixedUpdate(int tick) {
    const Call call(*this);
    if (m_FlowNodeEventList.Count() > 0) {
        Delivery delivery;
        for (BaseNode* node : m_ActiveNodeList) {
            if (m_Phase == Phase::Closed) break;
            if (node->IsFinished()) continue;
            delivery.Visit(*node);
            // The count is read again each time, so an event queued by a handler still reaches
            // this node and those after it.
            for (int k = 0; k < m_FlowNodeEventList.Count(); ++k) {
                const FlowNodeEventInput event = m_FlowNodeEventList[k];  // copy: the list may grow
                delivery.Send(*node, event.evtType, event.evtParam);
            }
        }
        delivery.Finish();
        m_FlowNodeEventList.Clear();
    }
    BaseNode* previous = nullptr;
    while (BaseNode* node = m_ActiveNodeList.After(previous)) {
        if (!node->IsFinished()) {
            node->OnFrameTick(tick);
            // A node that finishes during its own tick is passed over here and ended in the next
            // step. Until then GetIdleTime() returns 0.
            previous = node;
        } else {
            // Taken out before End(): if that ends the flow, OnEnd() would otherwise end this node
            // again and hand it to m_EndedNodes for a second release.
            m_ActiveNodeList.RemoveAfter(previous);
            node->End();
            node->ReleaseNode();
        }
        if (m_Phase == Phase::Closed) break;
    }
}

int SkillRunTimeFlow::GetIdleTime() const {
    if (IsFinished() || m_IsFinishRequested || m_FlowNodeEventList.Count() > 0) return 0;
    int idle = std::numeric_limits<int>::max();
    for (const BaseNode* node : m_ActiveNodeList) {
        if (node->IsFinished()) return 0;
        // The earliest node decides: with nodes due in 40 and 25 ms the flow is idle for 25.
        idle = std::min(idle, node->GetIdleTime());
        if (idle == 0) break;
    }
    return idle;
}

// Ticks the nodes without a Call and without looking at the phase, so the time must stay below
// GetIdleTime(). With 25 ms idle, 24 are only counted, while 25 would make a node act.
void SkillRunTimeFlow::CountTime(int time) {
    for (BaseNode* node : m_ActiveNodeList) node->OnFrameTick(time);
}

void SkillRunTimeFlow::SendFlowEvent(FlowEventType evtType) {
    if (evtType == FlowEventType::FLOWEVENT_FINISHFLOW) m_IsFinishRequested = true;
}

void SkillRunTimeFlow::SendFlowNodeEvent(FlowNodeEventType evtType,
                                         const FlowNodeEventParam& evtParam, bool bSync) {
    if (!bSync) return m_FlowNodeEventList.Add({evtType, evtParam});
    const Call call(*this);
    Delivery delivery;
    for (BaseNode* node : m_ActiveNodeList) {
        if (m_Phase == Phase::Closed) break;
        if (node->IsFinished()) continue;
        delivery.Visit(*node);
        delivery.Send(*node, evtType, evtParam);
    }
    delivery.Finish();
}

void SkillRunTimeFlow::OnEnd() {
    // Ignores a second call, also one that comes from a node being ended in the loop below.
    if (m_Phase != Phase::Open) return;
    const Call call(*this);
    m_Phase = Phase::Ending;
    // Nodes started by End() join the end of the list, so this loop reaches them too.
    for (BaseNode* node : m_ActiveNodeList) node->End();
    // The nodes only change lists, since one of them may be the caller of this function.
    m_EndedNodes.Append(m_ActiveNodeList);
    m_Phase = Phase::Closed;
    // Comes last, so that nodes can still read the sequence index while they end.
    RuntimeFlowBase::OnEnd();
}

void SkillRunTimeFlow::OnRelease() {
    const Call call(*this);
    // Only a mark. The flow is released when the outermost Call ends, which is the one above if
    // nothing else is running.
    m_IsReleased = true;
}

void SkillRunTimeFlow::ReleaseEnded() {
    while (BaseNode* node = m_EndedNodes.First()) {
        m_EndedNodes.RemoveAfter(nullptr);
        node->ReleaseNode();
    }
    if (!std::exchange(m_IsReleased, false)) return;
    m_OwnerSkillRuntime = nullptr;
    m_FlowTemplate = nullptr;
    m_VarContainer.VarClean();
    // Must stay the last statement: from here on the object belongs to the pool.
    BattleObjectPoolMgr::Inst->Free(this);
}

void SkillRunTimeFlow::State(StateVisitor& visit) const {
    visit("m_FilePath", GetFilePath());
    visit("m_Speed", m_Speed);
    visit("m_VarContainer", m_VarContainer);
    visit("m_Phase", m_Phase);
    visit("m_NodeInsIdCnt", m_NodeInsIdCnt);
    visit("m_IsFinishRequested", m_IsFinishRequested);
    for (const auto& [type, param] : m_FlowNodeEventList) {
        visit("event", type);
        visit("templateNodeName", param.templateNodeName);
        visit("param1", param.param1);
        visit("param_pos", param.param_pos);
        visit("param_dir", param.param_dir);
        visit("targetActor", param.targetActor);
    }
    int index = 0;
    for (const BaseNode* node : m_ActiveNodeList) {
        // Skipped before the index is increased, so the remaining nodes have the same index
        // whatever is drawn.
        if (IsDrawing(*node->GetTemplateNode())) continue;
        visit.Begin("m_ActiveNodeList", index++);
        node->StateOfAll(visit);
        visit.End();
    }
}
