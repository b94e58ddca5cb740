/*
 * Keeps one record for each gate in the map's player configurations and tracks which team owns it.
 * OnInit creates the records as WHITE, OnBattleCreateFinished hands them to teams, and the first
 * OnFixedUpdate links each one to the unit that shows it. That order matters, because the unit is
 * looked up through the owner set in the step before. The list owns the records, so a pointer
 * returned by a lookup lasts no longer than the list's entries.
 */
#include "battle/map/GateMgr.h"

#include <limits>

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCreateUtils.h"
#include "battle/core/BattleUtils.h"
#include "battle/core/export/BattleActorGateExport.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/MapConfig.h"
#include "battle/map/spawn/BattleSpawnMgr.h"
#include "tables/battle/BattleTypes.h"

namespace {

// The first match in list order wins. The returned pointer stays owned by the list.
template <class Matches>
GateRunConfig* FindGate(const TList<std::unique_ptr<GateRunConfig>>& gates, Matches&& matches) {
    for (const auto& gate : gates)
        if (matches(*gate)) return gate.get();
    return nullptr;
}

}  // namespace

GateMgr::GateMgr() = default;
GateMgr::~GateMgr() = default;

void GateMgr::OnInit(Battle* battle) {
    m_Battle = battle;
    m_BattleActorGateExport = std::make_shared<BattleActorGateExport>();
    m_BattleActorGateExport->OnInit(this);
    const MobaPvpConfig* config = battle->GetMobaPvpConfig();
    // Without a configuration the list stays empty, but the export already exists, so OnUnInit can
    // still use it.
    if (!config) return;
    for (int slot = 0; slot < config->chPlayerNum; ++slot) {
        const MapPlayerConfig& player = config->astPlayerConfigs[slot];
        for (int i = 0; i < player.chGateCnt; ++i) {
            const GateConfig& gate = player.astGateList[i];
            const SpawnTransform& transform = gate.stGateSpawnTransform;
            auto run = std::make_unique<GateRunConfig>();
            run->index = slot;
            // Points into the battle's configuration, which must therefore outlive the records.
            run->gateConfig = &gate;
            run->curTeam = BattleTeamType::WHITE;
            run->captureState = GateState::egmsWaitCapture;
            run->m_ImSpawn = gate.chImSpawn > 0;
            run->m_GatePos = {transform.stPosition.X, transform.stPosition.Y,
                              transform.stPosition.Z};
            run->m_GateFaceDir = MathUtils::AngleD4ToDir(transform.stRotation.Y);
            run->m_GateWidth = gate.iGateWidth;
            run->m_GateHeight = gate.iGateHeight;
            m_GateRunConfig.Add(std::move(run));
        }
    }
}

void GateMgr::OnUnInit() {
    m_GateRunConfig.Release();
    // Needs an earlier OnInit, as the pointer is not checked. The export is shared, so reset() may
    // leave it alive elsewhere; it is told of the end first.
    m_BattleActorGateExport->OnUnInit();
    m_BattleActorGateExport.reset();
    m_Battle = nullptr;
}

void GateMgr::OnBattleCreateFinished() {
    const bool is2v2 = m_Battle->GetBattleSceneType() == BattleSceneType::BATTLESCENETYPE_COMMON2V2;
    for (const BattleTeam* team : m_Battle->GetTeamList()) {
        const BattleTeamType type = team->GetTeamType();
        const bool isSecond = type == BattleTeamType::PURPLE || type == BattleTeamType::GREEN;
        for (const auto& gate : m_GateRunConfig) {
            // The configured team number is one above the spawn index: the team with spawn index 0
            // takes the gates with chTeamType 1. A gate that matches no team stays WHITE and waits
            // for capture.
            if (gate->gateConfig->chTeamType != team->GetSpawnIndex() + 1) continue;
            if (is2v2 && isSecond) {
                gate->curTeam = BattleTeamType::WHITE;
                gate->captureState = GateState::egmsInvalid;
                continue;
            }
            gate->curTeam = type;
            gate->captureState =
                gate->m_ImSpawn ? GateState::egmsTeamOwn : GateState::egmsWaitCapture;
        }
    }
}

void GateMgr::OnFixedUpdate(int /*delayTime*/) {
    SpawnGates();
}

/// Runs in the first frame only: a gate whose unit does not exist by then never gets one.
void GateMgr::SpawnGates() {
    if (m_bSpawnGate) return;
    m_bSpawnGate = true;
    for (const auto& gate : m_GateRunConfig) {
        gate->sceneGateActor = FindSceneGateActor(*gate);
        // A WHITE gate keeps its state. Otherwise a gate made egmsInvalid for a 2v2 battle would
        // become egmsTeamOwn here when m_ImSpawn is set.
        if (!gate->sceneGateActor || gate->curTeam == BattleTeamType::WHITE) continue;
        if (gate->m_ImSpawn) gate->captureState = GateState::egmsTeamOwn;
    }
}

