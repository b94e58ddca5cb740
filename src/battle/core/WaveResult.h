#pragma once

#include "battle/Fwd.h"

/// Decides battles against waves: lost when no wall is left, won when the last wave is dead.
class WaveResult {
  public:
    /// Ends the battle when it is decided. Only checks if `hasUnitDied`, and resets that flag.
    static void Check(Battle& battle, bool& hasUnitDied);
};
