#pragma once

#include <string>

#include "battle/actors/ActorTypes.h"
#include "battle/skills/nodes/NodeUtils.h"

// Helpers for nodes that move a unit.

/// How a node sets down a unit that it has moved.
struct Landing {
    const char* sender;  // the node's name for the log
    BattleActorPosChangeReason reason = BattleActorPosChangeReason::SKILLMOVE;
    bool needsFreeCell = true;  // calls FindFreePosition()
};

/// Sets the unit down at `position` or, if `landing` says so, where FindFreePosition() moves it.
/// Outside the map, it stays put. Units that take up no cells land exactly at `position`, and keep
/// their height.
void Land(BattleActor& actor, LogicVector3 position, const Landing& landing);
/// Sets a hero down where it is, and any other unit where FindFreePosition() moves it.
void LandInPlace(BattleActor& actor, const char* sender);

/// Moves `position` to the middle of its cell if the unit does not fit there. Does not look for
/// another cell. Returns false outside the map.
bool FindFreePosition(const BattleActor& actor, LogicVector3& position);
/// Returns where to stop on the way to an unreachable `end`.
LogicVector3 FindReachableEnd(const BattleMap& map, const LogicVector3& start,
                              const LogicVector3& end);
