#pragma once

#include "battle/Fwd.h"
#include "battle/skills/phases/PhaseSearch.h"

/// Searches the targets of a phase, and applies its effects to a target.
class SkillDamagePhaseMgr {
  public:
    /// Fills an empty list with the phase's targets, in map order. `skillDataCopy` is null for
    /// buffs: the types of units that a skill may attack are then not checked.
    void DoSearchTarget(const SkillDataCopy* skillDataCopy,
                        const ResSkillPhaseDescExport& resSkillPhaseDesc, BattleActor* owner,
                        const PhaseSearch& search, TList<BattleActor*>& targetList);
    void DoSearchSkillField(const ResSkillPhaseDescExport& resSkillPhaseDesc, BattleActor* owner,
                            const PhaseSearch& search, TList<SkillField*>& targetList);
    /// Returns false when the target is not valid for this phase.
    bool DoEffect(const SkillEffectInParam& input, SkillEffectOutParam& outParam);
    void DoEffect_DeadBody(const SkillDataCopy* skillDataCopy,
                           const ResSkillPhaseDescExport& resSkillPhaseDesc, BattleActor* owner,
                           int iDeadBodyObjectID);

    /// Lists the living units of the few target types that are found by team instead of on the map.
    /// Returns false for all other types.
    static bool ListTeamMembers(SkillTargetType type, BattleActor* owner, BattleActor* target,
                                TList<BattleActor*>& targetList);
    /// Returns the legions that a search on the map includes.
    static TeamLegionType SearchedLegions(SkillTargetType type);

  private:
    void FindInArea(const ResSkillPhaseDescExport& phase, BattleActor* owner,
                    const PhaseSearch& search, TList<BattleActor*>& targetList);
};
