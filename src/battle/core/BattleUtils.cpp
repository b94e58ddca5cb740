/*
 * Answers questions about a battle from the state of its teams, units and map, and keeps no state
 * of its own. The searches for a spawn point, a teleport point, a group or a transfer each run
 * through a local helper that walks the lists and leaves the choice to its caller. Where
 * candidates tie, the order of those lists decides. The geometry works on scaled integers, with
 * 10000 standing for 1 in sines and cosines; only the circle test uses floats.
 */
#include "battle/core/BattleUtils.h"

#include <algorithm>
#include <cmath>

#include "base/QuaternionD4.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleLegion.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/actors/teams/BattleTeamGroup.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapConfig.h"
#include "battle/map/MapFogMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/Attributes.h"
#include "tables/battle/BattleTypes.h"

using enum ResAttrType;

// --- distances ---

int BattleUtils::GetPositionDistance(const LogicVector3& self, const LogicVector3& target,
                                     bool ignoreX) {
    if (ignoreX) return std::abs(target.z - self.z);
    return LogicVector3(target.x - self.x, 0, target.z - self.z).magnitudeD4();
}

// Saves the square root when distances are only compared. Square the range in 64 bits too: 50000 *
// 50000 no longer fits an int.
int64_t BattleUtils::GetPositionDistanceSq(const LogicVector3& self, const LogicVector3& target,
                                           bool ignoreX) {
    return LogicVector3(ignoreX ? 0 : target.x - self.x, 0, target.z - self.z).magnitudeSq();
}

int BattleUtils::GetBattleActorDistance(const BattleActor* actor, const BattleActor* target,
                                        bool ignoreX) {
    return GetPositionDistance(actor->GetPosition(), target->GetPosition(), ignoreX);
}

int BattleUtils::GetBattleActorDistance(const BattleActor* actor, const LogicVector3& targetPos) {
    return GetPositionDistance(actor->GetPosition(), targetPos);
}

int64_t BattleUtils::GetBattleActorDistanceSq(const BattleActor* actor, const BattleActor* target,
                                              bool ignoreX) {
    return GetPositionDistanceSq(actor->GetPosition(), target->GetPosition(), ignoreX);
}

// --- teams ---

const TList<BattleTeam*>* BattleUtils::GetTeamListByLegionType(const Battle* battle,
                                                               LegionType legionType) {
    const BattleLegion* legion = battle->GetLegion(legionType);
    return legion ? &legion->GetTeamList() : nullptr;
}

BattleTeam* BattleUtils::GetTeamByPlayerID(const Battle* battle, int playerID) {
    return battle->GetTeamByPlayerID(playerID);
}

BattleActor* BattleUtils::GetBaseByLegionType(const Battle* battle, LegionType /*legionType*/,
                                              BattleActorType actorType) {
    // Other types give null, even if the legion has such units.
    if (actorType != BattleActorType::BASE && actorType != BattleActorType::HERO) return nullptr;
    const auto* teams = GetTeamListByLegionType(battle, LegionType::LEGION_JUSTICE);
    if (!teams) return nullptr;
    for (const BattleTeam* team : *teams)
        if (const auto& members = team->GetMember(actorType); members.Count() > 0)
            return members[0];
    return nullptr;
}

BattleActor* BattleUtils::GetAttrEffectTarget(ResAttrType attrType, BattleActor* hero,
                                              BattleActor* wall) {
    // An attribute that is not listed goes to the hero, so a new defensive one reaches the wall
    // only once it is added here.
    constexpr ResAttrType kDefence[] = {
        EN_ATTR_MAX_HP,      EN_ATTR_ARMOR,         EN_ATTR_FIRE_ELE_RES,  EN_ATTR_ICE_ELE_RES,
        EN_ATTR_RAY_ELE_RES, EN_ATTR_LIGHT_ELE_RES, EN_ATTR_CHAOS_ELE_RES, EN_ATTR_ENEMY_DAMAGE_ADD,
        EN_ATTR_ALL_ELE_RES};
    return std::ranges::find(kDefence, attrType) != std::end(kDefence) ? wall : hero;
}

