#pragma once

#include "battle/skills/flow/BaseNode.h"

class BuffPeriodCompareNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mVarName);
    NODE_KEY(int, iBuffGroupID, 0);
    NODE_KEY(int, iTimeout, 0);  // ms
    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutputTimeout);
};

/// Waits until a unit has a buff, or until the timeout.
class BuffPeriodCompareNode final : public NodeOf<BuffPeriodCompareNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    bool HasBuff() const;

    InstHandle<BattleActor> mTargetActor;
    int mTimeCounter = 0;  // ms
};

class BuffEventFeedBackNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, iTimeout, 0);  // ms
    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutputTimeout);
};

/// Waits until a buff given by the skill reports back, or until the timeout.
class BuffEventFeedBackNode final : public NodeOf<BuffEventFeedBackNodeTemplate> {
  public:
    using BaseNode::OnFlowEventMsg;

    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void OnFlowEventMsg(FlowNodeEventType type, const FlowNodeEventParam& param) override;
    void State(StateVisitor& visit) const override;

  private:
    int mTimeCounter = 0;  // ms
    bool m_bTrigger = false;
};
