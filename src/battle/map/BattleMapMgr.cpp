/*
 * Builds the map of a battle with its unit index, path grid, fog and grass, passes loading and
 * update steps on to them, and takes them down again. OnInit() has to run first, because the
 * forwarding methods use these parts without a null check, and OnUnInit() ends their use. The
 * position of a unit reaches the index through OnTick(), for a new unit as well as for a moved
 * one.
 */
#include "battle/map/BattleMapMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/map/BattleMap.h"
#include "battle/map/GroundTypes.h"
#include "battle/map/MapFindBfs.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/MapGrassMgr.h"
#include "battle/map/MapQuadTreeMgr.h"

BattleMapMgr::BattleMapMgr() : m_MapType(MapType::NavMeshMap) {}
// Defined here, where the types of the parts are complete, as unique_ptr needs for deleting them.
BattleMapMgr::~BattleMapMgr() = default;

void BattleMapMgr::OnInit(Battle* battle) {
    m_Battle = battle;
    m_Map = std::make_unique<BattleNavMeshMap>();
    m_Map->OnInit(battle);
    m_MapQuadTreeMgr = std::make_unique<MapQuadTreeMgr>();
    m_MapQuadTreeMgr->OnInit(battle, {m_Map->centerX, 0, m_Map->centerZ}, m_Map->width,
                             m_Map->height);
    m_MapAstarFind = std::make_unique<MapFindBfs>();
    // Points into the map object, so it is valid only while m_Map lives; OnUnInit() drops the map
    // last.
    m_MapAstarFind->OnInit(&m_Map->mBaseInfo);
    m_MapFogMgr = std::make_unique<MapFogMgr>();
    m_MapFogMgr->OnInit(battle);
    m_MapGrassMgr = std::make_unique<MapGrassMgr>();
    m_MapGrassMgr->OnInit(battle, this);
}

void BattleMapMgr::OnUnInit() {
    m_MapGrassMgr.reset();
    m_MapAstarFind.reset();
    m_MapFogMgr.reset();
    m_MapQuadTreeMgr.reset();
    m_Map.reset();
    m_Battle = nullptr;
}

void BattleMapMgr::OnReadyLoadBattle() {
    m_MapFogMgr->OnReadyLoadBattle();
}
void BattleMapMgr::OnReadyLoadBatle() {
    m_Map->OnReadyLoadBatle();
}
void BattleMapMgr::OnBattleCreateFinished() {
    m_MapFogMgr->OnBattleCreateFinished();
}

void BattleMapMgr::OnFixedUpdate() {
    m_MapQuadTreeMgr->OnFixedUpdate();
    m_MapFogMgr->OnFixedUpdate();
}

void BattleMapMgr::AddToMap(BattleActor* actor) {
    m_MapQuadTreeMgr->OnTick(actor);
}
void BattleMapMgr::OnUpdateInMapPos(BattleActor* actor) {
    m_MapQuadTreeMgr->OnTick(actor);
}
void BattleMapMgr::RemoveFromMap(BattleActor* actor) {
    if (actor) actor->CleanMapTreeNode();
}

ActorAreaFinder* BattleMapMgr::GetAreaFinder() const {
    return m_MapQuadTreeMgr.get();
}

void BattleMapMgr::State(StateVisitor& visit) const {
    visit("m_Map", m_Map);
    visit("m_MapQuadTreeMgr", m_MapQuadTreeMgr);
    visit("m_MapGrassMgr", m_MapGrassMgr);
}
