#pragma once

#include "standin-server/Player.h"

class ResRechargeDescExport;
class ResZhuanpanGiftDescExport;

namespace standin {

/// What the wheel sells for real money, under the name of these goods; null for all others.
const ResZhuanpanGiftDescExport* WheelGiftOf(const Player& player,
                                             const ResRechargeDescExport& goods);
bool IsGiftLeft(Player& player, const ResZhuanpanGiftDescExport& gift);
void BringGift(Player& player, const ResZhuanpanGiftDescExport& gift);

}  // namespace standin
