#pragma once

#include "battle/Names.h"

/// What skills, spawning and movement ask the ground: who stands in an area, and where there is
/// room. Distances are measured on the ground. `teamTag` is a TeamLegionType, seen from the
/// legion of team `myTeamType`. With `enableActorRadius` a unit counts as soon as its edge
/// reaches the area.
///
/// Each search clears the list and fills it in the order of the actor index, on which ties and
/// first hits depend.
class BattleMapUtils {
  public:
    static void FindMapActorsByCircle(TList<BattleActor*>& resObjects, Battle* battle,
                                      const LogicVector3& center, int radius, int myTeamType,
                                      int teamTag, bool enableActorRadius);
    /// A sector that opens `angleD1` tenths of a degree around `centerDir`.
    static void FindMapActorsByCircular(TList<BattleActor*>& resObjects, Battle* battle,
                                        const LogicVector3& center, LogicVector3 centerDir,
                                        int radius, int angleD1, int myTeamType, int teamTag,
                                        bool enableActorRadius);
    /// `height` long along `centerDir`, `width` wide across it.
    static void FindMapActorsByRect(TList<BattleActor*>& resObjects, Battle* battle,
                                    const LogicVector3& center, const LogicVector3& centerDir,
                                    int width, int height, int myTeamType, int teamTag,
                                    bool enableActorRadius);
    /// The enemy in the sector that lies closest to its axis; of two the farther.
    static void FindMapActorsByCircularSingle(TList<BattleActor*>& resObjects, Battle* battle,
                                              const LogicVector3& center, LogicVector3 centerDir,
                                              int radius, int angleD1, int myTeamType,
                                              LegionType myLegionType,
                                              SkillAtkActorType skillAtkActorType);

    /// Where a unit of this size can stand, at or near `center`.
    static bool GetMapAroundLegalPos(Battle* battle, int crowdSize, const LogicVector3& center,
                                     LogicVector3& outPos, bool ignoreTarget);
    static bool GetMapAroundBestLegalPos(Battle* battle, int crowdSize, const LogicVector3& center,
                                         const LogicVector3& dir, LogicVector3& outPos);
    /// Leaves `outPos` as it is when the map has no such place.
    static bool GetNearestMapAirCrashPos(Battle* battle, const LogicVector3& center,
                                         LogicVector3& outPos);
    /// The height of the given position while no battle runs.
    static int GetMapPosY(const LogicVector3& position);
    static bool HasBlockBetween(Battle* battle, const LogicVector3& start, const LogicVector3& end,
                                int crowdSize, CellBlockType cellBlockType);
};
