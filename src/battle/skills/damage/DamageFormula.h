#pragma once

#include "battle/Fwd.h"

/// Calculates the damage of a physical hit from the attacker's attack, the attributes of both
/// sides, the skill's element, the state of the fight and battle perks.
class DamageFormula {
  public:
    /// Returns the damage before shields. May draw random numbers and heal the attacker.
    static int GetDamage(const Hit& hit, const DamageCalcInputParam& input,
                         const ResSkillEffectExport& effect);
    /// Returns the effect's share of the attack in 1/10000, which a perk can change.
    static int GetDamageAdd(const ResSkillPhaseDescExport& phase,
                            const ResSkillEffectExport& effect, BattleActor* attacker,
                            BattleActor* behiter);

    static bool IsImmune(const ResSkillPhaseDescExport& phase, const BattleActor* behiter);
    static int GetCriRate(const ResSkillPhaseDescExport& phase, const BattleActor* attacker);
};
