#pragma once

#include "standin-server/Player.h"

class ResRechargeDescExport;

namespace standin {

// Gifts that the wheel sells for real money, identified by their goods.
bool IsGiftLeft(Player& player, const ResRechargeDescExport& goods);
void BringGift(Player& player, const ResRechargeDescExport& goods);

}  // namespace standin
