#pragma once

#include <optional>

#include "battle/Names.h"

/// What a unit is made from, as its creator says. The unit keeps it, and changes it with itself.
struct ResActorCommonData {
    int iResID = 0;  ///< its row
    BattleActorSubType subActorType{};
    int aiID = 0;  ///< its behaviour tree
    int modelSkinID = 0;
    std::optional<ResActorMoveType> actorMoveType;  ///< when it is not as the row says
    std::optional<ResWeaponType> actorWeaponType;
    BattleActorSummonedType summonedType{};
    int summonedLifeTime = 0;  ///< ms; below 0: without end
    int food = 0;
    bool bCanTeamCtr = false;  ///< obeys its team
    int8_t crowdSize = 0;
};
