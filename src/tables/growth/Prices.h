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

/// So many of an item. Gold is one, too.
struct Price {
    int32_t itemID = 0;
    int32_t num = 0;
};
using Prices = std::vector<Price>;

// What it costs to leave the level of a row ...
Prices PricesOf(const ResEquipDescExport& row);
Prices PricesOf(const ResSkillUpgradeDescExport& row);
Prices PricesOf(const ResSystemHeroSkinUpLvDescExport& row);
// ... to reach it ...
Prices PricesOf(const ResSystemHeroSkinUpStarLvDescExport& row);
Prices PricesOf(const ResCollectionUpLevelDescExport& row);
Prices PricesOf(const ResCollectionUpStarDescExport& row);
// ... and to draw a new effect for such a gem.
Prices PricesOf(const ResGemDescExport& row);
