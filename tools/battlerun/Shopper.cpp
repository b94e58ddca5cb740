#include "battlerun/Shopper.h"

#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"
#include "battle/actors/teams/BattleTeam.h"
#include "tables/battle/BattleShop.h"

namespace {

constexpr int kGold = 10000;

}  // namespace

void Shopper::Buy() {
    BuyOffers();
    if (m_Shop.m_RefreshNum == 0) return;
    m_Shop.RefreshSkill();
    BuyOffers();
}

void Shopper::BuyOffers() {
    using enum BattleShopGoodsType;
    for (const auto type :
         {BATTLE_SHOP_ITEM_SKILL, BATTLE_SHOP_ITEM_PASSIVE_SKILL, BATTLE_SHOP_ITEM_ITEM}) {
        // A purchase can bring new offers.
        for (int i = 0; i < m_Shop.m_LevelUpSkillSlotParams.Count(); ++i) {
            SkillSlotParam& offer = m_Shop.m_LevelUpSkillSlotParams[i];
            const BattleShopDescExport& goods = *offer.shopDescExport;
            if (offer.bHasBuyed || goods.GetItemType() != static_cast<int>(type)) continue;
            if (m_Team.GetGold() / kGold < m_Shop.GetGoldsCost(goods.GetPrice())) continue;
            offer.bHasBuyed = true;
            m_Shop.SelectSkillFinish(offer);
        }
    }
}
