#pragma once

#include <string>

#include "battle/actors/ActorTypes.h"
#include "battle/skills/nodes/NodeUtils.h"

// What the nodes that move a unit do alike.

/// How a node sets down whom it has moved.
struct Landing {
    const char* sender;  // as the log names it
    BattleActorPosChangeReason reason = BattleActorPosChangeReason::SKILLMOVE;
    bool isFree = true;  // looks for a free cell; otherwise the place only has to be on the map
};

/// Sets the unit down on the ground at `place` or where there is room beside it. Without any room
/// it stays where it is.
void Land(BattleActor& actor, LogicVector3 place, const Landing& landing);
/// For most kinds: soldiers make room for each other, heroes stay where they have been moved to.
void LandWhereItIs(BattleActor& actor, const char* sender);

/// Moves `place` to where a unit of this size can stand; false without such a cell.
bool FindFreePlace(const BattleActor& actor, LogicVector3& place);
/// Where a way ends whose end cannot be reached.
LogicVector3 EndOfWay(const BattleMap& map, const LogicVector3& start, const LogicVector3& end);
/// The place of a variable, or that of its unit while the unit lives this life.
bool FindPlace(const BaseNode& node, const std::string& name, LogicVector3& place);