// --- sight ---

bool BattleUtils::IsPosInLegionVisual(const BattleLegion* legion, const LogicVector3& pos) {
    const MapFogMgr* fog = legion->GetBattle()->GetMapMgr()->GetMapFogMgr();
    // Without a fog manager the map hides nothing, and each position counts as seen.
    return !fog || fog->IsCanBeVisibleInFogByLegionType(pos, legion->GetLegionType());
}

bool BattleUtils::IsTargetInLegionVisual(const BattleLegion* legion, const BattleActor* target) {
    return target->IsALive() && IsPosInLegionVisual(legion, target->GetPosition());
}

// Asks the AI vision of the team's units one by one, while the legion's version asks the fog of
// the map. One unit that sees the target is enough.
bool BattleUtils::IsTargetInTeamVisual(const BattleTeam* team, BattleActor* target) {
    if (!target->IsALive()) return false;
    for (const BattleActor* actor : team->GetActorList())
        if (actor->GetAISystem()->GetActorAIVision()->IsTargetInVisual(target)) return true;
    return false;
}

bool BattleUtils::IsTargetInTeamVisual(const BattleTeam* team, const LogicVector3& pos) {
    for (const BattleActor* actor : team->GetActorList())
        if (actor->GetAISystem()->GetActorAIVision()->IsTargetPosInVisual(pos)) return true;
    return false;
}

bool BattleUtils::IsHideInFog(const BattleActor* attacker, const BattleActor* target) {
    if (!attacker || !target) return true;
    const LegionType from = attacker->GetLegionType(), to = target->GetLegionType();
    if (from == to) return true;
    const bool isNeutral = from == LegionType::LEGION_NEUTRAL || to == LegionType::LEGION_NEUTRAL;
    // For a viewer of legion A, a neutral unit attacking A gives false, and A attacking a neutral
    // unit gives true. A attacking another legion that is not neutral gives false.
    return isNeutral && to != BattleCore::GetSrcControlLegionType();
}

// --- positions of teams ---

namespace {

/// Calls `visit(team, isNearer)` for each team of the legion that still has its base.
/// `isNearer(pos)` is true when no position tested before was as near to `from`.
template <class Visit>
void ForEachTeamWithBase(const Battle* battle, const BattleTeam* ownTeam, const LogicVector3& from,
                         const Visit& visit) {
    // Shared by all calls of `isNearer` during one walk, so positions compete across teams. The
    // start value lets the first one win.
    int nearest = INT32_MAX;
    for (const BattleTeam* team : battle->GetTeamList()) {
        // A team that lost its base drops out here, so the callers need not exclude `ownTeam`
        // themselves.
        if (team->GetLegionType() != ownTeam->GetLegionType() || !team->IsAnyBaseAlive()) continue;
        visit(*team, [&](const LogicVector3& pos) {
            const int distance = BattleUtils::GetPositionDistance(pos, from);
            // Stores the new minimum as well as comparing, so a caller must ask only about a
            // position it can really use. The strict comparison keeps the earlier team on a tie.
            return distance < nearest ? (nearest = distance, true) : false;
        });
    }
}

}  // namespace

