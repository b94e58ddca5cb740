#pragma once

#include "battle/Fwd.h"

/// The effects of buffs, with one handler per kind. Kinds that represent a state are counted in the
/// owner's buff manager: up when applied, down when undone.
class BuffEffect {
  public:
    /// Returns false for a kind without a handler.
    static bool DoEffect(BUFFACTION action, BattleActor* owner, BattleActor* giver, Buff* buff,
                         const ResBuffEffectExport& buffEffect);

    /// Returns the value after applying the coefficient of the buff's row. One kind of coefficient
    /// only draws a random number and leaves the value unchanged.
    static int GetEffectValCoef(BattleActor* owner, const Buff* buff, int val);

    /// Returns the health that one trigger of the buff gives its owner.
    static int GetHealing(Buff& buff);
};
