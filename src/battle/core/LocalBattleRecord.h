#pragma once

#include <span>
#include <string_view>

#include "battle/Fwd.h"

/// Creates the record of a battle that runs on this device alone. All such battles begin here, with
/// or without a screen, so that equal choices give equal battles.
class LocalBattleRecord {
  public:
    /// Starts a record with only the neutral team.
    static void Begin(BattleCreateParams& record, int randSeed, std::string_view gameVersion);
    /// Sets the part of the battlefield that the player sees. Its width depends on the player's
    /// screen; 10000 is one metre.
    static void SetScreen(BattleCreateParams& record, int width = 75'000);
    /// Adds the next free team of a side. The first team of justice is the player's own. Returns
    /// null, after one line in the log, when both are taken.
    static BattleTeamCreateParams* AddTeam(BattleCreateParams& record, LegionType side,
                                           std::string_view playerName);
    /// Copies as many ids as fit into `slots`. Logs an error if there are more.
    static void CopyIds(std::span<const int> ids, std::span<int> slots);
};
