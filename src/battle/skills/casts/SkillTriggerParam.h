#pragma once

#include "battle/Names.h"

/// What a cast aims at.
struct SkillTriggerParam {
    SkillCastInputMode inputTargetType{};
    LogicVector3 skillCastPos;
    BattleActor* targetActor = nullptr;
    int extParam1 = 0;
    LogicVector3 extParamPos;

    void Clean() { *this = {}; }
    void State(StateVisitor& visit) const;
};

/// What an event tells the skills that wait for it.
struct SkillEventTriggerParam {
    BattleActor* targetActor = nullptr;
    const SkillDataCopy* skillDataCopy = nullptr;
};
