#pragma once

#include "battle/skills/flow/BaseNode.h"

// The simplest nodes: start, delay and end of a graph.

class StartNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mActorName);  // without effect
    NODE_OUTPUT(mOutput);
};

/// Where a graph starts. The next nodes have no variables of their own, but can read the flow's.
class StartNode final : public NodeOf<StartNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class DelayNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mDelayTime, 0);  // ms
    NODE_OUTPUT(mOutput);
};

class DelayNode final : public NodeOf<DelayNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    int mCacheTick = 0;
};

class SkillFlowFinishNodeTemplate : public BaseNodeTemplate {};

/// Ends the whole cast, before the flow's next step.
class SkillFlowFinishNode final : public NodeOf<SkillFlowFinishNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class DebugFlowNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbBreak, false);
};

/// With mbBreak, logs that the cast has reached this node.
class DebugFlowNode final : public NodeOf<DebugFlowNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class SkillStopDebugNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_OUTPUT(mOutput);
};

/// Ends its branch for debugging: the nodes linked after it do not run.
class SkillStopDebugNode final : public NodeOf<SkillStopDebugNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
