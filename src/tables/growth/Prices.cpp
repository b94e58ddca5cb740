/*
 * Collects what an upgrade or a gem's new effect costs, by bringing the differing cost fields of
 * each table into one list of items and amounts. Gold comes first where the row has its own field
 * for it. Amounts of the same item are not added up, and a row without costs gives an empty list.
 */
#include "tables/growth/Prices.h"

#include "tables/Ids.h"
#include "tables/growth/Collections.h"
#include "tables/growth/Equipment.h"
#include "tables/growth/Gems.h"
#include "tables/growth/HeroSkins.h"
#include "tables/growth/SkillUpgrades.h"

namespace {

void Add(Prices& prices, int32_t itemID, int32_t num) {
    // Skips unset costs: item 0, or an amount of 0, adds nothing.
    if (itemID > 0 && num > 0) prices.push_back({itemID, num});
}

template <class Row>
void AddGoods(Prices& prices, const Row& row) {
    // Only null ends the loop, so entries after an empty one still count: (5, 10), (0, 0), (7, 2)
    // gives two prices.
    for (int i = 0; const auto* goods = row.GetResumeGoods(i); ++i)
        Add(prices, goods->iGoodsID(), goods->iGoodsNum());
}

template <class Row>
Prices ItemsOf(const Row& row) {
    Prices prices;
    for (int i = 0; const auto* item = row.GetResumes(i); ++i)
        Add(prices, item->iItemID(), item->iItemNuM());
    return prices;
}

}  // namespace

Prices PricesOf(const ResEquipDescExport& row) {
    Prices prices;
    Add(prices, Ids::Items::Gold, row.iUpResumeGold());
    Add(prices, row.GetResumeGoods()->iGoodsID(), row.GetResumeGoods()->iGoodsNum());
    return prices;
}

Prices PricesOf(const ResSkillUpgradeDescExport& row) {
    Prices prices;
    Add(prices, Ids::Items::Gold, row.iResumeGold());
    const auto& goods = *row.GetResumeGoods(0);  // the second entry is unused
    Add(prices, goods.iGoodsID(), goods.iGoodsNum());
    return prices;
}

Prices PricesOf(const ResSystemHeroSkinUpLvDescExport& row) {
    return ItemsOf(row);
}
Prices PricesOf(const ResSystemHeroSkinUpStarLvDescExport& row) {
    return ItemsOf(row);
}

Prices PricesOf(const ResCollectionUpLevelDescExport& row) {
    Prices prices;
    AddGoods(prices, row);
    return prices;
}
Prices PricesOf(const ResCollectionUpStarDescExport& row) {
    Prices prices;
    AddGoods(prices, row);
    return prices;
}

Prices PricesOf(const ResGemDescExport& row) {
    Prices prices;
    Add(prices, row.iResumeGoods(), row.iResumeGoodNums());
    return prices;
}
