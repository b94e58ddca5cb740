#pragma once

class BattleActorUpgradeConfiguration;
class BattleTeam;

/// Buys in a battle's shop what can be paid, from left to right: new skills first, then stronger
/// ones, then things. Redraws once, while that is free, and buys again.
class Shopper {
  public:
    Shopper(BattleTeam& team, BattleActorUpgradeConfiguration& shop) : m_Team(team), m_Shop(shop) {}

    void Buy();

  private:
    void BuyOffers();

    BattleTeam& m_Team;
    BattleActorUpgradeConfiguration& m_Shop;
};