bool BattleUtils::GetTeamValidSpawnTransfom(const Battle* battle, BattleTeamType teamType,
                                            LogicVector3& pos, LogicVector3& dir) {
    const BattleTeam* ownTeam = battle->GetTeam(teamType);
    LogicVector3 ownPos, ownDir;
    // The team's own spawn point is needed even if its base is gone: the distances to the other
    // teams are measured from it.
    if (!ownTeam || !BattleCreateUtils::GetSpawnTransform(battle, teamType, ownPos, ownDir))
        return false;
    if (ownTeam->IsAnyBaseAlive()) {
        pos = ownPos;
        dir = ownDir;
        return true;
    }
    ForEachTeamWithBase(battle, ownTeam, ownPos, [&](const BattleTeam& team, const auto& isNearer) {
        LogicVector3 position, direction;
        // The lookup must come before `isNearer`. A team without a spawn point would otherwise
        // lower the minimum and could shut out a usable one. The local variables keep a failed
        // lookup away from the outputs.
        if (!BattleCreateUtils::GetSpawnTransform(battle, team.GetTeamType(), position,
                                                  direction) ||
            !isNearer(position))
            return;
        pos = position;
        dir = direction;
    });
    // Also reached when no team qualified, so the result alone does not tell whether the outputs
    // were set.
    return true;
}

// Works like `GetTeamValidSpawnTransfom`, but with teleport points and without a direction.
bool BattleUtils::GetTeamBaseValidTpTransfom(const Battle* battle, BattleTeamType teamType,
                                             LogicVector3& pos) {
    const BattleTeam* ownTeam = battle->GetTeam(teamType);
    LogicVector3 ownPos;
    if (!ownTeam || !BattleCreateUtils::GetMapTeamBaseTpPos(battle, teamType, ownPos)) return false;
    if (ownTeam->IsAnyBaseAlive()) {
        pos = ownPos;
        return true;
    }
    ForEachTeamWithBase(battle, ownTeam, ownPos, [&](const BattleTeam& team, const auto& isNearer) {
        LogicVector3 position;
        if (BattleCreateUtils::GetMapTeamBaseTpPos(battle, team.GetTeamType(), position) &&
            isNearer(position))
            pos = position;
    });
    return true;
}

// --- groups ---

namespace {

/// Calls visit(group, position) with the average position of the ground units and of the flying
/// units of each opposing group, until it returns true.
template <class Visit>
void ForEachOpponent(const Battle* battle, LegionType legionType, const Visit& visit) {
    for (const BattleTeam* team : battle->GetTeamList()) {
        const LegionType teamLegion = team->GetLegionType();
        if (teamLegion == legionType || teamLegion == LegionType::LEGION_NEUTRAL) continue;
        // The ground position is visited first, and the flying one only if that visit returned
        // false. The `return` leaves both loops at once. Empty group slots are skipped.
        for (const auto& group : team->GetAllTeamGroup())
            if (group && (visit(group.get(), group->GetAVGPositionGround()) ||
                          visit(group.get(), group->GetAVGPositionAir())))
                return;
    }
}

}  // namespace

BattleTeamGroup* BattleUtils::GetOppTeamGroupByDistance(const Battle* battle, LegionType legionType,
                                                        const LogicVector3& center, int range) {
    BattleTeamGroup* found = nullptr;
    ForEachOpponent(battle, legionType, [&](BattleTeamGroup* group, const LogicVector3& position) {
        // Takes the first group in range, which need not be the nearest. A distance equal to
        // `range` is still inside. Widening before the multiplication keeps the square from
        // overflowing.
        if (GetPositionDistanceSq(position, center) > int64_t{range} * range) return false;
        found = group;
        return true;
    });
    return found;
}

BattleTeamGroup* BattleUtils::GetOppNearestTeamGroup(const Battle* battle, LegionType legionType,
                                                     const LogicVector3& center) {
    BattleTeamGroup* found = nullptr;
    int nearest = INT32_MAX;
    ForEachOpponent(battle, legionType, [&](BattleTeamGroup* group, const LogicVector3& position) {
        const int distance = GetPositionDistance(position, center);
        if (distance < nearest) {
            nearest = distance;
            found = group;
        }
        // Never stops the walk, since a later group may be nearer. Each group competes with both
        // its positions, and the first one wins a tie.
        return false;
    });
    return found;
}

