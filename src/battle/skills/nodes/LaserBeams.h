#pragma once

#include <vector>

#include "battle/skills/display/DisplayCommands.h"
#include "battle/skills/nodes/NodeUtils.h"

/// Geometry of laser beams, which run from edge to edge of the visible part of the field. Node and
/// display use the same functions, so that the beams that are drawn are those that hit.
namespace LaserBeams {

using List = std::vector<SegmentLaserInfo>;

/// Extends a beam to the edge of the screen ahead of it and, with `backwards`, behind it. Returns
/// false when it meets no edge.
bool ExtendBeam(const ScreenRect& screen, SegmentLaserInfo& beam, bool backwards,
                ScreenRect::Edge except = ScreenRect::None);

/// Turns each beam about its middle (degrees * 10000, clockwise seen from above) and extends it
/// again. Stops and returns false at the first beam that meets no edge.
bool Turn(const ScreenRect& screen, List& beams, int angle);

/// Adds the beams' reflections at the edges: `count` in a row at the end of each original beam and,
/// with `alsoAtStart`, at its start.
void AddReflections(const ScreenRect& screen, List& beams, int count, bool alsoAtStart);
void RemoveReflections(List& beams);

}  // namespace LaserBeams
