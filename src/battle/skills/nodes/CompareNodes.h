#pragma once

#include "battle/skills/flow/BaseNode.h"

// Branches by the state of a unit. They use no random numbers and change nothing.

/// Finds the unit of `mVarName` and fires the output that the template's Choose() returns. The
/// kinds differ only in their templates.
template <class NodeTemplate>
class CompareNode : public NodeOf<NodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) final;
    void State(StateVisitor&) const final {}
};

/// Three outputs: greater than, equal to, and less than a number.
class CompareNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mVarName);
    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutput1);
    NODE_OUTPUT(mOutput2);

  protected:
    const SocketOutput* OutputFor(int64_t value, int64_t limit) const {
        return value > limit ? &mOutput : value == limit ? &mOutput1 : &mOutput2;
    }
};

/// Two outputs: yes and no.
class DecideNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mVarName);
    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutput1);

  protected:
    const SocketOutput* OutputFor(bool yes) const { return yes ? &mOutput : &mOutput1; }
};

// Choose() returns null to fire no output. It logs an error if data is missing.

class HpCompareNodeTemplate : public CompareNodeTemplate {
  public:
    NODE_KEY(int, nHpType, 0);  // 0: absolute value; otherwise a share in 1/10000
    NODE_KEY(int, nHeroHp, 0);
    NODE_KEY(int, nOtherHp, 0);
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class HpCompareNode final : public CompareNode<HpCompareNodeTemplate> {};

/// Units have no magic points, so this always compares 0.
class MpCompareNodeTemplate : public CompareNodeTemplate {
  public:
    NODE_KEY(int, nHpType, 0);
    NODE_KEY(int, nHeroMp, 0);
    NODE_KEY(int, nOtherMp, 0);
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class MpCompareNode final : public CompareNode<MpCompareNodeTemplate> {};

class BuffCompareNodeTemplate : public DecideNodeTemplate {
  public:
    NODE_KEY(int, iBuffGroupID, 0);
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class BuffCompareNode final : public CompareNode<BuffCompareNodeTemplate> {};

class BuffLayerCompareNodeTemplate : public CompareNodeTemplate {
  public:
    NODE_KEY(int, iBuffGroupID, 0);
    NODE_KEY(int, iBuffLayer, 1);
    NODE_OUTPUT(mOutput3);  // the unit does not have the buff
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class BuffLayerCompareNode final : public CompareNode<BuffLayerCompareNodeTemplate> {};

class SkillEnergyCompareNodeTemplate : public CompareNodeTemplate {
  public:
    NODE_KEY(int, nCompareVal, 0);
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class SkillEnergyCompareNode final : public CompareNode<SkillEnergyCompareNodeTemplate> {};

class SkillPtCompareNodeTemplate : public CompareNodeTemplate {
  public:
    NODE_KEY(int, nSkillGroupId, 0);
    NODE_KEY(int, nCompareVal, 0);
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class SkillPtCompareNode final : public CompareNode<SkillPtCompareNodeTemplate> {};

class TargetTypeCompareNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mVarName);
    NODE_OUTPUT(mOutput);   // heroes
    NODE_OUTPUT(mOutput2);  // soldiers and miners
    NODE_OUTPUT(mOutput3);  // buildings
    NODE_OUTPUT(mOutput4);  // monsters
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class TargetTypeCompareNode final : public CompareNode<TargetTypeCompareNodeTemplate> {};

/// Does the unit move on the ground?
class ActorMoveTypeCompareNodeTemplate : public DecideNodeTemplate {
  public:
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class ActorMoveTypeCompareNode final : public CompareNode<ActorMoveTypeCompareNodeTemplate> {};

/// Is the unit the caster itself?
class SkillTargetCompareNodeTemplate : public DecideNodeTemplate {
  public:
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class SkillTargetCompareNode final : public CompareNode<SkillTargetCompareNodeTemplate> {};

/// Is the unit in the caster's legion?
class SkillTargetIFFCompareNodeTemplate : public DecideNodeTemplate {
  public:
    const SocketOutput* Choose(const RuntimeFlowBase& flow, const BattleActor& actor) const;
};
class SkillTargetIFFCompareNode final : public CompareNode<SkillTargetIFFCompareNodeTemplate> {};

class AvatarCompareNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mAvatarId1, 0);
    NODE_KEY(int, mAvatarId2, 0);
    NODE_KEY(int, mAvatarId3, 0);
    NODE_KEY(int, mAvatarId4, 0);
    NODE_KEY(int, mAvatarId5, 0);
    NODE_OUTPUT(mOutput);
    NODE_OUTPUT(mOutput1);
};

/// Does the caster wear one of these skins?
class AvatarCompareNode final : public NodeOf<AvatarCompareNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};

class CasterHasTargetNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_OUTPUT(mOutput1);  // yes
    NODE_OUTPUT(mOutput2);  // no
};

/// Does the caster's AI have a valid enemy as its target?
class CasterHasTargetNode final : public NodeOf<CasterHasTargetNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
