#pragma once

#include "battle/Names.h"

/// Lost without a wall, won when the last wave is dead; alone, or beside other keepers.
class WaveResult {
  public:
    /// Ends the battle when it is decided. Somebody has died since the last time, or else nothing
    /// can have changed.
    static void Check(Battle& battle, bool& hasSomebodyDied);
};
