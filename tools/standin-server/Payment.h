#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Brings him what he ordered before that time, which is paid by now. True when it has brought
/// something.
bool FulfilOrders(Player& player, int32_t time);

/// What his packs and cards bring when so many days have passed. A pack counts those on which he
/// is there, a card all of them.
void PayOutDays(Player& player, int32_t days);

}  // namespace standin
