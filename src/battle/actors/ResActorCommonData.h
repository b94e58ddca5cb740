#pragma once

#include <optional>

#include "battle/Fwd.h"

/// The settings with which a unit is created. The unit keeps a copy that changes with it.
struct ResActorCommonData {
    int iResID = 0;  ///< its table row
    BattleActorSubType subActorType{};
    int aiID = 0;  ///< its behaviour tree
    int modelSkinID = 0;
    std::optional<ResActorMoveType> actorMoveType;  ///< overrides the row
    std::optional<ResWeaponType> actorWeaponType;
    BattleActorSummonedType summonedType{};
    int summonedLifeTime = 0;  ///< ms; negative: unlimited
    int food = 0;              ///< always 0: nothing sets it
    bool bCanTeamCtr = false;  ///< follows team orders
    int8_t crowdSize = 0;
};
