#pragma once

#include "battle/skills/flow/BaseNode.h"

class TargetListSortNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mInputParamName);  // units, or one
    NODE_KEY(std::string, mOutParamName);
    // How to choose; each that is set has its turn.
    NODE_KEY(bool, mUseLevelSort, false);
    NODE_KEY(bool, mUseHpSort, false);
    NODE_KEY(bool, mUseLoopIndex, false);  // the loop's number counts from the nearest
    NODE_KEY(bool, mUseRandomIndex, false);
    NODE_KEY(int, mSortParam1, 0);  // the highest level; for health: below 0 the weakest first
    NODE_KEY(int, mSortOutCnt, 1);  // at most, by level and by health
    NODE_OUTPUT(mOutput);           // for each that is chosen
};

/// Chooses some out of a list of units.
class TargetListSortNode final : public NodeOf<TargetListSortNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    void SendByLevel();
    void SendByHp();
    void SendByLoopIndex();
    void SendByChance();
    void Send(int index);

    TList<BattleActor*> m_TargetList;
};
