#pragma once

#include "battle/skills/flow/BaseNode.h"

class ProbabilityExtCastSkillNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mExtCasteDelayTime, 0);  // ms
    NODE_KEY(bool, mBCastByBuff, false);   // decided by a buff and mProbability, not by perks
    NODE_KEY(int, mBuffGroupID, 0);        // the caster must have given this buff to itself
    NODE_KEY(int, mProbability, 0);        // 1/10000
    NODE_OUTPUT(mOutput);
};

/// Fires its output once and, with some probability, a second time after a delay.
class ProbabilityExtCastSkillNode final : public NodeOf<ProbabilityExtCastSkillNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void OnFrameTick(int tick) override;
    void State(StateVisitor& visit) const override;

  private:
    bool RollExtraCast(BattleActor& caster) const;

    int mTimeCount = 0;  // ms
};

class DynamicQianyaoNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(bool, mbSkillEndNotify, false);  // also ends the cast
    NODE_OUTPUT(mOutput);
};

/// Ends a fore-swing that has no fixed length.
class DynamicQianyaoNode final : public NodeOf<DynamicQianyaoNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}
};
