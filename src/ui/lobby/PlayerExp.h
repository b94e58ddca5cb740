#pragma once

#include "session/UIMainContext.h"
#include "tables/RowOf.h"
#include "tables/growth/Economy.h"
#include "tables/growth/PlayerLevels.h"

/// How far the player is on his way to the next level. On the last one it is 1 of 1.
struct PlayerExp {
    int owned = 1;
    int needed = 1;

    static PlayerExp Now() {
        constexpr int kOfLastLevel = 999999;
        const auto* level = RowOf<ResSystemSummonerLevelDescExport>(UIMainContext::playerLevel);
        if (!level || level->iEXP() == kOfLastLevel) return {};
        return {UIMainContext::GetMoney(MobaResDBMeta::MoneyType::MONEYTYPE_EXP), level->iEXP()};
    }
    float Share() const { return static_cast<float>(owned) / static_cast<float>(needed); }
};
