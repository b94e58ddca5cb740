#pragma once

#include "battle/skills/flow/BaseNode.h"
#include "tables/battle/Attributes.h"

// Chance. Each kind draws exactly as often as it says, whatever comes of it.

/// Draws for a round of a loop against an attribute of the cast's skill and of all skills of a
/// kind. Only what lies above 10000 for each round before counts. No draw, and false, without a
/// cast.
bool DrawSkillChance(const RuntimeFlowBase& flow, int round, SkillDescType kind,
                     ResSkillAttrType attribute);

class ProbRandomNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mRandomType);  // without effect
    NODE_KEY(int, mRandom, 0);           // 1/10000; only whole per cents count
    NODE_KEY(int, mRandomMax, 0);        // the last output that can be drawn
    NODE_OUTPUT(mOutput0);
    NODE_OUTPUT(mOutput1);
    NODE_OUTPUT(mOutput2);
    NODE_OUTPUT(mOutput3);
    NODE_OUTPUT(mOutput4);
    NODE_OUTPUT(mOutput5);
    NODE_OUTPUT(mNoHitOutput);
};

/// One draw whether it hits, and one more for the output if it does.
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

/// The same within a loop.
class AttrProbTriggerEventNode final : public NodeOf<AttrProbTriggerEventNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class NormalAtkCritRandomNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mVarName);
    NODE_OUTPUT(mOutput);   // critical
    NODE_OUTPUT(mOutput1);  // not
};

/// Asks whether the cast is critical, and draws nothing.
class NormalAtkCritRandomNode final : public NodeOf<NormalAtkCritRandomNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
