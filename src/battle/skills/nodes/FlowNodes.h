#pragma once

#include "battle/skills/flow/BaseNode.h"

// The simplest nodes: where a graph begins, waits and ends.

class StartNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mActorName);  // for the editor
    NODE_OUTPUT(mOutput);
};

/// Where a graph begins. What follows begins without variables of its own and finds those of the
/// flow.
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

/// Ends the whole cast before its next step.
class SkillFlowFinishNode final : public NodeOf<SkillFlowFinishNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class DebugFlowNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbBreak, false);
};

/// Tells developers that the cast came by.
class DebugFlowNode final : public NodeOf<DebugFlowNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class SkillStopDebugNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_OUTPUT(mOutput);
};

/// Ends its branch: what is linked behind it does not run.
class SkillStopDebugNode final : public NodeOf<SkillStopDebugNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
