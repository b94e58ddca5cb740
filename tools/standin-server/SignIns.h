#pragma once

#include "standin-server/Player.h"

namespace standin {

// The sign-in of the week: a row of rewards for everybody and one that is bought.

bool HasSecondRow(Player& player);
/// Also for the days that are past.
void OpenSecondRow(Player& player);

/// Nothing is signed yet.
void BeginWeekOfSignIns(Player& player);

}  // namespace standin