LogicVector3 BattleUtils::GetAVGPosition(const Battle* battle, const TList<BattleActor*>& list) {
    LogicVector3 sum;
    int count = 0;
    for (const BattleActor* actor : list) {
        if (!actor || !actor->IsALive()) continue;
        sum += actor->GetPosition();
        ++count;
    }
    // Also avoids a division by zero.
    if (count == 0) return {};
    LogicVector3 middle = sum / count;
    // The averaged height is replaced by the height that the map gives at the middle.
    middle.y = battle->GetMapMgr()->GetCurrentMap()->GetPosY(middle);
    return middle;
}

// Skips null and dead entries. If none remain, the result is the zero vector, which looks the same
// as a unit standing at the origin. The result keeps the unit's own height, although the distance
// ignores it.
LogicVector3 BattleUtils::GetNearestActorPos(const TList<BattleActor*>& list,
                                             const LogicVector3& targetPos) {
    LogicVector3 found;
    int64_t nearest = INT64_MAX;
    for (const BattleActor* actor : list) {
        if (!actor || actor->IsDead()) continue;
        const int64_t distance = GetPositionDistanceSq(actor->GetPosition(), targetPos);
        if (distance >= nearest) continue;
        nearest = distance;
        found = actor->GetPosition();
    }
    return found;
}

// Gives a spot where a unit really stands, which the average need not be: for units at x = 0, 10
// and 50 the average is 20, and the result is 10.
LogicVector3 BattleUtils::GetNearestActorPosToAVGPos(const Battle* battle,
                                                     const TList<BattleActor*>& list) {
    return GetNearestActorPos(list, GetAVGPosition(battle, list));
}

// --- areas of the map ---

namespace {

LogicVector3 ToVector(const MobaVector3& position) {
    return {position.X, position.Y, position.Z};
}

/// Returns the transfer that leads from the area of `start` towards that of `end`; null when they
/// are the same.
const MapAreaTransferConfig* FindTransfer(const Battle* battle, const LogicVector3& start,
                                          const LogicVector3& end) {
    const MobaPvpConfig* map = battle->GetMobaPvpConfig();
    if (!map) return nullptr;
    const MapNeutralConfig& neutral = map->stNeutralConfig;
    // Capped by the size of the array, so a larger count in the table cannot lead past its end.
    const int count = std::min<int>(neutral.chAreaCnt, std::size(neutral.astAreaConfigs));
    if (count < 2) return nullptr;
    const std::span areas(neutral.astAreaConfigs, static_cast<size_t>(count));
    // The main area is both the default for positions and the hub for detours, so without it no
    // transfer can be chosen.
    const auto main = std::ranges::find_if(areas, [](const MapAreaConfig& area) {
        return area.chMapAreaType == static_cast<int>(MapAreaType::ARAETYPE_MAIN);
    });
    if (main == areas.end()) {
        LogUtils::LogError("GetMapTransferInPos not find ARAETYPE_MAIN");
        return nullptr;
    }
    // A position outside all circles belongs to the main area. Where circles overlap, the last
    // match in the table wins, so the order of the table matters. A position exactly on the edge
    // is inside.
    const auto areaOf = [&](const LogicVector3& pos) {
        const MapAreaConfig* found = &*main;
        for (const MapAreaConfig& area : areas) {
            const int64_t radius = area.iRadius;
            if (area.chMapAreaType != main->chMapAreaType &&
                BattleUtils::GetPositionDistanceSq(ToVector(area.stCenterPos), pos) <=
                    radius * radius)
                found = &area;
        }
        return found;
    };
    const MapAreaConfig *from = areaOf(start), *to = areaOf(end);
    if (from->chAreaID == to->chAreaID) return nullptr;
    // Looks for a direct transfer first, then for one to the main area. If area 2 has no transfer
    // to area 3, the unit is sent to the main area, and the next query from there can lead on to
    // 3.
    for (const int targetArea : {int{to->chAreaID}, int{main->chAreaID}})
        for (int i = 0; i < from->chTransferCnt && i < std::ssize(from->astTransfers); ++i)
            if (from->astTransfers[i].chTransferOutAreaID == targetArea)
                return &from->astTransfers[i];
    // Different areas without a suitable transfer end here as well, so callers treat them like a
    // single area.
    return nullptr;
}

}  // namespace

