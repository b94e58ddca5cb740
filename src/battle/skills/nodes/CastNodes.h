#pragma once

#include "battle/skills/flow/BaseNode.h"

class ProbabilityExtCastSkillNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mExtCasteDelayTime, 0);  // ms
    NODE_KEY(bool, mBCastByBuff, false);   // a buff and chance decide, not the perks
    NODE_KEY(int, mBuffGroupID, 0);        // which the caster must have given himself
    NODE_KEY(int, mProbability, 0);        // 1/10000
    NODE_OUTPUT(mOutput);
};

/// Runs what follows once and, when the caster is lucky, once more.
class ProbabilityExtCastSkillNode final : public NodeOf<ProbabilityExtCastSkillNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    bool IsLucky(BattleActor& caster) const;

    int mTimeCount = 0;  // ms
};

class DynamicQianyaoNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbSkillEndNotify, false);  // ends the cast, too
    NODE_OUTPUT(mOutput);
};

/// Ends a fore-swing that has no time of its own.
class DynamicQianyaoNode final : public NodeOf<DynamicQianyaoNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
