#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Brings him what he has paid for: a row of ResRechargeDesc.
void Fulfil(Player& player, int32_t id);
/// The same for all that he has ordered and, as the channel says, paid. True when it was something.
bool FulfilOrders(Player& player);

/// What his packs and cards bring on a new day.
void PayOutDay(Player& player);

}  // namespace standin
