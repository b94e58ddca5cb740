#pragma once

#include "battle/skills/flow/BaseNode.h"

class TargetListSortNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(std::string, mInputParamName);  // a list of units, or a unit
    NODE_KEY(std::string, mOutParamName);
    // How to choose. All methods that are set run one after another.
    NODE_KEY(bool, mUseLevelSort, false);
    NODE_KEY(bool, mUseHpSort, false);
    NODE_KEY(bool, mUseLoopIndex, false);  // the unit at the loop index, counted from the nearest
    NODE_KEY(bool, mUseRandomIndex, false);
    NODE_KEY(int, mSortParam1, 0);  // maximum level; by health: below 0, the weakest first
    NODE_KEY(int, mSortOutCnt, 1);  // maximum number of units, by level and by health
    NODE_OUTPUT(mOutput);           // for each chosen unit
};

/// Chooses units from a list.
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
