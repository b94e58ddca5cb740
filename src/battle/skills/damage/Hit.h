#pragma once

#include "battle/Fwd.h"

/// One hit in progress, copied from the calculator's input, as further hits overwrite that.
struct Hit {
    BattleActor* attacker;
    BattleActor* behiter;  ///< the victim
    const SkillDataCopy* skill;
    int phaseID;
    SkillDmgType dmgType;
    SkillEffectDoDamageType doDmgtype{};
    const ResSkillPhaseDescExport* phase = nullptr;  ///< only set for hits to which all rules apply
    bool isCri = false;
    bool isCritHitReported = false;  ///< OnBeCritHit() has already been called

    int damage = 0;
    int absorbed = 0;  ///< absorbed by shields; counts as damage done
    int health = 0;    ///< the victim's health before the hit
};
