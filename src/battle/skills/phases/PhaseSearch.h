#pragma once

#include "battle/Names.h"

/// Where a node looks for the targets of a phase. The phase's own area is added to it.
///
///     m_SkillRuntime->DoSearchTarget(targets, {.phaseIndex = mTemplateData->mPhaseId,
///                                              .center = position,
///                                              .dir = direction});
struct PhaseSearch {
    int phaseIndex = 0;
    BattleActor* target = nullptr;  // what the phase's kind of target refers to
    LogicVector3 center;
    LogicVector3 dir;
    int offset_Radius = 0;
    int param1 = 0;            // above 0: the length of a rectangle
    bool actorUnique = false;  // each unit once per phase and cast
    const TList<BattleActor*>* exceptActors = nullptr;
    int rangeCoefficient = 0;  // 1/10000 by which the area grows
};
