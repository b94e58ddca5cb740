#pragma once

#include "battle/Names.h"

/// One blow on its way, taken from the calculator's input, which further blows overwrite.
struct Hit {
    BattleActor* attacker;
    BattleActor* behiter;  ///< the victim
    const SkillDataCopy* skill;
    int phaseID;
    SkillDmgType dmgType;
    SkillEffectDoDamageType doDmgtype{};
    const ResSkillPhaseDescExport* phase = nullptr;  ///< of a blow that all rules hold for
    bool isCri = false;
    bool isCritHitTold = false;  ///< the victim's buffs have heard of the blow already

    int damage = 0;
    int absorbed = 0;  ///< taken by shields; counts as damage done
    int health = 0;    ///< that the victim had
};
