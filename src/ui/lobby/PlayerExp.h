/*
 * Pairs the player's experience with what the next level costs, read afresh by each call of Now().
 */
#pragma once

#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/PlayerLevels.h"

/// The player's experience towards the next level; 1 of 1 on the last level.
struct PlayerExp {
    int owned = 1;
    int needed = 1;

    static PlayerExp Now() {
        constexpr int kLastLevelExp = 999999;
        const auto* level = RowOf<ResSystemSummonerLevelDescExport>(UIMainContext::playerLevel);
        // A level without a row is treated like the last one, so its progress is full.
        if (!level || level->iEXP() == kLastLevelExp) return {};
        return {UIMainContext::GetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_EXP), level->iEXP()};
    }
    // Owning 30 of 120 gives 0.25.
    float Progress() const { return static_cast<float>(owned) / static_cast<float>(needed); }
};
