/*
 * Sends the units an attack event for one target, then checks that target every frame. While it
 * can be attacked, FollowTarget keeps its position up to date and has the flying units' places
 * worked out again as it moves. Once it is lost, the order finishes and a team event sends the
 * same units on an attack-move to the last stored position.
 */
#include "battle/actors/orders/CmdAttackRuntime.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/BattleFormationSystem.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/battle/Monsters.h"

namespace {

// A squared distance, 40000 * 40000. A move of exactly 40000 is followed at once; 39999 gives
// 1599920001 and waits for the timer.
constexpr int64_t m_MinReCalFormationDisSqr = 1600000000;  // larger moves are followed at once
constexpr int m_CalFormationTime = 500;                    // ms between updates for smaller moves

}  // namespace

void CmdAttackRuntime::OnCreate() {
    m_CmdRuntimeType = CmdRuntimeType::ATTACK;
}

void CmdAttackRuntime::DoCmd(const TList<BattleActor*>& ctrlActor, BattleActor* targetActor) {
    CmdRuntime::DoCmd(ctrlActor, targetActor);
    m_TargetActor = targetActor;
    // The target must not be null here. CalcFormationPos_Air needs both the handle and this
    // position set.
    m_TargetPos = targetActor->GetPosition();
    for (BattleActor* actor : m_CtrlActor)
        actor->GetActorEventMgr()->AddSyncEventCmd(BattleActorEventArgs_Attack{targetActor});
    CalcFormationPos_Air();
    m_LastCalFormationTime = m_Owner->GetBattle()->GetBattleAccuTime();
    NotifyStart();
}

void CmdAttackRuntime::CalcFormationPos_Air() {
    // FollowTarget measures the target's next moves from this point.
    m_LastCalFormationPos = m_TargetPos;
    m_TempShortActorList.Clear();
    m_TempLongActorList.Clear();
    for (BattleActor* actor : m_CtrlActor) {
        if (!actor->IsALive() || !actor->IsFlying()) continue;
        // Every weapon type other than RESWEAPONTYPE_DISTANCE goes in the long list.
        const bool isShort = actor->GetWeaponType() == ResWeaponType::RESWEAPONTYPE_DISTANCE;
        (isShort ? m_TempShortActorList : m_TempLongActorList).Add(actor);
    }
    m_Owner->GetBattle()->GetBattleFormationSystem()->CalcFormationPos_Air(
        m_TargetPos, m_TargetActor.ins, m_TempShortActorList, m_TempLongActorList,
        m_TempShortPosList, m_TempLongPosList);
    const auto assign = [&](const TList<BattleActor*>& actors,
                            const TList<LogicVector3>& positions) {
        // Position i belongs to unit i, so the formation system must give one position per unit,
        // in the same order.
        for (int i = 0; i < actors.Count(); ++i)
            actors[i]->GetAISystem()->SetAtkBackFormationTargetParam(
                positions[i], m_TargetActor.ins->GetObjectID());
    };
    assign(m_TempShortActorList, m_TempShortPosList);
    assign(m_TempLongActorList, m_TempLongPosList);
}

void CmdAttackRuntime::Clear() {
    CmdRuntime::Clear();
    m_TargetActor = {};
}

void CmdAttackRuntime::FreeObjectPool() {
    BattleObjectPoolMgr::Inst->Free(this);
}

BattleActor* CmdAttackRuntime::GetAtkTarget() const {
    return m_TargetActor.Get();
}

void CmdAttackRuntime::OnFixedUpdate(int elaspedTime) {
    CmdRuntime::OnFixedUpdate(elaspedTime);
    if (IsFinished()) return;
    if (IsTargetLost())
        ContinueWithoutTarget();
    else
        FollowTarget();
}

bool CmdAttackRuntime::IsTargetLost() const {
    const BattleActor* target = GetAtkTarget();
    const LegionType legion = m_Owner->GetLegionType();
    if (!target || !target->IsALive() || target->GetLegionType() == legion) return true;
    // A living enemy hidden by fog is lost too, unless it is a building being spied on.
    return !target->GetFogVisibleByLegionType(legion) && !target->IsBuildingBeSpy();
}

void CmdAttackRuntime::FollowTarget() {
    // Read only while the target is not lost, so m_TargetPos is where it was last seen.
    m_TargetPos = m_TargetActor.ins->GetPosition();
    if ((m_TargetPos - m_LastCalFormationPos).magnitudeSq() >= m_MinReCalFormationDisSqr)
        return CalcFormationPos_Air();
    const int now = m_Owner->GetBattle()->GetBattleAccuTime();
    // With the last update at 1000, a frame at 1500 still returns and one at 1501 goes on. The
    // timer then restarts even if the target stood still.
    if (now - m_LastCalFormationTime <= m_CalFormationTime) return;
    m_LastCalFormationTime = now;
    if (m_TargetPos != m_LastCalFormationPos) CalcFormationPos_Air();
}

/// Attack-move to the target's last known position.
void CmdAttackRuntime::ContinueWithoutTarget() {
    // Makes later updates return early, so the event below is posted only once.
    m_CmdRuntimeState = CmdRuntimeState::FINISHED;
    Battle* battle = m_Owner->GetBattle();
    m_TargetPos.y = battle->GetMapMgr()->GetCurrentMap()->GetPosY(m_TargetPos);
    // The event gets its own list of ids, so it does not depend on m_CtrlActor after this order is
    // cleared for reuse.
    auto ids = std::make_shared<TList<int>>();
    for (const BattleActor* actor : m_CtrlActor) ids->Add(actor->GetObjectID());
    BattleEventArgs_AFloor args;
    args.targetPos = m_TargetPos;
    args.ctrlActorID = std::move(ids);
    battle->GetBattleEventMgr()->AddSyncBattleEvent({m_Owner->GetTeamType(), std::move(args)});
}

void CmdAttackRuntime::State(StateVisitor& visit) const {
    CmdRuntime::State(visit);
    visit("m_TargetActor", m_TargetActor);
    visit("m_TargetPos", m_TargetPos);
    visit("m_LastCalFormationPos", m_LastCalFormationPos);
    visit("m_LastCalFormationTime", m_LastCalFormationTime);
}
