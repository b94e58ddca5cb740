/*
 * Carries out a move order. DoCmd gives each unit a path request with its own place and an event
 * with the shared target, then announces the start. From then on OnFixedUpdate watches the units'
 * move triggers and ends the order once none is set.
 */
#include "battle/actors/orders/CmdMoveRuntime.h"

#include "base/RandomMgr.h"
#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/ai/ActorAISystem.h"
#include "battle/core/Battle.h"
#include "battle/skills/flow/BattleObjectPoolMgr.h"

void CmdMoveRuntime::OnCreate() {
    m_CmdRuntimeType = CmdRuntimeType::MOVE;
}

void CmdMoveRuntime::DoCmd(const TList<BattleActor*>& ctrlActor, const LogicVector3& targetPos,
                           bool bPlayerOp) {
    // Must come first: it fills m_CtrlActor and sets the order to running. The target has to be
    // stored before the loop too, since SendCmdMove reads it.
    CmdRuntime::DoCmd(ctrlActor, targetPos, bPlayerOp);
    m_TargetPos = targetPos;
    for (BattleActor* actor : m_CtrlActor) SendCmdMove(actor);
    NotifyStart();
}

/// Orders go to the target itself; formation positions are in the path requests.
void CmdMoveRuntime::SendCmdMove(BattleActor* actor) {
    LogicVector3 formationPos = m_Formation.GetActorFormationPos(actor, m_CtrlActor, m_TargetPos);
    if (m_bOffSetPos) {
        const auto randomOffset = [&] {
            const int offset = actor->GetBattle()->GetRandomMger()->RandomInt(0, 10000);
            // One draw gives both size and sign: 8 stays 8, 7 becomes -7.
            return offset % 2 == 0 ? offset : -offset;
        };
        // Separate statements fix the order of the two draws. As constructor arguments they could
        // be evaluated in either order, and the same random sequence could then give different
        // places.
        const int x = randomOffset();
        const int z = randomOffset();
        formationPos = m_TargetPos + LogicVector3(x, 0, z);
    }
    RequestPath(actor, m_TargetPos, formationPos);
    actor->GetActorEventMgr()->AddSyncEventCmd(BattleActorEventArgs_MoveForward{m_TargetPos});
}

void CmdMoveRuntime::Clear() {
    // Without this, the next order to use this pooled object would get the old places.
    m_Formation.Clear();
    CmdRuntime::Clear();
}

void CmdMoveRuntime::FreeObjectPool() {
    BattleObjectPoolMgr::Inst->Free(this);
}

void CmdMoveRuntime::OnFixedUpdate(int elaspedTime) {
    CmdRuntime::OnFixedUpdate(elaspedTime);
    // The base update may just have finished the order. In the frame of sending, a trigger may not
    // be set yet, and the order would end before it began.
    if (IsFinished() || !IsReceivedByAll()) return;
    for (const BattleActor* actor : m_CtrlActor)
        if (actor->GetAISystem()->IsBevMoveForwardTrigger()) return;
    m_CmdRuntimeState = CmdRuntimeState::FINISHED;
}

void CmdMoveRuntime::State(StateVisitor& visit) const {
    CmdRuntime::State(visit);
    visit("m_TargetPos", m_TargetPos);
    visit("m_Formation", m_Formation);
}