// Takes the unit that the gate's group spawned last, searching the groups of the current owner.
// The result therefore depends on curTeam, and is null when that team has no such group.
BattleActor* GateMgr::FindSceneGateActor(const GateRunConfig& cfg) const {
    const SpawnGroupInfo* group =
        m_Battle->GetBattleSpawnMgr()->GetGroupInfo(cfg.curTeam, cfg.gateConfig->chGateGroupID);
    return group ? m_Battle->GetActorMgr()->GetInst(group->lastSpawnInstID) : nullptr;
}

void GateMgr::OnBattleActorGateDie(BattleActor* actor) {
    for (const auto& gate : m_GateRunConfig) {
        // Units are matched by object ID. The owner in curTeam is left as it is; only the state
        // and the unit change.
        if (gate->captureState != GateState::egmsTeamOwn || !gate->m_BattleActorGate ||
            gate->m_BattleActorGate->GetObjectID() != actor->GetObjectID())
            continue;
        gate->captureState = GateState::egmsWaitCapture;
        gate->m_BattleActorGate = nullptr;
    }
}

// The gates of one player share their index, so this gives the first of them.
GateRunConfig* GateMgr::GetConfigByIndex(int index) const {
    return FindGate(m_GateRunConfig,
                    [&](const GateRunConfig& gate) { return gate.index == index; });
}

GateRunConfig* GateMgr::GetWhiteConfigByIndex(int indexA, int IndexB) const {
    // IndexB counts through the whole list, not through one player's gates, and indexA must
    // confirm the slot. If slot 0 has two gates, (1, 2) finds the first gate of slot 1, while (1,
    // 0) gives null.
    if (IndexB < 0 || IndexB >= m_GateRunConfig.Count()) return nullptr;
    GateRunConfig* gate = m_GateRunConfig[IndexB].get();
    return gate->index == indexA ? gate : nullptr;
}

GateRunConfig* GateMgr::GetConfigByTeamTypeValue(int teamTypeValue) const {
    return GetConfigByIndex(teamTypeValue);
}

const GateRunConfig* GateMgr::GetNearestBattleActorGate(BattleActor* battleActor,
                                                        BattleActor*& gate) const {
    gate = nullptr;
    const GateRunConfig* found = nullptr;
    int64_t nearest = std::numeric_limits<int64_t>::max();
    for (const auto& run : m_GateRunConfig) {
        if (!run->m_BattleActorGate || run->curTeam == battleActor->GetTeamType() ||
            BattleCreateUtils::IsSameLegion(run->curTeam, battleActor->GetTeamType()))
            continue;
        const int64_t distance =
            BattleUtils::GetBattleActorDistanceSq(battleActor, run->m_BattleActorGate, false);
        // At equal distance the gate that comes first in the list stays. Unit and record are set
        // together, so a non-null result means that `gate` is set too.
        if (distance >= nearest) continue;
        nearest = distance;
        gate = run->m_BattleActorGate;
        found = run.get();
    }
    return found;
}

bool GateMgr::IsInGateArea(BattleActor* owner) const {
    const MapAstarFind& grid = *m_Battle->GetMapMgr()->m_MapAstarFind;
    int x, z;
    if (!grid.GetCellIndexByPos(owner->GetPosition(), x, z)) return true;
    BattleActor* gate;
    const GateRunConfig* run = GetNearestBattleActorGate(owner, gate);
    // Tests the centre of the owner's cell, not its exact position, so all positions in a cell
    // give the same answer. Only the nearest gate is considered.
    return run && MathUtils::InRect(grid.GetCellCenterPos(x, z), gate->GetPosition(),
                                    gate->GetFaceDir(), run->m_GateWidth, run->m_GateHeight);
}

BattleActorExport* GateMgr::GetSceneBattleActorGateParentExport(const GateRunConfig* cfg) const {
    return cfg && cfg->sceneGateActor ? cfg->sceneGateActor->GetBattleActorExport() : nullptr;
}

// Visits what changes during the battle; position, direction and size are filled from the
// configuration in OnInit.
void GateRunConfig::State(StateVisitor& visit) const {
    visit("curTeam", curTeam);
    visit("captureState", captureState);
    visit("sceneGateActor", sceneGateActor);
    visit("m_BattleActorGate", m_BattleActorGate);
}

void GateMgr::State(StateVisitor& visit) const {
    visit("m_GateRunConfig", m_GateRunConfig);
    visit("m_bSpawnGate", m_bSpawnGate);
}
