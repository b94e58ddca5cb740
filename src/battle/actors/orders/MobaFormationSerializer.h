#pragma once

#include "battle/Names.h"

class MobaFormationSerializer {
  public:
    /// Adds the rows of the formation file to the lists. False, and one line in the log, when the
    /// file is missing or wrong; what was read before stays.
    static bool LoadFormation(BattleFormationConfig& config);
};
