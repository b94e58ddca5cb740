#pragma once

#include "battle/Names.h"

/// From attack to damage: what the attributes of both sides, the element of the skill, the state of
/// the fight and battle perks make of a physical hit.
class DamageFormula {
  public:
    /// Before shields. May draw, and the coefficient may heal the attacker.
    static int GetDamage(const Hit& hit, const DamageCalcInputParam& input,
                         const ResSkillEffectExport& effect);
    /// What an effect adds: the row's share of the attack, unless a perk changes it.
    static int GetDamageAdd(const ResSkillPhaseDescExport& phase,
                            const ResSkillEffectExport& effect, BattleActor* attacker,
                            BattleActor* behiter);

    static bool IsImmune(const ResSkillPhaseDescExport& phase, const BattleActor* behiter);
    static int GetCriRate(const ResSkillPhaseDescExport& phase, const BattleActor* attacker);
};