// Gives only the next goal of a journey: the entry of the transfer, or `end` itself if none is
// needed or found. After a transfer, ask again from the new position.
void BattleUtils::GetMapTransferInPos(const Battle* battle, const LogicVector3& start,
                                      const LogicVector3& end, LogicVector3& outPos) {
    const MapAreaTransferConfig* transfer = FindTransfer(battle, start, end);
    outPos = transfer ? ToVector(transfer->stTransferInPos) : end;
}

bool BattleUtils::GetMapTransferInOtherArea(const Battle* battle, const LogicVector3& start,
                                            const LogicVector3& end) {
    return FindTransfer(battle, start, end) != nullptr;
}

// --- geometry ---

int BattleUtils::orientation(const LogicVector3& p, const LogicVector3& q, const LogicVector3& r) {
    // This is the cross product of the two steps p to q and q to r, widened to 64 bits before
    // multiplying. With p = (0, 0), q = (10, 0) and r = (10, 5) in x and z it is 0 * 0 - 5 * 10 =
    // -50, so the result is 2.
    const int64_t side = int64_t{r.x - q.x} * (q.z - p.z) - int64_t{r.z - q.z} * (q.x - p.x);
    return side == 0 ? 0 : side > 0 ? 1 : 2;
}

// Checks only the box around p and r, so q must already be known to lie on their line. For p = (0,
// 0) and r = (10, 10), the point (2, 8) passes too.
bool BattleUtils::onSegment(const LogicVector3& p, const LogicVector3& q, const LogicVector3& r) {
    return q.x >= std::min(p.x, r.x) && q.x <= std::max(p.x, r.x) && q.z >= std::min(p.z, r.z) &&
           q.z <= std::max(p.z, r.z);
}

bool BattleUtils::SegSegIntersect(const LogicVector3& p1, const LogicVector3& q1,
                                  const LogicVector3& p2, const LogicVector3& q2) {
    const int o1 = orientation(p1, q1, p2), o2 = orientation(p1, q1, q2);
    const int o3 = orientation(p2, q2, p1), o4 = orientation(p2, q2, q1);
    // The first part holds when each segment separates the ends of the other. The rest handles
    // ends that lie on the other's line: segments from 0 to 10 and from 5 to 20 on one axis give
    // four zeros, and `onSegment` finds that 5 lies within the first. Touching counts as
    // intersecting.
    return (o1 != o2 && o3 != o4) || (o1 == 0 && onSegment(p1, p2, q1)) ||
           (o2 == 0 && onSegment(p1, q2, q1)) || (o3 == 0 && onSegment(p2, p1, q2)) ||
           (o4 == 0 && onSegment(p2, q1, q2));
}

bool BattleUtils::Line_Rect_Intersection(const LogicVector3& start, const LogicVector3& end,
                                         const LogicVector3& center, int angleY, int width,
                                         int height) {
    QuaternionD4 rotation;
    rotation.FromAngleAxis(angleY, LogicVector3::up);
    const LogicVector3 axis = rotation * LogicVector3::right;
    // The sign of the cross product tells on which side of the width axis a point lies. A point
    // exactly on the axis counts as not above.
    const bool isStartAbove = (start - center).CrossD4(axis).y > 0;
    const bool isEndAbove = (end - center).CrossD4(axis).y > 0;
    if (isStartAbove != isEndAbove) return true;

    // Halving drops the remainder, so a width of 5 is treated as 4.
    const int w = width / 2, h = height / 2;
    const auto corner = [&](int x, int z) { return center + rotation * LogicVector3(x, 0, z); };
    const LogicVector3 a = corner(-w, -h), ab = corner(w, -h) - a, ad = corner(-w, h) - a;
    const auto isWithin = [&](const LogicVector3& side) {
        // Projects `end` onto an edge that starts at corner `a`. The value lies between 0 and the
        // edge's dot product with itself when the point is level with that edge. Both products
        // have the same scale, so no division is needed.
        const int along = LogicVector3::DotD4(end - a, side);
        return along >= 0 && along <= LogicVector3::DotD4(side, side);
    };
    return isWithin(ab) && isWithin(ad);
}

