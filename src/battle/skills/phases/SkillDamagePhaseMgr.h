#pragma once

#include "battle/Names.h"
#include "battle/skills/phases/PhaseSearch.h"

/// The two halves of a phase: who is in its area, and what it does to one of them.
class SkillDamagePhaseMgr {
  public:
    /// Adds the phase's targets to the list, in the order in which the map finds them. Without a
    /// skill, for buffs, the area never grows and it does not matter whom the skill may attack.
    void DoSearchTarget(const SkillDataCopy* skillDataCopy,
                        const ResSkillPhaseDescExport& resSkillPhaseDesc, BattleActor* owner,
                        const PhaseSearch& search, TList<BattleActor*>& targetList);
    void DoSearchSkillField(const ResSkillPhaseDescExport& resSkillPhaseDesc, BattleActor* owner,
                            const PhaseSearch& search, TList<SkillField*>& targetList);
    /// False when the target is none for this phase.
    bool DoEffect(const SkillEffectInParam& input, SkillEffectOutParam& outParam);
    void DoEffect_DeadBody(const SkillDataCopy* skillDataCopy,
                           const ResSkillPhaseDescExport& resSkillPhaseDesc, BattleActor* owner,
                           int iDeadBodyObjectID);

    /// Lists the living units of the few kinds of targets that are found by team and not on the
    /// map. False for all others.
    static bool ListTeams(SkillTargetType type, BattleActor* owner, BattleActor* target,
                          TList<BattleActor*>& targetList);
    /// Whom a search on the map takes into account.
    static TeamLegionType SearchedLegions(SkillTargetType type);

  private:
    void FindInArea(const ResSkillPhaseDescExport& phase, BattleActor* owner,
                    const PhaseSearch& search, TList<BattleActor*>& targetList);
};
