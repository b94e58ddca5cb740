/*
 * Decides how long the long-range units of a group hold back for the short-range ones.
 * CalCommonPath picks a leading unit and a reference point, and records where each short-range
 * unit starts and how far away it may get. The two checks then compare current positions with
 * these records, and true from either means that waiting can end. Start positions and distance
 * limits share their index with shortWeaponActor, so entries must be removed from all three
 * together.
 */
#include "battle/actors/orders/CmdRuntimeDriverGroup.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/states/ActorBehaviorMgr.h"
#include "battle/actors/states/BehaviorStatusMoving.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"

namespace {

constexpr int kGiveUpDistance = 100000;  // added to a unit's distance at the start
constexpr int kGateDistance = 6;         // metres in front of the leading unit

int64_t DistanceSq(const BattleActor* actor, const LogicVector3& pos) {
    return BattleUtils::GetPositionDistanceSq(actor->GetPosition(), pos);
}

}  // namespace

// m_TargetPos keeps its old value; the checks do not use it until CalCommonPath has set it.
void CmdRuntimeDriverGroup::Clear(int cmdID) {
    m_CmdID = cmdID;
    longWeaponActor.Clear();
    shortWeaponActor.Clear();
    shortStartPosList.Clear();
    m_ShortDistanceList.Clear();
    bFinished = false;
    m_TargetActor = nullptr;
}

void CmdRuntimeDriverGroup::CalCommonPath(TList<LogicVector3>& outPathList,
                                          const LogicVector3& targetPos) {
    // Empties the caller's list before each search, so the points of two paths never mix.
    const auto findPath = [&](const BattleActor* actor) {
        constexpr int kAllAreas = -1;
        outPathList.Clear();
        actor->GetBattle()->GetMapMgr()->GetCurrentMap()->CalculatePath(
            actor->GetPosition(), targetPos, kAllAreas, outPathList);
        return outPathList.Count() > 0;
    };
    BattleActor* first = longWeaponActor[0];
    if (!findPath(first)) {
        // Without a path there is nothing to wait for: this flag makes both checks return true.
        bFinished = true;
        return;
    }
    // FrontActor reads the leader and the reference point, so both are set provisionally from the
    // first unit. If another unit turns out to be in front, its own path replaces the point. If
    // that unit has no path, the first one leads again and its point stays.
    m_TargetActor = first;
    m_TargetPos = outPathList[0];
    m_TargetActor = FrontActor();
    if (m_TargetActor != first) {
        if (findPath(m_TargetActor))
            m_TargetPos = outPathList[0];
        else
            m_TargetActor = first;
    }
    for (const BattleActor* actor : shortWeaponActor) {
        // The limit is the unit's own distance plus the allowance, squared to match DistanceSq. A
        // unit 50000 away may get up to 150000 away; the square, 22500000000, needs 64 bits.
        const int64_t distance =
            BattleUtils::GetPositionDistance(actor->GetPosition(), m_TargetPos) + kGiveUpDistance;
        shortStartPosList.Add(actor->GetPosition());
        m_ShortDistanceList.Add(distance * distance);
    }
}

/// Returns the leading unit, unless others are nearer to m_TargetPos: then the last of those.
BattleActor* CmdRuntimeDriverGroup::FrontActor() const {
    BattleActor* front = m_TargetActor;
    // Stays the leader's distance throughout the loop. With the leader at 100 and others at 64 and
    // 81, in that order, the unit at 81 is returned.
    const int64_t distance = DistanceSq(m_TargetActor, m_TargetPos);
    for (int i = 1; i < longWeaponActor.Count(); ++i)
        if (DistanceSq(longWeaponActor[i], m_TargetPos) < distance) front = longWeaponActor[i];
    return front;
}

