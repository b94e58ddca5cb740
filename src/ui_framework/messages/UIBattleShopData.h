#pragma once

#include <vector>

#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"

/// What the shop between two waves opens with.
struct UIBattleShopData {
    bool bBossReward = false;
    std::vector<SkillSlotParam> skillSlotParams;
};
