#pragma once

#include "standin-server/Player.h"

namespace standin {

/// What he has bought can be bought again in a new day, week or month.
void TellNewOffers(Player& player);

}  // namespace standin
