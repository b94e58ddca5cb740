#pragma once

#include <string>
#include <vector>

/// What developers read of a running battle.
class BattleDebugTools {
  public:
    /// A text, always Chinese, for each team that no person plays: its mind, its purse and its
    /// groups. None between battles.
    static std::vector<std::string> GetTeamAIRuntimeInfo();
};
