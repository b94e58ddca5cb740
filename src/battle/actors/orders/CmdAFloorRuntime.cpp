/*
 * Sends units to a point with a path and an attack-move event. If the team's AI setting asks for
 * it, DoCmd first splits the ground units into groups around long-range units: the short-range
 * ones leave at once, the long-range ones may be held. OnFixedUpdate releases held units through
 * UpdateGroups, and finishes the order when no group waits and no unit has its attack-move trigger
 * set.
 */
#include "battle/actors/orders/CmdAFloorRuntime.h"

#include <span>

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorUtils.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAIConfig.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/ai/ActorAIVision.h"
#include "battle/core/BattleUtils.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "tables/battle/Monsters.h"

namespace {

// Squared before use: 500000 * 500000 is 250000000000, too big for 32 bits, hence int64_t.
constexpr int64_t kGroupRadius = 500000;

bool IsLongRange(const BattleActor* actor) {
    return actor->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_LONGDISTANCE;
}

}  // namespace

void CmdAFloorRuntime::OnCreate() {
    m_CmdRuntimeType = CmdRuntimeType::AFLOOR;
}

void CmdAFloorRuntime::DoCmd(const TList<BattleActor*>& ctrlActor, const LogicVector3& targetPos,
                             bool bPlayerOp) {
    // The base call and the target come first: the sends below read m_TargetPos and m_CtrlActor,
    // and this class does not fill the latter itself.
    CmdRuntime::DoCmd(ctrlActor, targetPos, bPlayerOp);
    m_TargetPos = targetPos;
    if (m_Owner->GetActorAIConfig()->GetAFloorNearActorFirst()) {
        FormGroups();
        for (int i = 0; i < m_CurAfloorGroupCnt; ++i) StartGroup(m_AfloorGroups[i]);
        // Units without a group: short-range ones with no long-range unit near, or whoever is left
        // once all 20 groups are taken.
        for (BattleActor* actor : m_TempActorList) SendCmdAFloor(actor);
    } else {
        for (BattleActor* actor : m_CtrlActor) SendCmdAFloor(actor);
    }
    NotifyStart();
}

/// Forms a group around each long-range ground unit that has none yet. Flying units go at once.
void CmdAFloorRuntime::FormGroups() {
    m_TempActorList.Clear();
    for (BattleActor* actor : m_CtrlActor) {
        if (actor->IsFlying()) {
            SendCmdAFloor(actor);
            continue;
        }
        actor->GetAISystem()->SetBevMoveForwardTrigger(false);
        actor->GetAISystem()->SetBevAttackTrigger(false);
        m_TempActorList.Add(actor);
    }
    // Each pass takes the first long-range unit left as the seed. When none is left, the count
    // already equals the groups formed.
    for (m_CurAfloorGroupCnt = 0; m_CurAfloorGroupCnt < m_MaxAfloorGroupCnt;
         ++m_CurAfloorGroupCnt) {
        int seed = 0;
        while (seed < m_TempActorList.Count() && !IsLongRange(m_TempActorList[seed])) ++seed;
        if (seed == m_TempActorList.Count()) return;

        CmdRuntimeDriverGroup& group = m_AfloorGroups[m_CurAfloorGroupCnt];
        const LogicVector3 center = m_TempActorList[seed]->GetPosition();
        group.Clear(m_CmdID);
        group.longWeaponActor.Add(m_TempActorList[seed]);
        m_TempActorList.RemoveAt(seed);
        // Backwards, so that RemoveAt skips nobody. Only the distance to the seed counts: with the
        // seed at x = 0, units at 400000 and 500000 join, one at 600000 stays in the list.
        for (int i = m_TempActorList.Count() - 1; i >= 0; --i) {
            BattleActor* actor = m_TempActorList[i];
            if (BattleUtils::GetPositionDistanceSq(actor->GetPosition(), center) >
                kGroupRadius * kGroupRadius)
                continue;
            (IsLongRange(actor) ? group.longWeaponActor : group.shortWeaponActor).Add(actor);
            m_TempActorList.RemoveAt(i);
        }
    }
}

void CmdAFloorRuntime::StartGroup(CmdRuntimeDriverGroup& group) {
    if (group.shortWeaponActor.Count() == 0) return SendLongWeaponActors(group);
    group.CalCommonPath(m_TempPathList, m_TargetPos);
    for (BattleActor* actor : group.shortWeaponActor) SendCmdAFloor(actor);
    if (group.IsLongWeaponCanMove())
        SendLongWeaponActors(group);
    else
        SendActorsInReach(group);
}