void CmdRuntimeDriverGroup::DropLostActors() {
    const auto isLost = [&](const BattleActor* actor) {
        return !actor->IsALive() || actor->GetExeCmdID() != m_CmdID;
    };
    // Goes backwards because entries are removed on the way. All three lists lose the same index,
    // or later units would be measured against another unit's start and limit.
    for (int i = shortWeaponActor.Count() - 1; i >= 0; --i) {
        if (!isLost(shortWeaponActor[i])) continue;
        shortWeaponActor.RemoveAt(i);
        shortStartPosList.RemoveAt(i);
        m_ShortDistanceList.RemoveAt(i);
    }
    for (int i = longWeaponActor.Count() - 1; i >= 0; --i)
        if (isLost(longWeaponActor[i])) longWeaponActor.RemoveAt(i);
    // The first remaining long-range unit takes over. With none left the leader is null, which
    // IsLongWeaponCanMove checks before it calls FrontActor.
    if (m_TargetActor && isLost(m_TargetActor))
        m_TargetActor = longWeaponActor.Count() > 0 ? longWeaponActor[0] : nullptr;
}

// Waiting ends when there are no short-range units, none of them is still on the attack-move, two
// of them head in opposite directions, or one has reached its distance limit.
bool CmdRuntimeDriverGroup::IsAllShortWeaponActorFinish() const {
    if (shortWeaponActor.Count() == 0 || bFinished) return true;
    bool isAnyMoving = false;
    for (const BattleActor* actor : shortWeaponActor)
        isAnyMoving |= actor->IsALive() && actor->GetAISystem()->IsBevAFloorTrigger();
    if (!isAnyMoving || IsShortWeaponActorsDiverging()) return true;
    for (int i = 0; i < m_ShortDistanceList.Count(); ++i)
        if (DistanceSq(shortWeaponActor[i], m_TargetPos) >= m_ShortDistanceList[i]) return true;
    return false;
}

// Compares the first stretch of each unit's path, from its recorded start. A negative dot product
// means an angle of more than 90 degrees; perpendicular stretches give 0 and do not count.
bool CmdRuntimeDriverGroup::IsShortWeaponActorsDiverging() const {
    const auto firstLeg = [&](int i, LogicVector3& leg) {
        const auto& path = shortWeaponActor[i]
                               ->GetActorBehaviorMgr()
                               ->GetBehaviorStatu<BehaviorStatusMoving>(ActorBehaviorType::Moving)
                               ->GetGizmosPath();
        // A unit without a recorded start or a path has no direction yet and is passed over.
        if (i >= shortStartPosList.Count() || path.Count() == 0) return false;
        leg = path[0] - shortStartPosList[i];
        return true;
    };
    LogicVector3 one, other;
    for (int i = 0; i < shortWeaponActor.Count(); ++i) {
        if (!firstLeg(i, one)) continue;
        // Starts at 1 because unit 0 is already compared with all the others when i is 0.
        // Comparing a unit with itself does no harm, as that product is never negative.
        for (int j = 1; j < shortWeaponActor.Count(); ++j)
            if (firstLeg(j, other) && LogicVector3::DotD4(one, other) < 0) return true;
    }
    return false;
}

bool CmdRuntimeDriverGroup::IsLongWeaponCanMove() const {
    if (longWeaponActor.Count() == 0 || bFinished || !m_TargetActor) return true;

    // Wait for short-range units behind a line across the path, some metres ahead of the leader.
    const LogicVector3 from = FrontActor()->GetPosition();
    LogicVector3 dir = m_TargetPos - from;
    dir.NormalizeD4();
    const LogicVector3 gate = from + dir * kGateDistance;
    // Turned a quarter from dir, so the sign of the cross product's y tells the side of the line.
    // With dir along +z, across points along +x: a unit 3 behind the gate gives +3 and holds the
    // group, one 3 beyond it gives -3. Dead units and those the AI cannot move are ignored, or
    // they could block the group for good.
    const LogicVector3 across(dir.z, 0, -dir.x);
    for (BattleActor* actor : shortWeaponActor)
        if (actor->IsALive() && actor->IsCanAIMove() &&
            LogicVector3::CrossD4(across, actor->GetPosition() - gate).y > 0)
            return false;
    return true;
}

void CmdRuntimeDriverGroup::State(StateVisitor& visit) const {
    visit("longWeaponActor", longWeaponActor);
    visit("shortWeaponActor", shortWeaponActor);
    visit("shortStartPosList", shortStartPosList);
    visit("m_ShortDistanceList", m_ShortDistanceList);
    visit("bFinished", bFinished);
    visit("m_TargetPos", m_TargetPos);
    visit("m_TargetActor", m_TargetActor);
}
