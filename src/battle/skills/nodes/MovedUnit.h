#pragma once

#include <string>

#include "battle/actors/ActorTypes.h"
#include "battle/skills/nodes/NodeUtils.h"

// Helpers for nodes that move a unit.

/// How a node sets down a unit that it has moved.
struct Landing {
    const char* sender;  // the node's name for the log
    BattleActorPosChangeReason reason = BattleActorPosChangeReason::SKILLMOVE;
    bool needsFreeCell = true;  // calls FindFreePlace()
};

/// Sets the unit down at `place` or, if `landing` says so, where FindFreePlace() moves it. Outside
/// the map, it stays put. Units that take up no cells land exactly at `place`, and keep their
/// height.
void Land(BattleActor& actor, LogicVector3 place, const Landing& landing);
/// Sets a hero down where it is, and any other unit where FindFreePlace() moves it.
void LandWhereItIs(BattleActor& actor, const char* sender);

/// Moves `place` to the middle of its cell if the unit does not fit there. Does not look for
/// another cell. Returns false outside the map.
bool FindFreePlace(const BattleActor& actor, LogicVector3& place);
/// Returns where to stop on the way to an unreachable `end`.
LogicVector3 EndOfWay(const BattleMap& map, const LogicVector3& start, const LogicVector3& end);
