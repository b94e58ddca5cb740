#pragma once

#include "battle/Names.h"

/// What a unit is made from, as its creator says. The unit keeps it, and changes it with itself.
struct ResActorCommonData {
    int iResID = 0;  ///< its row
    BattleActorSubType subActorType{};
    int aiID = 0;  ///< its behaviour tree
    int modelSkinID = 0;
    ResActorMoveType actorMoveType{};  ///< counts once it has been changed, as does the weapon
    ResWeaponType actorWeaponType{};
    BattleActorSummonedType summonedType{};
    int summonedLifeTime = 0;  ///< ms; below 0: without end
    int food = 0;
    bool bCanTeamCtr = false;  ///< obeys its team
    int8_t crowdSize = 0;
};
