#pragma once

#include "standin-server/Player.h"

namespace standin {

// The weekly sign-in has a row of free rewards, and a second row that must be bought.

bool HasSecondRow(Player& player);
/// The player can then also claim its rewards for past days.
void OpenSecondRow(Player& player);

/// Clears all sign-ins.
void BeginWeekOfSignIns(Player& player);

}  // namespace standin
