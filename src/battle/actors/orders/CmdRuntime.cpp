/*
 * Implements the life cycle that the kinds of order share. Init ties the object to a team and an
 * ID, DoCmd takes over the units and starts the order, OnFixedUpdate drops units that left, and
 * Clear announces the end. Membership hangs on the ID stored in each unit, so giving a unit
 * another order is enough to take it out of this one.
 */
#include "battle/actors/orders/CmdRuntime.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/moves/ActorMoveAgent.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"

void CmdRuntime::OnDestory() {
    m_CtrlActor.Release();
}

// Must precede DoCmd, which writes m_CmdID into the units.
void CmdRuntime::Init(BattleTeam* team, int cmdID, bool bShowEffect, bool bOffSetPos) {
    m_Owner = team;
    m_CmdID = cmdID;
    m_bShowEffect = bShowEffect;
    m_bOffSetPos = bOffSetPos;
    m_CtrlActor.Clear();
}

void CmdRuntime::DoCmd(const TList<BattleActor*>& ctrlActor, const LogicVector3& /*targetPos*/,
                       bool bPlayerOp) {
    AssignActors(ctrlActor);
    m_bPlayerOp = bPlayerOp;
}

void CmdRuntime::DoCmd(const TList<BattleActor*>& ctrlActor, BattleActor* /*targetActor*/) {
    AssignActors(ctrlActor);
}

void CmdRuntime::AssignActors(const TList<BattleActor*>& ctrlActor) {
    m_CtrlActor.Clear();
    // The copy is finished before any ID is set. SetExeCmdID takes a unit out of its previous
    // order, and if ctrlActor were that order's own list, it would shrink during the loop.
    for (BattleActor* actor : ctrlActor) m_CtrlActor.Add(actor);
    // Also removes each unit from its previous order.
    for (BattleActor* actor : m_CtrlActor) actor->SetExeCmdID(m_CmdID);
    m_CmdRuntimeState = CmdRuntimeState::RUNNING;
}

void CmdRuntime::Clear() {
    // Sent first, while the owner and ID are still there. As m_Owner is dereferenced, Clear()
    // needs an Init() before it and cannot run twice in a row.
    BattleDisplayUtils::GetBattleDispayEvent().OnCmdRuntimeEnd(m_Owner->GetTeamType(), m_CmdID);
    m_bShowEffect = true;
    m_CtrlActor.Clear();
    m_CmdID = 0;
    m_Owner = nullptr;
}

void CmdRuntime::OnFixedUpdate(int /*elaspedTime*/) {
    if (IsFinished()) return;
    // Runs backwards, so a removal does not shift the units still to be checked.
    for (int i = m_CtrlActor.Count() - 1; i >= 0; --i)
        if (!IsFollowedBy(m_CtrlActor[i])) m_CtrlActor.RemoveAt(i);
    if (m_CtrlActor.Count() == 0) m_CmdRuntimeState = CmdRuntimeState::FINISHED;
}

bool CmdRuntime::IsFollowedBy(const BattleActor* actor) const {
    return actor->IsALive() && actor->GetExeCmdID() == m_CmdID;
}

void CmdRuntime::RequestPath(BattleActor* actor, const LogicVector3& targetPos,
                             const LogicVector3& formationPos) {
    ActorCaculatePathRequest& request = *actor->GetAISystem()->GetActorCaculatePathRequest();
    request.Clear();
    request.cmdID = m_CmdID;
    request.pathState = ActorCaculatePathState::PATHSTATE_WAIT;
    request.targetPos = targetPos;
    request.formationPos = formationPos;
    // Each request overwrites this time, so it ends up as that of the last one sent.
    m_SendTime = actor->GetBattle()->GetBattleAccuTime();
}

bool CmdRuntime::IsReceivedByAll() const {
    // Strictly later: for an order sent at 1000, an update at 1000 gives false and one at 1001
    // gives true.
    return m_Owner->GetBattle()->GetBattleAccuTime() > m_SendTime;
}

void CmdRuntime::NotifyStart() const {
    BattleDisplayUtils::GetBattleDispayEvent().OnCmdRuntimeStart(m_Owner->GetTeamType(), m_CmdID);
}

void CmdRuntime::State(StateVisitor& visit) const {
    visit("m_CmdID", m_CmdID);
    visit("m_CmdRuntimeState", m_CmdRuntimeState);
    visit("m_CmdRuntimeType", m_CmdRuntimeType);
    visit("m_CtrlActor", m_CtrlActor);
    visit("m_bPlayerOp", m_bPlayerOp);
    visit("m_SendTime", m_SendTime);
}
