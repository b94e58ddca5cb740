/*
 * Keeps one flow number for each equipment bar, so that a bar's effect can be replaced or stopped
 * without touching the others.
 */
#include "display/actor/ActorEquipDisplay.h"

#include "battle/core/export/BattleActorExport.h"
#include "display/actor/ActorDisplay.h"
#include "display/actor/ActorFlows.h"

void ActorEquipDisplay::OnCreate(ActorDisplay* actorDisplay) {
    m_ActorDisplay = actorDisplay;
}

void ActorEquipDisplay::OnInit() {
    OnClear();
}

void ActorEquipDisplay::OnClear() {
    for (EquipBarDisplay& bar : m_EquipBarDisplay) StopActorFlow(bar.Equipflow);
}

void ActorEquipDisplay::OnDestory() {
    OnClear();
    m_ActorDisplay = nullptr;
}

void ActorEquipDisplay::StopEquipEffect(int barType) {
    // A negative type becomes a huge number, so one size test covers both ends: -1 and 6 are both
    // ignored.
    const auto bar = static_cast<size_t>(barType);
    if (bar < m_EquipBarDisplay.size()) StopActorFlow(m_EquipBarDisplay[bar].Equipflow);
}

void ActorEquipDisplay::PlayEquipEffect(int barType, const std::string& strFlowPath) {
    // The old flow is stopped first, since its number is overwritten below and would be lost.
    StopEquipEffect(barType);
    const auto bar = static_cast<size_t>(barType);
    const BattleActorExport* owner = m_ActorDisplay ? m_ActorDisplay->GetOwner() : nullptr;
    if (owner && bar < m_EquipBarDisplay.size())
        m_EquipBarDisplay[bar].Equipflow = RunActorFlow(strFlowPath, *owner);
}

void ActorEquipDisplay::OnUpdateAllEquipDisplay() {
    const BattleActorExport* owner = m_ActorDisplay ? m_ActorDisplay->GetOwner() : nullptr;
    if (owner && owner->IsHero()) OnClear();
}
