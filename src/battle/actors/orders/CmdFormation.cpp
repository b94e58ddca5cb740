/*
 * Gives each unit of an order its own place around the target. The first request from a layer does
 * the work for that whole layer, and later requests only look up the result. Ground and air keep
 * separate results but share the scratch lists, so the steps must stay in order: Sort fills the
 * lists, CalcFormationPos takes its counts from them, and MapPos2Actor empties them again. A
 * result stays in use until Clear(), which must therefore run before the object serves another
 * order.
 */
#include "battle/actors/orders/CmdFormation.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "foundation/LogUtils.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

constexpr int kMaxClimb = 40000;  // height difference to the target that rules a position out

/// Returns the index of the item nearest to `pos`, or -1 for an empty list.
template <class List, class Getter>
int FindNearest(const List& list, const LogicVector3& pos, Getter&& getPosition) {
    // -1 makes the loop accept the first item whatever its distance. Ties keep the earlier item:
    // squared distances 9, 4, 4 give index 1.
    int nearest = -1;
    int64_t minDistanceSq = 0;
    for (int i = 0; i < list.Count(); ++i) {
        const int64_t distanceSq = BattleUtils::GetPositionDistanceSq(getPosition(list[i]), pos);
        if (nearest >= 0 && distanceSq >= minDistanceSq) continue;
        nearest = i;
        minDistanceSq = distanceSq;
    }
    return nearest;
}

}  // namespace

// The temporary lists are left alone, as each is emptied before it is next filled.
void CmdFormation::Clear() {
    m_FormationInfo.Clear();
    for (Layer* layer : {&m_Ground, &m_Air}) {
        layer->isCalculated = false;
        layer->actors.Clear();
    }
}

LogicVector3 CmdFormation::GetActorFormationPos(BattleActor* actor,
                                                const TList<BattleActor*>& ctrlActor,
                                                const LogicVector3& targetPos) {
    BattleFormationSystem& system = *actor->GetBattle()->GetBattleFormationSystem();
    if (!system.IsLoaded()) return targetPos;

    const bool isGround = actor->GetActorMoveType() == ResActorMoveType::ACTORMOVETYPE_GROUND;
    Layer& layer = isGround ? m_Ground : m_Air;
    // This must be a reference: the layout is filled further down, after it is bound.
    const auto& positions = isGround ? m_FormationInfo.layout_ground : m_FormationInfo.layout_air;
    if (!layer.isCalculated) {
        // Set before the result is known, so a failed calculation is not repeated. The actor list
        // then stays empty, and units of this layer get targetPos until Clear().
        layer.isCalculated = true;
        Sort(ctrlActor, isGround);
        m_FormationInfo.center = targetPos;
        CalcFormationPos(system, targetPos - actor->GetPosition(), isGround);
        // Has to come before the mapping, so that units are matched by distance to their final
        // places. Air positions skip this step.
        if (isGround) PutOnReachableGround(*actor->GetBattle()->GetMapMgr()->GetCurrentMap());
        MapPos2Actor(positions, layer.actors);
    }
    // The two lists run in parallel: actors[i] stands at positions[i]. A unit that was dead or not
    // in ctrlActor when the layer was calculated is not found here.
    for (int i = 0; i < layer.actors.Count(); ++i)
        if (layer.actors[i] == actor) return positions[i];
    LogUtils::LogError("GetActorFormationPos failed, Can not find Pos !!!");
    return targetPos;
}

/// Sorts the living units of this layer by weapon range.
void CmdFormation::Sort(const TList<BattleActor*>& ctrlActor, bool isGround) {
    m_TempShortActorList.Clear();
    m_TempLongActorList.Clear();
    const auto moveType =
        isGround ? ResActorMoveType::ACTORMOVETYPE_GROUND : ResActorMoveType::ACTORMOVETYPE_AIR;
    for (BattleActor* actor : ctrlActor) {
        if (!actor->IsALive() || actor->GetActorMoveType() != moveType) continue;
        const bool isShort = actor->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_DISTANCE;
        (isShort ? m_TempShortActorList : m_TempLongActorList).Add(actor);
    }
}

