/*
 * Answers which units are in an area of a battle's map and where a unit can be placed. The area
 * searches share one path: FindMapActorsByCircle() fills the list from the unit index, and the
 * other shapes then remove what does not match. The searches for a legal position share
 * FindLegalPos(), which tests the wanted place first and asks the grid for another cell only if
 * that one is blocked. No state is kept between calls.
 */
#include "battle/map/BattleMapUtils.h"

#include <limits>

#include "base/RotatedRect.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/MapQuadTreeMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"

namespace {

// GetMapAroundLegalPos() goes through rings 0 to 19; GetMapAroundBestLegalPos() hands over the
// number itself.
constexpr int kRings = 20;

/// Returns how well a unit's position matches a direction: 10000 straight ahead, -10000 behind.
int Alignment(const BattleActor& actor, const LogicVector3& center, const LogicVector3& dir) {
    // The result is the cosine of the angle between both directions, times 10000: a unit 60
    // degrees off the axis gets about 5000. `dir` must already be normalised to that scale, as
    // both callers do.
    LogicVector3 to = actor.GetPosition() - center;
    to.y = 0;
    to.NormalizeD4();
    return LogicVector3::DotD4(to, dir);
}

/// Returns `center` when a unit fits there; otherwise the centre of the cell that `search` finds.
template <class Search>
bool FindLegalPos(Battle* battle, int crowdSize, const LogicVector3& center, LogicVector3& outPos,
                  Search&& search) {
    // Cleared before `center` is read, so a caller must not pass the same variable for both. Each
    // failure below leaves it zero.
    outPos = {};
    const MapAstarFind& grid = *battle->GetMapMgr()->m_MapAstarFind;
    int x, z;
    if (!grid.GetCellIndexByPos(center, x, z)) {
        LogUtils::LogError("GetMapAroundPosoutofmap,center:{0}", center);
        return false;
    }
    // A flag of 0 means that a unit of this size can stand in the cell. The exact position is then
    // kept, not moved to the middle of the cell.
    if (grid.GetCellPassFlag(x, z, crowdSize) == 0) {
        outPos = center;
        return true;
    }
    // `x` and `z` go in as the cell of `center`, and the search overwrites them with the cell it
    // chooses.
    if (!search(grid, x, z)) return false;
    outPos = grid.GetCellCenterPos(x, z);
    return true;
}

}  // namespace

void BattleMapUtils::FindMapActorsByCircle(TList<BattleActor*>& resObjects, Battle* battle,
                                           const LogicVector3& center, int radius, int myTeamType,
                                           int teamTag, bool enableActorRadius) {
    resObjects.Clear();
    battle->GetMapMgr()->GetAreaFinder()->GetRangeActors(resObjects, center, radius,
                                                         enableActorRadius, myTeamType, teamTag);
}

void BattleMapUtils::FindMapActorsByCircular(TList<BattleActor*>& resObjects, Battle* battle,
                                             const LogicVector3& center, LogicVector3 centerDir,
                                             int radius, int angleD1, int myTeamType, int teamTag,
                                             bool enableActorRadius) {
    centerDir.NormalizeD4();
    FindMapActorsByCircle(resObjects, battle, center, radius, myTeamType, teamTag,
                          enableActorRadius);
    // Half the angle lies on each side of the axis. For a sector of 90 degrees, `angleD1` is 900,
    // the half is 450, and units with an alignment of at least about 7071 stay.
    const int minAlignment = MathUtils::CosD4(angleD1 / 2);
    resObjects.Retain([&](const BattleActor* actor) {
        return Alignment(*actor, center, centerDir) >= minAlignment;
    });
}

void BattleMapUtils::FindMapActorsByRect(TList<BattleActor*>& resObjects, Battle* battle,
                                         const LogicVector3& center, const LogicVector3& centerDir,
                                         int width, int height, int myTeamType, int teamTag,
                                         bool enableActorRadius) {
    FindMapActorsByCircle(resObjects, battle, center, std::max(width, height), myTeamType, teamTag,
                          enableActorRadius);
    // The rectangle grows with the unit's radius. Rebuilt only when that changes, which is rare.
    int size = 0;
    // Matches the starting `size` of 0. The two must change together, since the filter compares a
    // unit's radius with `size` to see whether `rect` still fits.
    RotatedRect rect(center, centerDir, width, height);
    resObjects.Retain([&](const BattleActor* actor) {
        const int radius = enableActorRadius ? actor->GetRadius() : 0;
        if (radius != size) {
            size = radius;
            // A radius of 100 turns a rectangle of 400 by 1000 into one of 500 by 1200.
            rect = RotatedRect(center, centerDir, width + radius, height + 2 * radius);
        }
        return rect.Contains(actor->GetPosition());
    });
}

