#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "tables/battle/Attributes.h"

// Random branches. Do not change how often a node draws: every draw changes all later ones.

/// Draws whether a round of a loop succeeds. The chance is an attribute of the cast's skill plus
/// that of all skills of a kind; each earlier round uses up 10000 of it. Returns false without
/// drawing when there is no cast.
bool RollSkillChance(const RuntimeFlowBase& flow, int round, SkillDescType kind,
                     ResSkillAttrType attribute);

class ProbRandomNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mRandomType);  // without effect
    NODE_KEY(int, mRandom, 0);           // 1/10000, rounded down to whole per cent
    NODE_KEY(int, mRandomMax, 0);        // index of the last output that can be drawn
    NODE_OUTPUT(mOutput0);
    NODE_OUTPUT(mOutput1);
    NODE_OUTPUT(mOutput2);
    NODE_OUTPUT(mOutput3);
    NODE_OUTPUT(mOutput4);
    NODE_OUTPUT(mOutput5);
    NODE_OUTPUT(mNoHitOutput);
};

/// Draws whether to fire one of the numbered outputs and, if so, which one.
class ProbRandomNode final : public NodeOf<ProbRandomNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class SingleAttrProbTriggerNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(SkillDescType, mResSkillDescType);
    NODE_KEY(ResSkillAttrType, mResSkillAttrType);
    NODE_OUTPUT(mSuccessOutput);
};

/// Fires its output when RollSkillChance() succeeds.
class SingleAttrProbTriggerNode final : public NodeOf<SingleAttrProbTriggerNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class AttrProbTriggerEventNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(SkillDescType, mResSkillDescType);
    NODE_KEY(ResSkillAttrType, mResSkillAttrType);
    NODE_OUTPUT(mSuccessOutput);
};

/// The same within a loop, for the current round.
class AttrProbTriggerEventNode final : public NodeOf<AttrProbTriggerEventNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class NormalAtkCritRandomNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mVarName);
    NODE_OUTPUT(mOutput);   // critical
    NODE_OUTPUT(mOutput1);  // not critical
};

/// Branches by whether the whole cast is critical. None ever is, so this always fires mOutput1.
class NormalAtkCritRandomNode final : public NodeOf<NormalAtkCritRandomNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
