#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Delivers what was paid for: a row of ResRechargeDesc.
void Fulfil(Player& player, int32_t id);
/// Delivers all orders that the channel reports as paid. True when there were any.
bool FulfilOrders(Player& player);

/// Sends the daily rewards of packs and cards.
void PayOutDay(Player& player);

}  // namespace standin
