#pragma once

#include "battle/Fwd.h"

/// The aim of a cast.
struct SkillTriggerParam {
    SkillCastInputMode inputTargetType{};
    LogicVector3 skillCastPos;
    BattleActor* targetActor = nullptr;
    int extParam1 = 0;
    LogicVector3 extParamPos;

    void Clean() { *this = {}; }
    void State(StateVisitor& visit) const;
};

/// Data of an event for the skills that it triggers.
struct SkillEventTriggerParam {
    BattleActor* targetActor = nullptr;
    const SkillDataCopy* skillDataCopy = nullptr;
};