void BattleMapUtils::FindMapActorsByCircularSingle(TList<BattleActor*>& resObjects, Battle* battle,
                                                   const LogicVector3& center,
                                                   LogicVector3 centerDir, int radius, int angleD1,
                                                   int myTeamType, LegionType myLegionType,
                                                   SkillAtkActorType skillAtkActorType) {
    centerDir.NormalizeD4();
    // The list first holds the candidates, chosen by their centres alone because the radius is
    // switched off; at the end it holds the winner or nothing.
    FindMapActorsByCircle(resObjects, battle, center, radius, myTeamType,
                          static_cast<int>(TeamLegionType::LEGION_ENEMY), false);
    const int minAlignment = MathUtils::CosD4(angleD1 / 2);
    const auto distance = [&](const BattleActor& actor) {
        return (actor.GetPosition() - center).magnitudeSq();
    };
    BattleActor* best = nullptr;
    int bestAlignment = -2;
    for (BattleActor* actor : resObjects) {
        if (!BattleActorUtils::IsTargetValid(myLegionType, actor) ||
            !BattleActorUtils::IsCanAtkTargetByType(skillAtkActorType, actor, nullptr))
            continue;
        const int alignment = Alignment(*actor, center, centerDir);
        if (alignment < minAlignment) continue;
        // Alignment decides first. Of two units at 9800, one 300 away and the other 500, the
        // second wins; if the distances are equal too, the one earlier in the list stays. Squared
        // distances are enough for this comparison.
        const bool isBetter = alignment > bestAlignment || (best && alignment == bestAlignment &&
                                                            distance(*best) < distance(*actor));
        if (!isBetter) continue;
        best = actor;
        bestAlignment = alignment;
    }
    resObjects.Clear();
    if (best) resObjects.Add(best);
}

bool BattleMapUtils::GetMapAroundLegalPos(Battle* battle, int crowdSize, const LogicVector3& center,
                                          LogicVector3& outPos, bool ignoreTarget) {
    return FindLegalPos(
        battle, crowdSize, center, outPos, [&](const MapAstarFind& grid, int& x, int& z) {
            // The first ring that reports a cell ends the search, so lower rings take precedence.
            for (int ring = 0; ring < kRings; ++ring)
                if (grid.FindUnBlockPosByLayer(center, crowdSize, ring, x, z, ignoreTarget))
                    return true;
            return false;
        });
}

bool BattleMapUtils::GetMapAroundBestLegalPos(Battle* battle, int crowdSize,
                                              const LogicVector3& center, const LogicVector3& dir,
                                              LogicVector3& outPos) {
    return FindLegalPos(
        battle, crowdSize, center, outPos, [&](const MapAstarFind& grid, int& x, int& z) {
            return grid.FindBestUnBlockPosByLayer(center, crowdSize, dir, kRings, x, z);
        });
}

bool BattleMapUtils::GetNearestMapAirCrashPos(Battle* battle, const LogicVector3& center,
                                              LogicVector3& outPos) {
    // Squares soon outgrow 32 bits: a distance of 50000 gives 2500000000. Starting at the maximum
    // lets the first position win, and among equally near ones the first in the list stays.
    int64_t nearest = std::numeric_limits<int64_t>::max();
    for (const LogicVector3& pos : battle->GetBattleMapPathSystem()->GetAirCrashPosList()) {
        const int64_t distance = BattleUtils::GetPositionDistanceSq(pos, center, false);
        if (distance >= nearest) continue;
        nearest = distance;
        // Written while `center` is still needed for the next positions, so the two must not be
        // the same variable.
        outPos = pos;
    }
    return true;
}

int BattleMapUtils::GetMapPosY(const LogicVector3& position) {
    const Battle* battle = BattleCore::CurBattle();
    // Only the battle is checked for null. Its map must exist by then, which is the case after
    // BattleMapMgr::OnInit().
    return battle ? battle->GetMapMgr()->GetCurrentMap()->GetPosY(position) : position.y;
}

bool BattleMapUtils::HasBlockBetween(Battle* battle, const LogicVector3& start,
                                     const LogicVector3& end, int crowdSize,
                                     CellBlockType cellBlockType) {
    // Without a battle, map manager or grid the answer is false, the same as for a free line.
    const MapAstarFind* grid =
        battle && battle->GetMapMgr() ? battle->GetMapMgr()->GetMapAstarFind() : nullptr;
    return grid && grid->HasBlockBetween(start, end, crowdSize, cellBlockType);
}
