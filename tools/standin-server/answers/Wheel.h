#pragma once

#include "standin-server/Player.h"

class ResRechargeDescExport;

namespace standin {

// What the wheel sells for real money, under the name of these goods.
bool IsGiftLeft(Player& player, const ResRechargeDescExport& goods);
void BringGift(Player& player, const ResRechargeDescExport& goods);

}  // namespace standin
