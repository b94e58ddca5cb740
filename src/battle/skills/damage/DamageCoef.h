#pragma once

#include "battle/Names.h"

/// How the state of a fight changes damage and healing: by distance, health, level, layers of a
/// buff and so on, each a SkillEffectDamageType.
class DamageCoef {
  public:
    /// `opMode` says how to use the answer. Healing off the blow is the only kind that changes
    /// anything: the attacker gets the health at once.
    static int DoEffect(BattleActor* attaker, BattleActor* behiter,
                        const DamageCalcInputParam& inputParam,
                        const ResSkillEffectExport& resEffect, ResDataOperate& opMode);
};
