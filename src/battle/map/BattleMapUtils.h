#pragma once

#include "battle/Fwd.h"

/// Finds units in an area, and positions for units, for skills, spawning and movement. Distances
/// are measured on the ground. `teamTag` is a TeamLegionType, relative to the legion of team
/// `myTeamType`. With `enableActorRadius` a unit counts as soon as its edge reaches the area.
/// Each search clears the list and fills it in the order of the unit index, which decides ties and
/// first hits.
class BattleMapUtils {
  public:
    static void FindMapActorsByCircle(TList<BattleActor*>& resObjects, Battle* battle,
                                      const LogicVector3& center, int radius, int myTeamType,
                                      int teamTag, bool enableActorRadius);
    /// The area is a sector of `angleD1` tenths of a degree around `centerDir`. On its sides a
    /// unit's radius does not count.
    static void FindMapActorsByCircular(TList<BattleActor*>& resObjects, Battle* battle,
                                        const LogicVector3& center, LogicVector3 centerDir,
                                        int radius, int angleD1, int myTeamType, int teamTag,
                                        bool enableActorRadius);
    /// The area is `height` long along `centerDir` and `width` wide across it. On its sides only
    /// half of a unit's radius counts.
    static void FindMapActorsByRect(TList<BattleActor*>& resObjects, Battle* battle,
                                    const LogicVector3& center, const LogicVector3& centerDir,
                                    int width, int height, int myTeamType, int teamTag,
                                    bool enableActorRadius);
    /// Finds the enemy in the sector that is closest to its axis; of two, the farther one.
    static void FindMapActorsByCircularSingle(TList<BattleActor*>& resObjects, Battle* battle,
                                              const LogicVector3& center, LogicVector3 centerDir,
                                              int radius, int angleD1, int myTeamType,
                                              LegionType myLegionType,
                                              SkillAtkActorType skillAtkActorType);

    /// Both return `center` if a unit of this size fits there, and otherwise the middle of its
    /// cell: they do not search for a free position. False, with `outPos` zero, when `center` is
    /// outside the map.
    static bool GetMapAroundLegalPos(Battle* battle, int crowdSize, const LogicVector3& center,
                                     LogicVector3& outPos, bool ignoreTarget);
    static bool GetMapAroundBestLegalPos(Battle* battle, int crowdSize, const LogicVector3& center,
                                         const LogicVector3& dir, LogicVector3& outPos);
    /// Always true. Leaves `outPos` unchanged when the map has no such position.
    static bool GetNearestMapAirCrashPos(Battle* battle, const LogicVector3& center,
                                         LogicVector3& outPos);
    /// Returns the height of `position` itself while no battle runs.
    static int GetMapPosY(const LogicVector3& position);
    /// Always false: see MapAstarFind::HasBlockBetween().
    static bool HasBlockBetween(Battle* battle, const LogicVector3& start, const LogicVector3& end,
                                int crowdSize, CellBlockType cellBlockType);
};
