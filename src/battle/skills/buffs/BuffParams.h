#pragma once

#include "battle/Fwd.h"

/// Parameters for attaching a buff.
struct BuffInParam {
    int normalBuffId = 0;
    int heroBuffId = 0;  ///< for heroes, bosses and elites
    BattleActor* giver = nullptr;
    LogicVector3 skillTargetPos{};
    int dura = -1;  ///< ms; below 1: the row's duration
};

/// Data of a hit or a cast for the owner's buffs.
struct BuffEventInParam {
    BattleActor* attacker = nullptr;  ///< the other unit
    const SkillDataCopy* skillDataCopy = nullptr;
    int iReDamageValue = 0;
};
