#pragma once

#include "battle/skills/flow/BaseNode.h"

class SwitchSkillToggleNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_OUTPUT(mOutput);
};

/// Switches the cast's skill to the other skill of its pair.
class SwitchSkillToggleNode final : public NodeOf<SwitchSkillToggleNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class ChangeAnimationNameNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mActorName);
    NODE_KEY(std::string, mSrcName);
    NODE_KEY(std::string, mTargetName);
    NODE_OUTPUT(mOutput);
};

/// Makes a unit play one animation in place of another. Runs until the cast ends.
class ChangeAnimationNameNode final : public NodeOf<ChangeAnimationNameNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnEnd() override;
    void State(StateVisitor&) const override {}

  private:
    void Replace(bool replaced) const;

    InstHandle<BattleActor> m_Actor;
};

class ActorUniqueNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);
    NODE_KEY(std::string, mActorName);  // a unit or a list of units
    NODE_OUTPUT(mOutput);
};

/// Lets each unit through once per phase and cast.
class ActorUniqueNode final : public NodeOf<ActorUniqueNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
