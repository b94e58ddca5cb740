#pragma once

#include <cstdint>
#include <vector>

class ResCollectionUpLevelDescExport;
class ResCollectionUpStarDescExport;
class ResEquipDescExport;
class ResGemDescExport;
class ResSkillUpgradeDescExport;
class ResSystemHeroSkinUpLvDescExport;
class ResSystemHeroSkinUpStarLvDescExport;

/// An amount of an item; gold is an item too.
struct Price {
    int32_t itemID = 0;
    int32_t num = 0;
};
using Prices = std::vector<Price>;

// The price of upgrading from the level of this row ...
Prices PricesOf(const ResEquipDescExport& row);
Prices PricesOf(const ResSkillUpgradeDescExport& row);
Prices PricesOf(const ResSystemHeroSkinUpLvDescExport& row);
// ... of reaching it ...
Prices PricesOf(const ResSystemHeroSkinUpStarLvDescExport& row);
Prices PricesOf(const ResCollectionUpLevelDescExport& row);
Prices PricesOf(const ResCollectionUpStarDescExport& row);
// ... and of giving such a gem a new effect.
Prices PricesOf(const ResGemDescExport& row);
