#pragma once

#include "battle/skills/flow/RuntimeFlow.h"

/// The graph of one cast, stepped once a logic frame.
///
/// A node can end its own flow. All nodes are then ended at once, and nothing starts any more; they
/// and the flow return to their pools when the outermost call into the flow is left.
class SkillRunTimeFlow final : public RuntimeFlowBase {
  public:
    void OnDestory() override;
    void OnStart(const RuntimeFlowParam& param, int seqIndex) override;
    bool StartExecute(const FlowTemplate& flowTemplate, int speed) override;
    bool ExecuteTemplateNode(const BaseNodeTemplate& node, const VarContainer& vars) override;
    /// Handles what SendFlowEvent() asked for.
    void OnUpdateEvent();
    void OnFixedUpdate(int tick);
    void SendFlowEvent(FlowEventType evtType) override;
    void SendFlowNodeEvent(FlowNodeEventType evtType, const FlowNodeEventParam& evtParam,
                           bool bSync) override;
    void OnEnd() override;
    /// Back to its pool.
    void OnRelease() override;

    bool IsFinished() const { return m_ActiveNodeList.Count() == 0; }
    SkillRuntime* GetSkillRuntime() const override { return m_OwnerSkillRuntime; }
    const TList<BaseNode*>& GetActiveNodeList() const { return m_ActiveNodeList; }
    void State(StateVisitor& visit) const;

  private:
    struct FlowNodeEventInput {
        FlowNodeEventType evtType{};
        FlowNodeEventParam evtParam;
    };
    class Call;

    void VarClean();
    void SetStartVars(const RuntimeFlowParam& param);
    void Deliver(const TList<FlowNodeEventInput>& events);
    void EndNode(BaseNode* node);
    void LeaveOutermostCall();

    TList<BaseNode*> m_ActiveNodeList;  // in the order in which they started
    SkillRuntime* m_OwnerSkillRuntime = nullptr;
    TList<FlowNodeEventInput> m_FlowNodeEventList;
    TList<FlowEventType> m_FlowEventList;
    uint16_t m_NodeInsIdCnt = 0;

    int m_Calls = 0;        // into this flow, one inside the other
    int m_StartDepth = 0;   // nodes whose start is still on the stack
    bool m_IsOpen = false;  // nodes may start
    bool m_IsReleased = false;
    TList<BaseNode*> m_EndedNodes;  // wait for the outermost call to return
};
