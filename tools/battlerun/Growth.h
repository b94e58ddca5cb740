#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "battle/Fwd.h"

// A player's progress between battles, as text that can be stored and edited. Each line fills one
// field of a battle's record:
//
//     level 4
//     gear 8004 8104 8203 8303 8404 8506

/// Adds the progress to a record. Logs an error and returns false when a line is invalid.
bool ApplyGrowth(BattleCreateParams& record, std::string_view growth);

/// Reads one section of a file with a player's progress over time. Its heading is "day 3" for the
/// evening of that day, or "night 3" for the first attempt at that stage. None without such a
/// heading.
std::optional<std::string> ReadGrowth(const std::string& file, std::string_view heading);
