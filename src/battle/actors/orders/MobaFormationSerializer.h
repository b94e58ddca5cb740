#pragma once

#include "battle/Fwd.h"

class MobaFormationSerializer {
  public:
    /// Adds the rows of the formation file to the lists. Logs an error and returns false if the
    /// file is missing or invalid; rows read before the error stay.
    static bool LoadFormation(BattleFormationConfig& config);
};
