/*
 * Keeps the list of units that ride in the owner and moves them along with it. Boarding checks the
 * owner, the free room and the unit, then adds it, informs it and refreshes the shown count. Each
 * fixed update pulls living riders to the owner's position and drops the others. When the owner
 * dies, everyone still listed is unloaded on the spot with the break flag set.
 */
#include "battle/actors/BattleActorCarrier.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorResData.h"
#include "battle/core/BattleDisplayUtils.h"
#include "tables/battle/BattleTypes.h"

void BattleActorCarrier::State(StateVisitor& visit) const {
    visit("m_CarryActorList", m_CarryActorList);
}

bool BattleActorCarrier::IsCarrierType() const {
    return m_Owner->GetActorResData()->GetActorCarrierType() != 0;
}

void BattleActorCarrier::NotifyDisplay() {
    int count = 0;
    // Each match adds 1. The shown count can be lower than the list size, which is what the limit
    // for boarding uses.
    for (const BattleActor* actor : m_CarryActorList)
        count += actor->IsDogface() && (!actor->IsSummoned() || actor->IsCreaturesSummoned());
    BattleDisplayUtils::GetActorDispayEvent().OnCarryLoadActorChange(
        m_Owner->GetBattleActorExport(), count, m_Owner->GetActorResData()->GetCarrierMaxCnt());
}

void BattleActorCarrier::OnLoadCarryActor(BattleActor* actor) {
    if (!IsCarrierType()) return;
    if (m_CarryActorList.Count() >= m_Owner->GetActorResData()->GetCarrierMaxCnt()) return;
    if (actor->IsDead() || actor->GetActorMoveType() != ResActorMoveType::ACTORMOVETYPE_GROUND ||
        actor->GetActorType() != BattleActorType::DOGFACE || m_CarryActorList.Contains(actor))
        return;
    m_CarryActorList.Add(actor);
    actor->OnBeLoadCarryActor(m_Owner);
    NotifyDisplay();
}

void BattleActorCarrier::OnFixedUpdate() {
    if (!IsCarrierType()) return;
    // The index advances only past a unit that stays, since a removal moves the next unit into the
    // same slot.
    for (int i = 0; i < m_CarryActorList.Count();) {
        BattleActor* actor = m_CarryActorList[i];
        if (!actor->IsALive()) {
            m_CarryActorList.RemoveAt(i);
            continue;
        }
        actor->SetPosition(m_Owner->GetPosition(), BattleActorPosChangeReason::CARRIER);
        ++i;
    }
}

bool BattleActorCarrier::OnUnLoadCarryOneActor(BattleActor* actor, const LogicVector3& targetPos,
                                               bool bBreak, BattleActor* attacker) {
    if (!m_CarryActorList.Contains(actor)) return false;
    actor->OnBeUnLoadCarryActor(m_Owner, targetPos, bBreak, attacker);
    return true;
}

void BattleActorCarrier::OnUnLoadCarryAllActor(const LogicVector3& targetPos, bool bBreak,
                                               BattleActor* attacker) {
    if (!IsCarrierType()) return;
    while (m_CarryActorList.Count() > 0) {
        BattleActor* actor = m_CarryActorList[0];
        // Dead riders get no unload call, but they leave the list as well, which ends the loop.
        if (actor->IsALive()) OnUnLoadCarryOneActor(actor, targetPos, bBreak, attacker);
        m_CarryActorList.Remove(actor);
    }
    NotifyDisplay();
}

void BattleActorCarrier::OnDie(BattleActor* attacker) {
    const LogicVector3 pos = m_Owner->GetPosition();
    OnUnLoadCarryAllActor(pos, true, attacker);
}
