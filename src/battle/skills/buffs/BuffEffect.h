#pragma once

#include "battle/Names.h"

/// What the effects of buffs do: one handler for each kind. Kinds that hold a state count it up in
/// the owner's manager, and down when they are taken back.
class BuffEffect {
  public:
    /// False for a kind that does nothing.
    static bool DoEffect(BUFFACTION action, BattleActor* owner, BattleActor* giver, Buff* buff,
                         const ResBuffEffectExport& buffEffect);

    /// The value after the coefficient of the buff's row. One kind of coefficient draws a random
    /// number at each call and changes nothing.
    static int GetEffectValCoef(BattleActor* owner, const Buff* buff, int val);

    /// The health that one trigger of the buff gives its owner.
    static int GetHealing(Buff& buff);
};
