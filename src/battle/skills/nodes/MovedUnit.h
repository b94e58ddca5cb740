#pragma once

#include <string>

#include "battle/actors/ActorTypes.h"
#include "battle/skills/nodes/NodeUtils.h"

// Helpers for nodes that move a unit.

/// How a node sets down a unit that it has moved.
struct Landing {
    const char* sender;  // the node's name for the log
    BattleActorPosChangeReason reason = BattleActorPosChangeReason::SKILLMOVE;
    bool needsFreeCell = true;  // false: any place on the map will do
};

/// Sets the unit down at `place` or, if `landing` says so, on the nearest free cell. Without one,
/// it stays put. Units that take up no cells land exactly at `place`, and keep their height.
void Land(BattleActor& actor, LogicVector3 place, const Landing& landing);
/// Sets a hero down where it is, and any other unit on the nearest free cell.
void LandWhereItIs(BattleActor& actor, const char* sender);

/// Moves `place` to the nearest cell with room for the unit. Returns false when there is none.
bool FindFreePlace(const BattleActor& actor, LogicVector3& place);
/// Returns where to stop on the way to an unreachable `end`.
LogicVector3 EndOfWay(const BattleMap& map, const LogicVector3& start, const LogicVector3& end);
/// Finds the place of a variable, or the position of its unit. Returns false when there is neither.
bool FindPlace(const BaseNode& node, const std::string& name, LogicVector3& place);
