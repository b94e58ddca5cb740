/*
 * Blocks a passage with a gate and frees it when the gate is destroyed. SetGateRunConfig stores
 * the passage and then registers the gate twice: as one or two boxes in the navigation mesh, and
 * as marked cells in the A* grid. Death and suicide both lead to Open, which removes both
 * registrations, plays the effect and informs the gate manager. Obstacle ids and cell indices of
 * -1 mean that nothing is held, which makes a release without a hold harmless.
 */
#include "battle/actors/kinds/BattleActorGate.h"

#include "base/QuaternionD4.h"
#include "base/StateVisitor.h"
#include "battle/actors/kinds/KindRules.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/GateMgr.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/MapConfig.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "foundation/LogUtils.h"

void BattleActorGate::State(StateVisitor& visit) const {
    BattleActorBuilding::State(visit);
    // Records the index of the passage instead of the pointer, with -1 for a gate that has none.
    visit("m_GateRunConfig", m_GateRunConfig ? m_GateRunConfig->index : -1);
    visit("m_GateSceneActor", m_GateSceneActor);
    visit("m_HoldCellX", m_HoldCellX);
    visit("m_HoldCellZ", m_HoldCellZ);
    visit("m_ObstacleRef", m_ObstacleRef);
    visit("m_ObstacleRef2", m_ObstacleRef2);
}

void BattleActorGate::Clear() {
    BattleActorBuilding::Clear();
    m_GateRunConfig = nullptr;
    m_GateSceneActor = nullptr;
    m_ObstacleRef2 = -1;
}

// The config must be stored before the hold, since both kinds of obstacle read the gate's size
// from it and do nothing without it.
void BattleActorGate::SetGateRunConfig(const GateRunConfig* config, BattleActor* sceneActor) {
    m_GateRunConfig = config;
    m_GateSceneActor = sceneActor;
    BuildingHoldObstacle();
}

void BattleActorGate::OnBuildFinished(bool bBuild) {
    m_BattleActorSkillMgr.OnEnterBattle();
    BattleActorBuilding::OnBuildFinished(bBuild);
}

BattleActorRevivalType BattleActorGate::OnDie(BattleActor* pAttacker) {
    // Calls BattleActor directly and not BattleActorBuilding, unlike OnSuicide below. The gate
    // opens whatever kind of revival is returned.
    const auto revival = BattleActor::OnDie(pAttacker);
    Open();
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

void BattleActorGate::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    BattleActorBuilding::OnSuicide(killer, isNeedDieAnimWithAudio);
    Open();
}

// Frees the passage first, so the gate manager finds it open when it is told.
void BattleActorGate::Open() {
    BuildingRelaseObstacle();
    BattleDisplayUtils::GetBattleDispayEvent().PlayBuildingGateEffect(GetBattleActorExport(),
                                                                      false);
    if (GateMgr* gates = m_Battle->GetGateMgr()) gates->OnBattleActorGateDie(this);
}

// --- obstacles ---

void BattleActorGate::BuildingHoldObstacle() {
    // The two holds are independent: a gate without crowd size gets no box in the mesh but can
    // still mark its cells.
    HoldNavMesh();
    HoldAStarCellObstacle();
}

void BattleActorGate::BuildingRelaseObstacle() {
    ReleaseNavMesh();
    ReleaseAStarCellObstacle();
}

/// Uses two boxes side by side for a gate that exceeds the maximum width.
void BattleActorGate::HoldNavMesh() {
    constexpr int kMaxObstacleWidth = 400000;
    if (GetCrowdSize() <= 0) return;
    // An id of 0 or more means the gate already holds a box; adding another would lose that id,
    // and the old box could not be removed any more.
    if (m_ObstacleRef >= 0) return LogUtils::LogError("BuildingHoldObstacle error! repeat!");
    if (!m_GateRunConfig) return;
    const int width = m_GateRunConfig->m_GateWidth;
    if (width <= kMaxObstacleWidth) {
        m_ObstacleRef = AddBox(GetPosition(), width);
        return;
    }
    // Angles are in 1/10000 degree, so this turns the facing by 90 degrees and yields the
    // direction along the gate's width.
    MOBA::QuaternionD4 rotation;
    rotation.FromAngleAxis(900000, LogicVector3::up);
    // Shifts each center by a quarter of the width, given a facing of length 10000. For a width of
    // 480000 the factor is 12, the offset 120000, and two boxes of 240000 meet in the middle.
    const LogicVector3 offset = rotation * GetFaceDir() * (width / 40000);
    m_ObstacleRef = AddBox(GetPosition() + offset, width / 2);
    m_ObstacleRef2 = AddBox(GetPosition() - offset, width / 2);
}

// Returns the id of the new obstacle, or -1 if the map refuses it, which ReleaseNavMesh then
// skips.
int BattleActorGate::AddBox(const LogicVector3& center, int width) const {
    constexpr int kBox = 1;
    BattleMap& map = *m_Battle->GetMapMgr()->GetCurrentMap();
    // The vertical size is looked up at the gate's own position, not at the center passed in, so
    // both halves of a wide gate get the same one.
    const LogicVector3 size(width, map.GetPosY(GetPosition()), m_GateRunConfig->m_GateHeight);
    uint32_t id = 0;
    return map.AddObstacle(center, kBox, size, GetFaceDir(), id) ? static_cast<int>(id) : -1;
}

void BattleActorGate::ReleaseNavMesh() {
    // Mirrors the condition in HoldNavMesh, which adds no box for such a gate.
    if (GetCrowdSize() < 1) return;
    for (int* obstacle : {&m_ObstacleRef, &m_ObstacleRef2}) {
        if (*obstacle >= 0) m_Battle->GetMapMgr()->GetCurrentMap()->RemoveObstacle(*obstacle);
        *obstacle = -1;
    }
}

// Needs the gateConfig as well, because MarkCells reads the rotation from it. Cells that are
// already held are left alone.
void BattleActorGate::HoldAStarCellObstacle() {
    if (!m_GateRunConfig || !m_GateRunConfig->gateConfig || m_HoldCellX >= 0 || m_HoldCellZ >= 0)
        return;
    int x = 0, z = 0;
    if (!m_Battle->GetMapMgr()->m_MapAstarFind->GetCellIndexByPos(GetPosition(), x, z))
        return LogUtils::LogError("BattleActorOnEnterBattlenotinmap:{0}", GetPosition().ToString());
    // The cell is remembered so that the release clears the same rectangle that was marked.
    m_HoldCellX = x;
    m_HoldCellZ = z;
    // Adds 1 to the legion because 0 stands for a free cell: legion 0 is stored as 1.
    MarkCells(static_cast<uint8_t>(static_cast<int>(GetLegionType()) + 1));
}

void BattleActorGate::ReleaseAStarCellObstacle() {
    if (!m_GateRunConfig || !m_GateRunConfig->gateConfig || m_HoldCellX < 0 || m_HoldCellZ < 0)
        return;
    // Has to run before the indices are reset, since MarkCells takes the rectangle's center from
    // them.
    MarkCells(0);
    m_HoldCellX = m_HoldCellZ = -1;
}

void BattleActorGate::MarkCells(uint8_t flag) const {
    m_Battle->GetMapMgr()->m_MapAstarFind->MarkRectangleMapCellGateStatus(
        m_HoldCellX, m_HoldCellZ, m_GateRunConfig->m_GateWidth, m_GateRunConfig->m_GateHeight,
        m_GateRunConfig->gateConfig->stGateSpawnTransform.stRotation.Y, flag);
}
