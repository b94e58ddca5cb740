/*
 * Keeps the units that wait at a door and moves them to its exit. OnEnterBattle finds the door's
 * transfer config, and without one a tick does no more than the base building's. UpdateAreaTarget
 * refreshes the waiting list twice a second, while UpdateTransfer runs each tick and hands the due
 * group to TransferActor. A unit's arrival time lies on its own blackboard, so the list holds just
 * handles, which can go stale between two scans and are tested before use.
 */
#include "battle/actors/kinds/BattleActorTransferDoor.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActorBlackboard.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/moves/MoveTypes.h"
#include "battle/actors/orders/BattleActorEventInput.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/CmdRuntime.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapConfig.h"
#include "tables/battle/BattleTypes.h"

void BattleActorTransferDoor::State(StateVisitor& visit) const {
    BattleActorBuilding::State(visit);
    visit("m_LastUpdateTime", m_LastUpdateTime);
    visit("m_EnterReginActorList", m_EnterReginActorList);
}

// Dropping the config makes the door idle until OnEnterBattle finds one again.
void BattleActorTransferDoor::Clear() {
    BattleActorBuilding::Clear();
    m_LastUpdateTime = 0;
    m_MapAreaTransferConfig = nullptr;
    m_EnterReginActorList.Clear();
}

/// When several areas name this door, the last one counts.
void BattleActorTransferDoor::OnEnterBattle() {
    BattleActorBuilding::OnEnterBattle();
    const MobaPvpConfig* map = m_Battle->GetMobaPvpConfig();
    const int group = GetPvcGroupID();
    // Leaves the config null, which OnFixedUpdate takes as a door without a transfer.
    if (!map || group < 0) return;
    for (int i = 0; i < map->stNeutralConfig.chAreaCnt; ++i) {
        const MapAreaConfig& area = map->stNeutralConfig.astAreaConfigs[i];
        for (int k = 0; k < area.chTransferCnt; ++k) {
            if (area.astTransfers[k].iTransferGroupID != group) continue;
            m_MapAreaTransferConfig = &area.astTransfers[k];
            // Leaves the inner loop alone: within one area the first match counts, but later areas
            // are still searched.
            break;
        }
    }
}

void BattleActorTransferDoor::OnFixedUpdate(int elaspedTime) {
    constexpr int kUpdateInterval = 500;  // ms
    BattleActorBuilding::OnFixedUpdate(elaspedTime);
    if (!m_MapAreaTransferConfig) return;
    const int now = m_Battle->GetBattleAccuTime();
    // With the last scan at 0, a tick at 480 does nothing and one at 528 scans; the next scan then
    // comes no earlier than 1028.
    if (now - m_LastUpdateTime >= kUpdateInterval) {
        m_LastUpdateTime = now;
        UpdateAreaTarget(now);
    }
    // Runs on each tick, so that a departure does not have to wait for the next scan.
    UpdateTransfer(now);
}

// Removes those who left before it adds newcomers. A unit that steps out and returns in a later
// scan gets a new arrival time.
void BattleActorTransferDoor::UpdateAreaTarget(int now) {
    BattleMapUtils::FindMapActorsByCircle(
        m_AroundActorList, m_Battle, GetPosition(), m_MapAreaTransferConfig->iRadius,
        static_cast<int>(GetTeamType()), static_cast<int>(TeamLegionType::LEGION_ALLL), false);
    // With the dead gone from this list, the loop below also strikes dead units off the waiting
    // list.
    m_AroundActorList.Retain([](const BattleActor* actor) { return actor->IsALive(); });

    for (int i = 0; i < m_EnterReginActorList.Count();) {
        // A copy, because the entry is still needed after RemoveAt.
        const InstHandle<BattleActor> waiting = m_EnterReginActorList[i];
        if (waiting.IsVaild() && m_AroundActorList.Contains(waiting.ins)) {
            ++i;
            continue;
        }
        // The next entry moves into slot i, so i stays as it is.
        m_EnterReginActorList.RemoveAt(i);
        OnTransferDoorCastChat(waiting.Get(), false);
    }
    for (BattleActor* actor : m_AroundActorList) {
        // Units already waiting are skipped, or each scan would restart their time.
        if (IsWaiting(actor) || actor->GetTeamType() == BattleTeamType::WHITE ||
            !actor->IsEnterTransferDoor() || !(actor->IsHero() || actor->IsDogface()))
            continue;
        actor->GetActorBlackboard()->SetEnterTransferTime(now);
        m_EnterReginActorList.Add(actor);
        OnTransferDoorCastChat(actor, true);
    }
}

