#pragma once

#include <vector>

#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/nodes/NodeUtils.h"

/// How the beams of a laser lie on the part of the field that the screen shows: from edge to edge.
/// The node and the display use the same functions, so that what is drawn is what hits.
namespace LaserBeams {

using List = std::vector<SegmentLaserInfo>;

/// Lengthens a beam to the edge that it points at, and backwards, too, if it is to. False when it
/// meets none.
bool Lay(const ScreenRect& screen, SegmentLaserInfo& beam, bool backwards,
         ScreenRect::Edge except = ScreenRect::None);

/// Turns each beam about its middle (degrees * 10000, clockwise seen from above) and lays it
/// again. At the first that cannot be laid it stops, and answers false.
bool Turn(const ScreenRect& screen, List& beams, int angle);

/// Adds what the edges throw back: each beam that a laser began with is reflected so many times at
/// its end, and at its start if it has two.
void AddReflections(const ScreenRect& screen, List& beams, int count, bool alsoAtStart);
void RemoveReflections(List& beams);

}  // namespace LaserBeams
