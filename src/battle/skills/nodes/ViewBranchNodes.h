#pragma once

#include "battle/skills/nodes/DrawingNode.h"

// Which of several looks a skill takes. What the last two choose differs between devices, so only
// nodes that draw may stand behind them.

class AvatarCompareDisplayNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mAvatarId1, 0);
    NODE_KEY(int, mAvatarId2, 0);
    NODE_KEY(int, mAvatarId3, 0);
    NODE_KEY(int, mAvatarId4, 0);
    NODE_KEY(int, mAvatarId5, 0);
    NODE_OUTPUT(mOutput);   // the caster wears one of these skins
    NODE_OUTPUT(mOutput1);  // he wears another
};

class AvatarCompareDisplayNode final : public DrawingNode<AvatarCompareDisplayNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
};

class RandomNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mRandomType);  // empty: by chance; "attack": one after the other
    NODE_KEY(int, mRandomMax, 0);        // from so many outputs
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
    NODE_OUTPUT(mPosOutput);  // for each place
};

/// Places around another one, at equal angles and by chance near or far. The first lies behind the
/// unit that stands there.
class RandomPosNode final : public DrawingNode<RandomPosNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;

  private:
    void GenRandPos(const LogicVector3& center, const LogicVector3& facing);

    TList<LogicVector3> m_PosList;
};
