#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "battle/skills/nodes/NodeTypes.h"

class SetFlowVarNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(ESetVarMode, mEInSetVarMode, ESetVarMode::E_LOCAL_VAR);
    NODE_KEY(std::string, mInParam);
    NODE_KEY(ESetVarMode, mESetVarMode, ESetVarMode::E_LOCAL_VAR);
    NODE_KEY(std::string, mOutParam);
    NODE_OUTPUT(mOutput);
};

/// Copies a variable, for instance from the branch to the whole cast.
class SetFlowVarNode final : public NodeOf<SetFlowVarNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    void Copy();
};

class RepeatNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mIntervalTime, 0);  // ms
    NODE_KEY(int, mTotalTime, 0);     // ms; 0: until stopped
    NODE_KEY(std::string, mName);     // another node can stop it by this name
    NODE_OUTPUT(mIntervalOutput);
    NODE_OUTPUT(mOutput);
};

/// Fires at once and then at intervals.
class RepeatNode final : public NodeOf<RepeatNodeTemplate> {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    int mIntervalCnt = 0;  // ms
    int mTickCnt = 0;
};

class SetOtherNodeFinishNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mName);
    NODE_OUTPUT(mOutputFinish);
};

/// Finishes all running nodes of the given name at the cast's next step.
class SetOtherNodeFinishNode final : public NodeOf<SetOtherNodeFinishNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
