#pragma once

#include "battle/Fwd.h"

/// Coefficients (SkillEffectDamageType) that change damage and healing depending on the state of
/// the fight: distance, health, level, buff layers and so on.
class DamageCoef {
  public:
    /// Returns the coefficient; `opMode` tells how to apply it. Has no side effects, except for one
    /// type that heals the attacker at once.
    static int DoEffect(BattleActor* attaker, BattleActor* behiter,
                        const DamageCalcInputParam& inputParam,
                        const ResSkillEffectExport& resEffect, ResDataOperate& opMode);
};
