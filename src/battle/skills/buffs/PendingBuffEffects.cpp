/*
 * Defines DoEffect with no effect and GetEffectValCoef with a constant result of 0.
 */
#include "battle/skills/buffs/BuffEffect.h"

// BuffEffect.h
void BuffEffect::DoEffect(BUFFACTION, BattleActor*, BattleActor*, Buff*,
                          const ResBuffEffectExport&) {}
int BuffEffect::GetEffectValCoef(BattleActor*, const Buff*, int) {
    return {};
}
