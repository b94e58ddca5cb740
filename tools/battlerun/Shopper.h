#pragma once

#include <random>

#include "battle/Fwd.h"

class BattleActorUpgradeConfiguration;
struct SkillSlotParam;

/// Buys in a battle's shop.
class Shopper {
  public:
    Shopper(BattleTeam& team, BattleActorUpgradeConfiguration& shop) : m_Team(team), m_Shop(shop) {}

    /// Buys whatever is affordable, at random. Redraws while that is free.
    void BuyAtRandom(std::minstd_rand& random);
    /// Buys like a player who reads the cards and sees which skills do the most damage.
    void BuySensibly();

  private:
    int PriceOf(const SkillSlotParam& offer) const;
    bool CanPay(const SkillSlotParam& offer) const;
    void Buy(SkillSlotParam& offer);
    double WorthOf(const BattleShopDescExport& goods) const;
    bool HasManySkills() const;

    BattleTeam& m_Team;
    BattleActorUpgradeConfiguration& m_Shop;
};
