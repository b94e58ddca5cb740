#pragma once

#include "battle/skills/flow/NodeList.h"
#include "battle/skills/flow/RuntimeFlow.h"

/// The running graph of one cast, stepped once per logic frame.
///
/// A node can end its own flow. All nodes are then ended at once, including those that an ending
/// node starts; after that, no node starts. Nodes and flow return to their pools only when the
/// outermost call into the flow returns. Until then the nodes are in m_EndedNodes, so loops over
/// the active nodes must stop once the flow is closed.
class SkillRunTimeFlow final : public RuntimeFlowBase {
  public:
    void OnDestory() override { m_VarContainer.VarClean(); }
    void OnStart(const RuntimeFlowParam& param, int seqIndex) override;
    bool ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) override;
    /// Handles the events queued by SendFlowEvent().
    void OnUpdateEvent();
    void OnFixedUpdate(int tick);
    /// Returns in how many ms a step will do more than count time, unless the flow receives an
    /// event. Until then, CountTime() can replace any number of steps.
    int GetIdleTime() const;
    void CountTime(int time);
    void SendFlowEvent(FlowEventType evtType) override;
    void SendFlowNodeEvent(FlowNodeEventType evtType, const FlowNodeEventParam& evtParam,
                           bool bSync) override;
    void OnEnd() override;
    /// Returns the flow to its pool.
    void OnRelease() override;

    bool IsFinished() const { return m_ActiveNodeList.IsEmpty(); }
    SkillRuntime* GetSkillRuntime() const override { return m_OwnerSkillRuntime; }
    const NodeList& GetActiveNodeList() const { return m_ActiveNodeList; }
    void State(StateVisitor& visit) const;

  private:
    struct FlowNodeEventInput {
        FlowNodeEventType evtType{};
        FlowNodeEventParam evtParam;
    };
    class Call;
    class Delivery;

    /// False while the flow is ending, and when it loops without waiting, which ends it.
    bool IsNextRoundAllowed();
    void ReleaseEnded();

    enum class Phase { Closed, Open, Ending };

    SkillRuntime* m_OwnerSkillRuntime = nullptr;
    // Most casts only wait. The members read in every frame share one cache line.
    alignas(64) NodeList m_ActiveNodeList;  // in start order
    NodeList m_EndedNodes;                  // released when the outermost call returns
    TList<FlowNodeEventInput> m_FlowNodeEventList;
    int m_Calls = 0;                // nested calls into this flow
    int m_Rounds = 0;               // runs of the start node since the outermost call began
    Phase m_Phase = Phase::Closed;  // no node starts once it is Closed
    uint16_t m_NodeInsIdCnt = 0;
    bool m_IsFinishRequested = false;
    bool m_IsReleased = false;
};
