#pragma once

#include <span>
#include <string_view>

#include "battle/Names.h"

/// Lays out the record of a battle that this device fights alone. Each of them begins here, with a
/// screen or without, so that equal choices give equal battles.
class LocalBattleRecord {
  public:
    /// Nobody takes part yet but the neutral team.
    static void Begin(BattleCreateParams& record, int randSeed, std::string_view gameVersion);
    /// The piece of the battlefield that the player sees. Its width depends on his screen: 10000
    /// are one metre.
    static void SetScreen(BattleCreateParams& record, int width = 75'000);
    /// The next free team of a side; the first one of justice is the player's own. None, after one
    /// line in the log, when both are taken.
    static BattleTeamCreateParams* AddTeam(BattleCreateParams& record, LegionType side,
                                           std::string_view playerName);
    /// As many ids as there are places.
    static void CopyIds(std::span<const int> ids, std::span<int> places);
};
