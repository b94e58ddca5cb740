#pragma once

#include "battle/skills/flow/BaseNode.h"

class AircraftSpawnNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhase, 0);
    // Offset from the caster, relative to its facing.
    NODE_KEY(int, mOffsetX, 0);
    NODE_KEY(int, mOffsetY, 0);
    NODE_KEY(int, mOffsetZ, 0);
    NODE_OUTPUT(mOutput);
};

/// Summons one unit beside the caster: the one that the phase names.
class AircraftSpawnNode final : public NodeOf<AircraftSpawnNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    /// Logs an error and returns false when the caster has no team or the unit type is unknown.
    bool Summon(BattleActor& caster, int resID, int skillGroupID) const;
};

class OpDeadBodyNodeTemplate : public BaseNodeTemplate {
  public:
    NODE_KEY(int, mPhaseId, 0);
    NODE_KEY(int, mDeadBodyCnt, 0);         // maximum number
    NODE_KEY(int, mDeadBodyTargetType, 0);  // SkillDeadbodyTargetType
    NODE_KEY(int, mSpecifiedResID, 0);      // above 0: only bodies of this unit type
    NODE_KEY(bool, mUseLevelSort, false);
    NODE_KEY(std::string, mOutHitName);  // receives the body's position
    NODE_OUTPUT(mOutput);                // for each body
};

/// Applies a phase to the dead bodies around the position that the cast aims at.
class OpDeadBodyNode final : public NodeOf<OpDeadBodyNodeTemplate> {
  public:
    void OnStart(const VarContainer& vars) override;
    void State(StateVisitor&) const override {}

  private:
    bool FindBody(const SkillRuntime& skill, int& bodyID) const;
};
