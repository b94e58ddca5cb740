#pragma once

#include "battle/skills/flow/NodeList.h"
#include "battle/skills/flow/RuntimeFlow.h"

/// The graph of one cast, stepped once a logic frame.
///
/// A node can end its own flow. All nodes are then ended at once, and nothing starts any more; they
/// and the flow return to their pools when the outermost call into the flow is left. Until then
/// they hang in another list, so whoever walks the active ones stops once the flow is closed.
class SkillRunTimeFlow final : public RuntimeFlowBase {
  public:
    void OnDestory() override { m_VarContainer.VarClean(); }
    void OnStart(const RuntimeFlowParam& param, int seqIndex) override;
    bool StartExecute(const FlowTemplate& flowTemplate, int speed) override;
    bool ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) override;
    /// Does what SendFlowEvent() asked for.
    void OnUpdateEvent();
    void OnFixedUpdate(int tick);
    /// In how many ms a step will do more than let the nodes count them, unless the flow is told
    /// something. Until then CountTime() does for any number of steps.
    int GetIdleTime() const;
    void CountTime(int time);
    void SendFlowEvent(FlowEventType evtType) override;
    void SendFlowNodeEvent(FlowNodeEventType evtType, const FlowNodeEventParam& evtParam,
                           bool bSync) override;
    void OnEnd() override;
    /// Back to its pool.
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

    /// False when the graph comes round to its start without ever waiting.
    bool IsNextRoundAllowed();
    void ReleaseEnded();

    enum class Phase { Closed, Open, Ending };

    SkillRuntime* m_OwnerSkillRuntime = nullptr;
    // Most casts only wait. What each frame reads of them fills one line of the cache.
    alignas(64) NodeList m_ActiveNodeList;  // in the order in which they started
    NodeList m_EndedNodes;                  // wait for the outermost call to return
    TList<FlowNodeEventInput> m_FlowNodeEventList;
    int m_Calls = 0;                // into this flow, one inside the other
    int m_Rounds = 0;               // starts of the start node since the outermost call
    Phase m_Phase = Phase::Closed;  // nodes start only before it is closed
    uint16_t m_NodeInsIdCnt = 0;
    bool m_IsFinishAsked = false;
    bool m_IsReleased = false;
};
