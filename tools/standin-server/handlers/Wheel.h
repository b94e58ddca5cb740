#pragma once

#include "standin-server/Player.h"

class ResRechargeDescExport;

namespace standin {

// Gifts that the wheel sells for real money, identified by their goods.
bool IsGiftAvailable(Player& player, const ResRechargeDescExport& goods);
/// False, changing nothing, when the tables lack the gift.
bool DeliverGift(Player& player, const ResRechargeDescExport& goods);

}  // namespace standin
