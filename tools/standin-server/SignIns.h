#pragma once

#include "standin-server/Player.h"

namespace standin {

// The weekly sign-in has a row of free rewards, and a second row that must be bought.

bool HasSecondRow(Player& player);
/// The player can then also claim its rewards for past days.
void OpenSecondRow(Player& player);

/// Begins a new week. Adds rewards of the second row to `left` that were opened by sign-ins of the
/// old week, but not taken.
void BeginWeekOfSignIns(Player& player, ItemStacks& left);

}  // namespace standin
