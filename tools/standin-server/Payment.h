#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Brings him what he ordered before that time, which is paid by now. True when it has brought
/// something.
bool FulfilOrders(Player& player, int32_t time);

/// What his packs and cards bring on a new day.
void PayOutDay(Player& player);

}  // namespace standin
