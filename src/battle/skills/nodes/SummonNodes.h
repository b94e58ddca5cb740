#pragma once

#include "battle/skills/flow/BaseNode.h"

class AircraftSpawnNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);
    // From the caster, as he faces.
    NODE_KEY(int, mOffsetX, 0);
    NODE_KEY(int, mOffsetY, 0);
    NODE_KEY(int, mOffsetZ, 0);
    NODE_OUTPUT(mOutput);
};

/// Calls the unit that a phase names to the caster's side: one for each node.
class AircraftSpawnNode final : public NodeOf<AircraftSpawnNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    /// False, with a line in the log, when no such unit can come.
    bool Summon(BattleActor& caster, int resID, int skillGroupID) const;
};

class OpDeadBodyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhaseId, 0);
    NODE_KEY(int, mDeadBodyCnt, 0);         // at most
    NODE_KEY(int, mDeadBodyTargetType, 0);  // SkillDeadbodyTargetType
    NODE_KEY(int, mSpecifiedResID, 0);      // above 0: bodies of this unit alone
    NODE_KEY(bool, mUseLevelSort, false);
    NODE_KEY(std::string, mOutHitName);  // the body's place
    NODE_OUTPUT(mOutput);                // for each body
};

/// Applies a phase to the dead bodies around the place that the cast aims at.
class OpDeadBodyNode final : public NodeOf<OpDeadBodyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    bool FindBody(const SkillRuntime& skill, int& bodyID) const;
};