void CmdFormation::CalcFormationPos(BattleFormationSystem& system, LogicVector3 dir,
                                    bool isGround) {
    dir.y = 0;  // a slope must not turn the formation
    dir.NormalizeD4();
    const int shortCnt = m_TempShortActorList.Count();
    (isGround ? m_FormationInfo.direction_ground : m_FormationInfo.direction_air) = dir;
    (isGround ? m_FormationInfo.shortCnt_ground : m_FormationInfo.shortCnt_air) = shortCnt;
    system.CalcFormationPos(shortCnt, m_TempLongActorList.Count(), !isGround, m_FormationInfo);
}

/// Replaces unreachable positions with the nearest reachable one.
void CmdFormation::PutOnReachableGround(const BattleMap& map) {
    const LogicVector3& center = m_FormationInfo.center;
    // The limit itself is already too steep, upwards and downwards: a difference of 39999 passes,
    // 40000 does not.
    const auto isTooSteep = [&](int y) { return MathUtils::Abs(center.y - y) >= kMaxClimb; };
    auto& positions = m_FormationInfo.layout_ground;
    m_ValidList.Clear();
    m_InvalidList.Clear();
    for (int i = 0; i < positions.Count(); ++i) {
        // The ground height is stored first because both checks below, and the later distance
        // comparisons, use it.
        positions[i].y = map.GetPosY(positions[i]);
        const bool isValid = map.IsPostionCanReach(positions[i]) && !isTooSteep(positions[i].y);
        (isValid ? m_ValidList : m_InvalidList).Add(i);
    }
    for (const int i : m_InvalidList) {
        // The result is an index into m_ValidList, not into positions, hence the double lookup
        // below. With valid positions 0 and 2 and invalid position 1, a result of 1 means position
        // 2. Several units can end up sharing one place.
        const int nearest =
            FindNearest(m_ValidList, positions[i], [&](int index) { return positions[index]; });
        if (nearest >= 0) {
            positions[i] = positions[m_ValidList[nearest]];
            continue;
        }
        // Reached only when no position of the block is valid. Each position then searches the map
        // on its own, and if the point found is too far above or below the target, the search is
        // repeated from the centre.
        LogicVector3 pos = center;
        map.FindNearestCanReachPos(positions[i], pos);
        pos.y = map.GetPosY(pos);
        if (isTooSteep(pos.y)) map.FindNearestCanReachPos(center, pos);
        positions[i] = pos;
    }
}

/// Each position goes to the nearest unit without one, short-range units first.
void CmdFormation::MapPos2Actor(const TList<LogicVector3>& positions, TList<BattleActor*>& actors) {
    // Too few positions would leave units without a place, so nothing is assigned at all. Surplus
    // positions are harmless, as the loop stops when both lists are empty.
    if (positions.Count() < m_TempShortActorList.Count() + m_TempLongActorList.Count())
        return LogUtils::LogError("MapPos2Actor failed, Count Error !!!");
    for (const LogicVector3& pos : positions) {
        // Chosen anew for each position. With two short-range units and one long-range unit,
        // positions 0 and 1 go to the short-range ones and position 2 to the other. It is a
        // reference, so the removal below shrinks the member list and no unit is picked twice.
        auto& candidates =
            m_TempShortActorList.Count() > 0 ? m_TempShortActorList : m_TempLongActorList;
        const int nearest = FindNearest(
            candidates, pos, [](const BattleActor* actor) { return actor->GetPosition(); });
        if (nearest < 0) return;
        actors.Add(candidates[nearest]);
        candidates.RemoveAt(nearest);
    }
}

void CmdFormation::Layer::State(StateVisitor& visit) const {
    visit("isCalculated", isCalculated);
    visit("actors", actors);
}

void CmdFormation::State(StateVisitor& visit) const {
    visit("m_FormationInfo", m_FormationInfo);
    visit("m_Ground", m_Ground);
    visit("m_Air", m_Air);
}
