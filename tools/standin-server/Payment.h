#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Brings him what he has paid for in the meantime. True when it has brought something.
bool FulfilOrders(Player& player);

/// What his packs and cards bring on a new day.
void PayOutDay(Player& player);

}  // namespace standin
