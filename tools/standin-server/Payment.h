#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Delivers what was paid for: a row of ResRechargeDesc. False when the tables lack it.
bool DeliverPurchase(Player& player, int32_t id);
/// Delivers all orders that the store reports as paid. True when there were any.
bool DeliverPaidOrders(Player& player);

/// Begins a new day: unlocks the next reward of each pack, and sends the rewards of cards by
/// letter.
void BeginDayOfPurchases(Player& player);

}  // namespace standin
