/*
 * Starts and stops two flows for a unit, one for its appearance and one for its death, and keeps
 * their numbers so that they can be stopped later. OnCreate must come before OnInit, which reads
 * the head bar from the display. A unit stays bound from OnInit to OnClear, and without one
 * neither effect starts.
 */
#include "display/actor/ActorDisplayAuxEffect.h"

#include "battle/core/export/BattleActorExport.h"
#include "battle/core/export/BattleExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorFlows.h"
#include "display/actor/ActorHeadDisplay.h"
#include "display/lod/LODMgr.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/LevelOfDetail.h"

namespace {

bool IsShown(BattleActorExport* owner) {
    const LODMgr* lod = LODMgr::Ins();
    return !lod || lod->GetEffectVisable(LODEffectType::LODEFFECTTYPE_ACTOR, owner, owner);
}

/// True for a base whose destruction has ended the battle.
bool IsLostBase(const BattleActorExport& owner) {
    const BattleExport* battle = BattleExport::GetInstance();
    return owner.GetBattleActorType() == BattleActorType::BASE && battle &&
           battle->IsBattleFinished();
}

}  // namespace

void ActorDisplayAuxEffect::OnCreate(ActorDisplay* actorDisplay) {
    m_ActorDisplay = actorDisplay;
}

void ActorDisplayAuxEffect::OnDestory() {
    m_ActorDisplay = nullptr;
    m_OwnerActor = nullptr;
    m_ActorHeadDisplay = nullptr;
}

void ActorDisplayAuxEffect::OnInit(BattleActorExport* actor) {
    m_OwnerActor = actor;
    m_ActorHeadDisplay = m_ActorDisplay->GetActorHeadDisplay();
}

void ActorDisplayAuxEffect::OnClear() {
    StopSpawnFlowEffect();
    StopDeathFlowEffect();
    // Cleared last, because StopDeathFlowEffect needs the unit to tell whether its effect may play
    // on.
    m_OwnerActor = nullptr;
}

void ActorDisplayAuxEffect::OnDie() {
    StopSpawnFlowEffect();
    PlayDeathEffect();
}

void ActorDisplayAuxEffect::PlaySpawnFlowEffect() {
    StopSpawnFlowEffect();
    if (m_OwnerActor && IsShown(m_OwnerActor))
        m_Spawnflow = RunActorFlow(m_OwnerActor->GetSpawnEffectPath(), *m_OwnerActor);
}

void ActorDisplayAuxEffect::PlayDeathEffect() {
    StopDeathFlowEffect();
    if (!m_OwnerActor) return;
    // The battle must already count as finished here for a base to get its special effect; a base
    // that dies earlier gets the ordinary one.
    if (IsShown(m_OwnerActor))
        m_Deathflow =
            RunActorFlow(IsLostBase(*m_OwnerActor) ? m_OwnerActor->GetWinDeathEfffectPath()
                                                   : m_OwnerActor->GetDeathEffectPath(),
                         *m_OwnerActor);
    // A building disappears even when no effect was started.
    if (m_Deathflow > 0 || m_OwnerActor->IsBuilding()) m_ActorDisplay->ShowObject(false);
}

void ActorDisplayAuxEffect::StopSpawnFlowEffect() {
    StopActorFlow(m_Spawnflow);
}

/// A lost wall's death effect keeps playing until the result appears.
void ActorDisplayAuxEffect::StopDeathFlowEffect() {
    // Forgetting the number leaves the flow running, and later calls can no longer stop it.
    if (m_OwnerActor && IsLostBase(*m_OwnerActor))
        m_Deathflow = 0;
    else
        StopActorFlow(m_Deathflow);
}
