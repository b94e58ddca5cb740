#pragma once

#include "battle/skills/nodes/DrawingNode.h"

// Branches between different visuals of a skill. The choices of RandomNode and RandomPosNode differ
// between devices, so only drawing nodes may follow them.

class AvatarCompareDisplayNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mAvatarId1, 0);
    NODE_KEY(int, mAvatarId2, 0);
    NODE_KEY(int, mAvatarId3, 0);
    NODE_KEY(int, mAvatarId4, 0);
    NODE_KEY(int, mAvatarId5, 0);
    NODE_OUTPUT(mOutput);   // the caster wears one of these skins
    NODE_OUTPUT(mOutput1);  // the caster wears another skin
};

class AvatarCompareDisplayNode final : public DrawingNode<AvatarCompareDisplayNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class RandomNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mRandomType);  // empty: random; "attack": in turn
    NODE_KEY(int, mRandomMax, 0);        // number of outputs to choose from
    NODE_OUTPUT(mOutput0);
    NODE_OUTPUT(mOutput1);
    NODE_OUTPUT(mOutput2);
    NODE_OUTPUT(mOutput3);
};

class RandomNode final : public DrawingNode<RandomNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;

  private:
    void GoNex(int value);
    void RandomAttack();
};

class RandomPosNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mPosVarName);
    NODE_KEY(int, mMinRange, 0);
    NODE_KEY(int, mRange, 0);
    NODE_KEY(int, mNumber, 0);
    NODE_KEY(std::string, mOutVarName);
    NODE_OUTPUT(mPosOutput);  // for each position
};

/// Finds positions around a unit or position, at equal angles and random distances, the first
/// behind it.
class RandomPosNode final : public DrawingNode<RandomPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;

  private:
    void GenRandPos(const LogicVector3& center, const LogicVector3& facing);

    TList<LogicVector3> m_PosList;
};