void CmdAFloorRuntime::SendLongWeaponActors(CmdRuntimeDriverGroup& group) {
    // The list keeps its units, but bFinished makes UpdateGroups pass over the group, so they are
    // not sent again.
    group.bFinished = true;
    for (BattleActor* actor : group.longWeaponActor) SendCmdAFloor(actor);
}

/// Units that can already attack need not wait.
void CmdAFloorRuntime::SendActorsInReach(CmdRuntimeDriverGroup& group) {
    for (int i = group.longWeaponActor.Count() - 1; i >= 0; --i) {
        BattleActor* actor = group.longWeaponActor[i];
        BattleActor* target = actor->GetAISystem()->GetActorAIVision()->GetTarget();
        if (!target || !BattleActorUtils::IsCanAtkTargetByType(actor, target)) continue;
        SendCmdAFloor(actor);
        // Removed once sent, so that a later SendLongWeaponActors does not order the unit twice.
        group.longWeaponActor.RemoveAt(i);
    }
    group.bFinished = group.longWeaponActor.Count() == 0;
}

void CmdAFloorRuntime::SendCmdAFloor(BattleActor* actor) {
    RequestPath(actor, m_TargetPos,
                m_Formation.GetActorFormationPos(actor, m_CtrlActor, m_TargetPos));
    actor->GetActorEventMgr()->AddSyncEventCmd(
        BattleActorEventArgs_AFloor{m_TargetPos, m_bPlayerOp});
}

void CmdAFloorRuntime::Clear() {
    m_Formation.Clear();
    m_TempActorList.Clear();
    // Only the count is reset. Old groups keep their contents until FormGroups clears the slot for
    // reuse.
    m_CurAfloorGroupCnt = 0;
    CmdRuntime::Clear();
}

void CmdAFloorRuntime::FreeObjectPool() {
    BattleObjectPoolMgr::Inst->Free(this);
}

void CmdAFloorRuntime::OnFixedUpdate(int elaspedTime) {
    CmdRuntime::OnFixedUpdate(elaspedTime);
    if (IsFinished()) return;
    const bool isWaiting = UpdateGroups();
    // Asked again here because UpdateGroups may just have sent more events.
    if (isWaiting || !IsReceivedByAll()) return;
    for (const BattleActor* actor : m_CtrlActor)
        if (actor->GetAISystem()->IsBevAFloorTrigger()) return;
    m_CmdRuntimeState = CmdRuntimeState::FINISHED;
}

bool CmdAFloorRuntime::UpdateGroups() {
    const bool isOrderReceived = IsReceivedByAll();
    bool isWaiting = false;
    for (int i = 0; i < m_CurAfloorGroupCnt; ++i) {
        CmdRuntimeDriverGroup& group = m_AfloorGroups[i];
        if (group.bFinished) continue;
        group.DropLostActors();
        // Short-range units count as done only after the order is received by all. A group with no
        // long-range unit left becomes finished on either branch.
        if ((isOrderReceived && group.IsAllShortWeaponActorFinish()) || group.IsLongWeaponCanMove())
            SendLongWeaponActors(group);
        else
            SendActorsInReach(group);
        isWaiting |= !group.bFinished;
    }
    return isWaiting;
}

// True only for a living unit still held in an unfinished group. The group's condition is asked
// anew, so the answer can turn false before UpdateGroups sends the unit.
bool CmdAFloorRuntime::IsInLongWaponAfloorWaitToMove(int objId) const {
    for (int i = 0; i < m_CurAfloorGroupCnt; ++i) {
        const CmdRuntimeDriverGroup& group = m_AfloorGroups[i];
        if (group.bFinished) continue;
        for (const BattleActor* actor : group.longWeaponActor)
            if (actor->GetObjectID() == objId && actor->IsALive())
                return !group.IsLongWeaponCanMove();
    }
    return false;
}

void CmdAFloorRuntime::State(StateVisitor& visit) const {
    CmdRuntime::State(visit);
    visit("m_TargetPos", m_TargetPos);
    visit("m_Formation", m_Formation);
    // Slots past the count may hold units of an earlier order, so they are left out.
    visit("m_AfloorGroups", std::span(m_AfloorGroups.data(), m_CurAfloorGroupCnt));
}
