/*
 * Puts units down after a skill has moved them, and picks stopping points for moves that cannot
 * reach their end. Land() settles the position, takes the height from the map and then moves the
 * unit; LandInPlace() runs the same steps from where the unit stands.
 */
#include "battle/skills/nodes/Landing.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapAstarFind.h"
#include "foundation/LogUtils.h"

void Land(BattleActor& actor, LogicVector3 position, const Landing& landing) {
    const BattleMapMgr* map = actor.GetBattle()->GetMapMgr();
    if (!map || !map->GetCurrentMap()) return;
    if (actor.GetCrowdSize() < 1) {  // takes up no cells, and may fly
        position.y = actor.GetPosition().y;
    } else {
        int x, z;
        // The two failures differ: without a free cell the unit falls back to its current position
        // and still gets the ground height there, while a position off the map leaves it
        // untouched.
        if (landing.needsFreeCell && !FindFreePosition(actor, position)) {
            LogUtils::LogError(std::string(landing.sender) + "cannotfindlegalpositionpos:{0}",
                               position);
            position = actor.GetPosition();
        } else if (!landing.needsFreeCell &&
                   !map->GetMapAstarFind()->GetCellIndexByPos(position, x, z)) {
            return LogUtils::LogError(std::string(landing.sender) + "moveoutofmap:{0}", position);
        }
        position.y = map->GetCurrentMap()->GetPosY(position);
    }
    if (position != actor.GetPosition()) actor.SetPosition(position, landing.reason);
}

void LandInPlace(BattleActor& actor, const char* sender) {
    Land(actor, actor.GetPosition(), {.sender = sender, .needsFreeCell = !actor.IsHero()});
}

bool FindFreePosition(const BattleActor& actor, LogicVector3& position) {
    LogicVector3 found;
    if (!BattleMapUtils::GetMapAroundLegalPos(actor.GetBattle(), actor.GetCrowdSize(), position,
                                              found, true))
        return false;
    position = found;
    return true;
}

LogicVector3 FindReachableEnd(const BattleMap& map, const LogicVector3& start,
                              const LogicVector3& end) {
    const LogicVector3 reached = map.GetCanReachPosition(start, end);
    LogicVector3 nearest = start;
    // Squared distances, so half means about 71% of the way. For an end 10 away, stopping at 8 (64
    // >= 50) tries the nearest reachable position, while 7 (49 < 50) keeps `reached`.
    const bool isFar = BattleUtils::GetPositionDistanceSq(start, reached) >=
                       BattleUtils::GetPositionDistanceSq(start, end) / 2;
    return isFar && map.FindNearestCanReachPos(reached, nearest) ? nearest : reached;
}
