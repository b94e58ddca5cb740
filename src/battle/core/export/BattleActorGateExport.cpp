/*
 * Turns the gates kept by GateMgr into plain values for screens. The list call copies the gates of
 * one team into views, and the position call looks up a single gate by index. Both read m_GateMgr
 * at the time of the call, so without a manager the list is empty and the positions stay
 * unchanged.
 */
#include "battle/core/export/BattleActorGateExport.h"

#include "battle/map/GateMgr.h"
#include "battle/map/MapConfig.h"

TList<GateRunConfigExport> BattleActorGateExport::GetGateRunConfigList(
    BattleTeamType battleTeamType) const {
    TList<GateRunConfigExport> list;
    if (!m_GateMgr) return list;
    for (const auto& gate : m_GateMgr->GetGateRunConfig()) {
        // Filters by the team that holds the gate now, so a gate moves to another team's list as
        // soon as curTeam changes.
        if (gate->curTeam != battleTeamType) continue;
        GateRunConfigExport view;
        view.index = gate->index;
        view.m_ResID = gate->gateConfig->iGateKindsID;
        view.m_GatePos = gate->m_GatePos;
        view.m_GateFaceDir = gate->m_GateFaceDir;
        view.captureState = gate->captureState;
        view.curTeam = gate->curTeam;
        view.m_GateWidth = gate->m_GateWidth;
        view.m_GateHeight = gate->m_GateHeight;
        // Unlike the copied fields, this is a pointer to a live facade.
        view.teamGateActor = m_GateMgr->GetSceneBattleActorGateParentExport(gate.get());
        list.Add(view);
    }
    return list;
}

void BattleActorGateExport::GetGatePos(int index, LogicVector3& gatePosition,
                                       LogicVector3& gateFaceDir) const {
    const GateRunConfig* gate = m_GateMgr ? m_GateMgr->GetConfigByIndex(index) : nullptr;
    if (!gate) return;
    gatePosition = gate->m_GatePos;
    gateFaceDir = gate->m_GateFaceDir;
}