// A handle that is no longer valid does not count, even if its pointer matches.
bool BattleActorTransferDoor::IsWaiting(const BattleActor* actor) const {
    for (const auto& waiting : m_EnterReginActorList)
        if (waiting.ins == actor && waiting.IsVaild()) return true;
    return false;
}

// One living unit that has waited iCheckTime releases the whole group. With iCheckTime 3000 and
// arrivals at 528 and 2528, both leave at 3528, the second after just 1000 ms.
void BattleActorTransferDoor::UpdateTransfer(int now) {
    bool isTransferDue = false;
    for (const auto& waiting : m_EnterReginActorList)
        isTransferDue |=
            waiting.IsALive() && now - waiting.ins->GetActorBlackboard()->GetEnterTransferTime() >=
                                     m_MapAreaTransferConfig->iCheckTime;
    for (int i = 0; isTransferDue && i < m_EnterReginActorList.Count();) {
        const InstHandle<BattleActor> waiting = m_EnterReginActorList[i];
        // Dead units and those no longer sent through the door keep their entry here;
        // UpdateAreaTarget removes it once they are dead or outside the circle.
        if (!waiting.IsALive() || !waiting.ins->IsEnterTransferDoor()) {
            ++i;
            continue;
        }
        TransferActor(*waiting.ins);
        m_EnterReginActorList.RemoveAt(i);
    }
}

/// Units that were sent to a door itself stay where it puts them. All others go on to their
/// destination.
void BattleActorTransferDoor::TransferActor(BattleActor& actor) {
    const auto& out = m_MapAreaTransferConfig->stTransferOutPos;
    AsFullActor(&actor)->OnTransfer(actor.GetPosition(), {out.X, out.Y, out.Z}, actor.GetFaceDir(),
                                    false, nullptr);
    const CmdRuntime* order = actor.GetExeCmdRuntime();
    // A unit without a running order is treated as if it were moving.
    const bool isMoveOrder = !order || order->GetCmdRuntimeType() == CmdRuntimeType::MOVE;
    CmdMoveForwardParam& move = actor.GetAISystem()->GetAINodeInputParam()->moveForwardParam;
    CmdAFloorParam& attackMove = actor.GetAISystem()->GetAINodeInputParam()->afloorParam;
    // Keeps the inputs that led to the door from staying triggered on the far side.
    move.bTrigger = attackMove.bTrigger = false;
    OnTransferDoorCastChat(&actor, false);
    // UpdateAreaTarget takes in flagged units alone, so the unit is not queued again at a door
    // near the exit.
    actor.SetEnterTransferDoor(false);

    ActorCaculatePathRequest& path = *actor.GetAISystem()->GetActorCaculatePathRequest();
    // The unit has just jumped, so the path request from its old position is dropped.
    path.Clear();
    path.pathState = ActorCaculatePathState::PATHSTATE_WAIT;

    // Compares exact positions, and just with the doors of this door's own team.
    const auto isDoor = [this](const LogicVector3& pos) {
        for (const BattleActor* door : m_Team->GetMember(BattleActorType::TRANSFERDOOR))
            if (door->GetPosition() == pos) return true;
        return false;
    };
    // Must come before the targets are overwritten below, since it reads the old move target.
    if (isMoveOrder ? isDoor(move.targetPos) || isDoor(move.transferDoorTargetPos)
                    : isDoor(attackMove.transferDoorTargetPos))
        return;
    move.targetPos = move.transferDoorTargetPos;
    attackMove.targetPos = attackMove.transferDoorTargetPos;
    if (isMoveOrder)
        return actor.GetActorEventMgr()->AddSyncEventCmd(
            BattleActorEventArgs_MoveForward{move.targetPos});
    // The attack-move also fills in the path request; a plain move leaves it cleared.
    path.targetPos = path.formationPos = attackMove.targetPos;
    actor.GetActorEventMgr()->AddSyncEventCmd(
        BattleActorEventArgs_AFloor{attackMove.targetPos, true});
}

// Needs a config. The callers run behind the null check in OnFixedUpdate.
void BattleActorTransferDoor::OnTransferDoorCastChat(BattleActor* actor, bool bInChat) const {
    BattleDisplayUtils::GetActorDispayEvent().OnTransferDoorCastChat(
        GetBattleActorExport(), BattleActorExport::Of(actor), m_MapAreaTransferConfig->iCheckTime,
        bInChat);
}
