#pragma once

#include "battle/Fwd.h"

/// Where a node searches for the targets of a phase. The phase's own area is added to these values.
///
///     m_SkillRuntime->DoSearchTarget(targets, {.phaseIndex = mTemplateData->mPhaseId,
///                                              .center = position,
///                                              .dir = direction});
struct PhaseSearch {
    int phaseIndex = 0;
    BattleActor* target = nullptr;  // the unit that the phase's target type may refer to
    LogicVector3 center;
    LogicVector3 dir;
    int offset_Radius = 0;
    int param1 = 0;            // above 0: length of a rectangular area
    bool actorUnique = false;  // finds each unit only once per phase and cast
    const TList<BattleActor*>* exceptActors = nullptr;
    int rangeCoefficient = 0;  // enlarges the area, in 1/10000
};
