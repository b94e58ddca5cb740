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

/// False, after a word in the log, when a line names no such place, or has too many numbers for it.
bool Grow(BattleCreateParams& record, std::string_view growth);

/// From a file with what one player had raised at several times, each below a heading such as
/// "day 3", for the evening of that day, or "night 3", for his first try at that stage. None
/// without that heading.
std::optional<std::string> GrowthAt(const std::string& file, std::string_view heading);
