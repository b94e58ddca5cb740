#pragma once

#include "standin-server/Player.h"

namespace standin {

/// Tells the client that offers with a daily, weekly or monthly limit are available again.
void SendNewOffers(Player& player);

}  // namespace standin
