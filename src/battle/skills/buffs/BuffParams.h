#pragma once

#include "battle/Names.h"

/// The request to attach a buff.
struct BuffInParam {
    int normalBuffId = 0;
    int heroBuffId = 0;  ///< for heroes, bosses and elites
    BattleActor* giver = nullptr;
    LogicVector3 skillTargetPos{};
    int dura = -1;  ///< ms; below 1 the table's
};

/// What a buff hears of a blow or a cast.
struct BuffEventInParam {
    BattleActor* attacker = nullptr;  ///< the other unit
    const SkillDataCopy* skillDataCopy = nullptr;
    int iReDamageValue = 0;
};
