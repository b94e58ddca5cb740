#pragma once

#include <vector>

#include "battle/actors/teams/BattleActorUpgradeConfiguration.h"

/// The parameter of the shop between two waves.
struct UIBattleShopData {
    bool bBossReward = false;
    std::vector<SkillSlotParam> skillSlotParams;
};