bool BattleUtils::Line_Rect_Intersection(const LogicVector3& start, const LogicVector3& end,
                                         const LogicVector3& center, const LogicVector3& faceTo,
                                         int width, int height) {
    int cos = LogicVector3::DotD4(LogicVector3::forward, faceTo);
    // Follows from sin² + cos² = 1 and needs a `faceTo` of length 1, that is 10000. A cosine of
    // 6000 leaves 10000 - 3600 = 6400, whose root in this scale is 8000.
    int sin = static_cast<int>(MathUtils::SqrtD4(10000 - int64_t{cos} * cos / 10000));
    cos = faceTo.z > 0 ? std::abs(cos) : -std::abs(cos);
    // The root has lost its sign, so the sign comes from `faceTo.x`, as that of the cosine comes
    // from `faceTo.z`.
    sin = faceTo.x > 0 ? std::abs(sin) : -std::abs(sin);
    const int w = width / 2, h = height / 2;
    const auto corner = [&](int x, int z) {
        // Turns the rectangle so that its height runs along `faceTo`. With cos 6000 and sin 8000,
        // the point x = 0, z = 50 moves to (40, 30). Dividing after the sum loses less to
        // rounding.
        return LogicVector3((x * cos + z * sin) / 10000, 0, (z * cos - x * sin) / 10000) + center;
    };
    // The corners go round the rectangle, so neighbours form its edges, and `% 4` joins the last
    // to the first.
    const LogicVector3 corners[] = {corner(-w, h), corner(w, h), corner(w, -h), corner(-w, -h)};
    for (int i = 0; i < 4; ++i)
        if (SegSegIntersect(start, end, corners[i], corners[(i + 1) % 4])) return true;
    return false;
}

bool BattleUtils::Line_Circle_Intersection(engine::Vec2 start, engine::Vec2 end,
                                           engine::Vec2 circleCenter, float radius,
                                           engine::Vec2& i1, engine::Vec2& i2) {
    constexpr float kEpsilon = 1e-7f;
    i1 = i2 = {};
    // Puts start + t * segment into the equation of the circle and solves the quadratic for t. As
    // t is not limited to 0..1, points beyond the ends count too: from (0, 0) to (1, 0), a circle
    // at (5, 0) with radius 2 gives a = 1, b = -10, c = 21, a discriminant of 16, and t = 7 and 3.
    const engine::Vec2 segment = end - start, from = start - circleCenter;
    const float a = segment.x * segment.x + segment.y * segment.y;
    const float b = 2 * (segment.x * from.x + segment.y * from.y);
    const float c = from.x * from.x + from.y * from.y - radius * radius;
    const float discriminant = b * b - 4 * a * c;
    // A tiny `a` means that start and end coincide, and the divisions by 2a below would fail.
    if (a <= kEpsilon || discriminant < -kEpsilon) return false;
    // The line just touches the circle. Only `i1` is set, and `i2` keeps its reset value although
    // the result is true.
    if (std::abs(discriminant) < kEpsilon) {
        i1 = start + segment * (-b / (2 * a));
        return true;
    }
    const float root = std::sqrt(discriminant);
    // `i1` takes the larger t, so it is the later point in the direction from start to end, and
    // `i2` the earlier one.
    i1 = start + segment * ((root - b) / (2 * a));
    i2 = start + segment * ((-b - root) / (2 * a));
    return true;
}
