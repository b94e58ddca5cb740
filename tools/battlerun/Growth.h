#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "battle/Names.h"

// What a player has raised between battles: the places of a battle's record that it fills. As text,
// which can be kept and changed by hand, each is a line:
//
//     level 4
//     gear 8004 8104 8203 8303 8404 8506

/// False when a line names no such place, or has too many numbers for it.
bool Grow(BattleCreateParams& record, std::string_view growth);

/// From a file that holds the same player's growth below each "day N": on the last of them that is
/// not later. None when there is no such file or day.
std::optional<std::string> GrowthOnDay(const std::string& file, int day);
