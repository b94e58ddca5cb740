#pragma once

#include <string>
#include <vector>

/// Information about a running battle, for developers.
class BattleDebugTools {
  public:
    /// Returns a text, always in Chinese, for each computer-controlled team: its AI, its resources
    /// and its groups. Empty between battles.
    static std::vector<std::string> GetTeamAIRuntimeInfo();
};
