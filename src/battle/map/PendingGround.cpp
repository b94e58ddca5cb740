#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/AstarNode.h"
#include "battle/map/MapAstarFind.h"
#include "battle/map/MapBaseInfo.h"
#include "battle/map/MapFindBfs.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/MapGrassMgr.h"
#include "battle/map/MapQuadTreeMgr.h"
#include "battle/map/MapUnionFind.h"

// MapBaseInfo.h
void MapBaseInfo::LayOut(int, int, int, int, int) {}
void MapBaseInfo::Release() {}
void MapBaseInfo::State(StateVisitor&) const {}

// BattleMap.h
void BattleMap::OnUnInit() {}
void BattleMap::OnReadyLoadBatle() {}
bool BattleMap::HasObstructBetween(const LogicVector3&, const LogicVector3&) const {
    return {};
}
bool BattleMap::IsPostionCanReach(const LogicVector3&) const {
    return {};
}
LogicVector3 BattleMap::GetCanReachPosition(const LogicVector3&, const LogicVector3&) const {
    return {};
}
bool BattleMap::GetMapPosNormal(const LogicVector3&, LogicVector3&) const {
    return {};
}
bool BattleMap::CalculatePath(const LogicVector3&, const LogicVector3&, int,
                              TList<LogicVector3>&) const {
    return {};
}
bool BattleMap::CanReachPosAndDir(const LogicVector3&, const LogicVector3&, LogicVector3&,
                                  LogicVector3&, LogicVector3&) const {
    return {};
}
bool BattleMap::FindNearestCanReachPos(const LogicVector3&, LogicVector3&) const {
    return {};
}
bool BattleMap::AddObstacle(const LogicVector3&, int, const LogicVector3&, const LogicVector3&,
                            uint32_t&) {
    return {};
}
void BattleMap::RemoveObstacle(uint32_t) {}
const MapOneCell* BattleMap::GetCell(const LogicVector3&) const {
    return {};
}
int BattleMap::GetBlockId(const LogicVector3&) const {
    return {};
}
int BattleMap::GetGrassId(const LogicVector3&) const {
    return {};
}
bool BattleMap::IsInScreen(const LogicVector3&) const {
    return {};
}
LogicVector3 BattleMap::GetScreenBoundaryPos(ScreenBoundaryPosType) const {
    return {};
}
int BattleMap::GetScreenBoundary(ScreenBoundaryType) const {
    return {};
}
void BattleMap::State(StateVisitor&) const {}
BattleNavMeshMap::BattleNavMeshMap() {}
void BattleNavMeshMap::OnInit(Battle*) {}
bool BattleNavMeshMap::HasObstructBetween(const LogicVector3&, const LogicVector3&) const {
    return {};
}
bool BattleNavMeshMap::IsPostionCanReach(const LogicVector3&) const {
    return {};
}
LogicVector3 BattleNavMeshMap::GetCanReachPosition(const LogicVector3&, const LogicVector3&) const {
    return {};
}
bool BattleNavMeshMap::CanReachPosAndDir(const LogicVector3&, const LogicVector3&, LogicVector3&,
                                         LogicVector3&, LogicVector3&) const {
    return {};
}
bool BattleNavMeshMap::FindNearestCanReachPos(const LogicVector3&, LogicVector3&) const {
    return {};
}

// BattleMapMgr.h
BattleMapMgr::BattleMapMgr() {}
BattleMapMgr::~BattleMapMgr() {}
void BattleMapMgr::OnInit(Battle*) {}
void BattleMapMgr::OnUnInit() {}
void BattleMapMgr::OnReadyLoadBattle() {}
void BattleMapMgr::OnReadyLoadBatle() {}
void BattleMapMgr::OnBattleCreateFinished() {}
void BattleMapMgr::OnFixedUpdate() {}
void BattleMapMgr::AddToMap(BattleActor*) {}
void BattleMapMgr::OnUpdateInMapPos(BattleActor*) {}
void BattleMapMgr::RemoveFromMap(BattleActor*) {}
ActorAreaFinder* BattleMapMgr::GetAreaFinder() const {
    return {};
}
void BattleMapMgr::State(StateVisitor&) const {}

// BattleMapPathSystem.h
void BattleMapPathSystem::OnInit(Battle*) {}
void BattleMapPathSystem::InitMobaConfig(const MobaPvpConfig&) {}
void BattleMapPathSystem::OnUnInit() {}

// BattleMapUtils.h
void BattleMapUtils::FindMapActorsByCircle(TList<BattleActor*>&, Battle*, const LogicVector3&, int,
                                           int, int, bool) {}
void BattleMapUtils::FindMapActorsByCircular(TList<BattleActor*>&, Battle*, const LogicVector3&,
                                             LogicVector3, int, int, int, int, bool) {}
void BattleMapUtils::FindMapActorsByRect(TList<BattleActor*>&, Battle*, const LogicVector3&,
                                         const LogicVector3&, int, int, int, int, bool) {}
void BattleMapUtils::FindMapActorsByCircularSingle(TList<BattleActor*>&, Battle*,
                                                   const LogicVector3&, LogicVector3, int, int, int,
                                                   LegionType, SkillAtkActorType) {}
bool BattleMapUtils::GetMapAroundLegalPos(Battle*, int, const LogicVector3&, LogicVector3&, bool) {
    return {};
}
bool BattleMapUtils::GetMapAroundBestLegalPos(Battle*, int, const LogicVector3&,
                                              const LogicVector3&, LogicVector3&) {
    return {};
}
bool BattleMapUtils::GetNearestMapAirCrashPos(Battle*, const LogicVector3&, LogicVector3&) {
    return {};
}
int BattleMapUtils::GetMapPosY(const LogicVector3&) {
    return {};
}
bool BattleMapUtils::HasBlockBetween(Battle*, const LogicVector3&, const LogicVector3&, int,
                                     CellBlockType) {
    return {};
}

// MapAstarFind.h
MapAstarFind::MapAstarFind() {}
MapAstarFind::~MapAstarFind() {}
void MapAstarFind::OnInit(MapBaseInfo*) {}
void MapAstarFind::OnUnInit() {}
bool MapAstarFind::FindPosPath(const LogicVector3&, const LogicVector3&, int, int,
                               TList<LogicVector3>&, uint8_t) {
    return {};
}
bool MapAstarFind::FindOptimalPosPath(const LogicVector3&, const LogicVector3&, int, int,
                                      TList<LogicVector3>&, uint8_t, int) {
    return {};
}
bool MapAstarFind::FindTargetPath(const LogicVector3&, const LogicVector3&, int, int, int, int,
                                  TList<LogicVector3>&, uint8_t) {
    return {};
}
bool MapAstarFind::FindTargetOptimalPath(const LogicVector3&, const LogicVector3&, int, int, int,
                                         int, TList<LogicVector3>&, uint8_t, int) {
    return {};
}
bool MapAstarFind::HasBlockBetween(const LogicVector3&, const LogicVector3&, CellBlockType) const {
    return {};
}
LogicVector3 MapAstarFind::FindNearestCanReachPos(const LogicVector3&, const LogicVector3&,
                                                  CellBlockType) const {
    return {};
}
bool MapAstarFind::HasBlockBetween(const LogicVector3&, const LogicVector3&, int,
                                   CellBlockType) const {
    return {};
}
bool MapAstarFind::GetCellIndexByPos(const LogicVector3&, int&, int&) const {
    return {};
}
LogicVector3 MapAstarFind::GetCellCenterPos(int, int) const {
    return {};
}
bool MapAstarFind::IsCellInMap(int, int) const {
    return {};
}
uint32_t MapAstarFind::IsBlock(int, int) const {
    return {};
}
bool MapAstarFind::_IsBlock(int, int) const {
    return {};
}
bool MapAstarFind::IsCellBlock(int, int) const {
    return {};
}
uint32_t MapAstarFind::GetCellPassFlag(int, int, int) const {
    return {};
}
bool MapAstarFind::IsMapCellCross(int, int, int) const {
    return {};
}
uint32_t MapAstarFind::IsCanCrossCell(const LogicVector3&, const LogicVector3&, int) const {
    return {};
}
uint32_t MapAstarFind::IsCanCrossCell(int, int, int, int, int) const {
    return {};
}
void MapAstarFind::MarkMapCellActorStatus(int, int, int, CellActorBlockType) {}
void MapAstarFind::MarkMapCellStaticStatus(int, int, int, uint8_t) {}
void MapAstarFind::MarkRectangleMapCellGateStatus(int, int, int, int, int, uint8_t) {}
bool MapAstarFind::IsInAstarFindRegion(const LogicVector3&, const LogicVector3&, int) const {
    return {};
}
int MapAstarFind::GetAroundLayer(const LogicVector3&, int, const LogicVector3&, int) const {
    return {};
}
bool MapAstarFind::FindAroundPosByLayer(const LogicVector3&, int, const LogicVector3&, int, int,
                                        int&, int&, bool) const {
    return {};
}
bool MapAstarFind::FindAroundPosBetweenLayer(const LogicVector3&, int, const LogicVector3&, int,
                                             int, int, int&, int&) const {
    return {};
}
bool MapAstarFind::FindAroundPosBetweenLayerUnion(const LogicVector3&, int, const LogicVector3&,
                                                  int, int, int, int&, int&) const {
    return {};
}
bool MapAstarFind::FindUnBlockPosByLayer(const LogicVector3&, int, int, int&, int&, bool) const {
    return {};
}
bool MapAstarFind::FindBestUnBlockPosByLayer(const LogicVector3&, int, const LogicVector3&, int,
                                             int&, int&) const {
    return {};
}
bool MapAstarFind::FindBetweenTargetNearstPos(const LogicVector3&, const LogicVector3&,
                                              const LogicVector3&, int, int&, int&, int) const {
    return {};
}
bool MapAstarFind::FindNearstPosBetweenTarget(const LogicVector3&, const LogicVector3&,
                                              const LogicVector3&, int, int&, int&,
                                              TList<LogicVector3>&, int) const {
    return {};
}
bool MapAstarFind::FindAroundNearstCanPassPos(const LogicVector3&, int, int&, int&, int) const {
    return {};
}
bool MapAstarFind::FindAroundNearstCanPassPosPath(const LogicVector3&, int, TList<LogicVector3>&,
                                                  int) const {
    return {};
}
bool MapAstarFind::IsUnion(const LogicVector3&, const LogicVector3&, int) const {
    return {};
}
bool MapAstarFind::Line_rect_Intersection(const LogicVector3&, const LogicVector3&,
                                          const LogicVector3&, int) const {
    return {};
}
bool MapAstarFind::IsArrivedArea(const LogicVector3&, const LogicVector3&, int, int) const {
    return {};
}
AstarNode* MapAstarFind::GetFreeAstarNode() {
    return {};
}
void MapAstarFind::ClearAstarPoolNode() {}
AstarNode* MapAstarFind::GetFindPathAstarNode(int, int) {
    return {};
}
const MapOneCell& MapAstarFind::Cell(int, int) const {
    static MapOneCell none;
    return none;
}
MapOneCell& MapAstarFind::Cell(int, int) {
    static MapOneCell none;
    return none;
}

// MapFindBfs.h
bool MapFindBfs::FindPosPath(const LogicVector3&, const LogicVector3&, int, int,
                             TList<LogicVector3>&, uint8_t) {
    return {};
}
bool MapFindBfs::FindOptimalPosPath(const LogicVector3&, const LogicVector3&, int, int,
                                    TList<LogicVector3>&, uint8_t, int) {
    return {};
}
bool MapFindBfs::FindTargetPath(const LogicVector3&, const LogicVector3&, int, int, int, int,
                                TList<LogicVector3>&, uint8_t) {
    return {};
}
bool MapFindBfs::FindTargetOptimalPath(const LogicVector3&, const LogicVector3&, int, int, int, int,
                                       TList<LogicVector3>&, uint8_t, int) {
    return {};
}

// MapFogMgr.h
MapFogViewType MapFogMgr::GetMapFogViewType() const {
    return {};
}
bool MapFogMgr::IsCanAddMapFogList(BattleActor*) const {
    return {};
}

// MapGrassMgr.h
void MapGrassArea::OnInit(Battle*, int) {}
void MapGrassArea::OnDestory() {}
void MapGrassArea::AddBattleActor(BattleActor*) {}
void MapGrassArea::RemoveBattleActor(BattleActor*) {}
int MapGrassArea::GetLegionCnt(int) const {
    return {};
}
void MapGrassArea::State(StateVisitor&) const {}
void MapGrassMgr::OnInit(Battle*, BattleMapMgr*) {}
void MapGrassMgr::OnUnInit() {}
MapGrassArea* MapGrassMgr::GetGrassArea(int) {
    return {};
}
void MapGrassMgr::AddBattleActor(int, BattleActor*) {}
void MapGrassMgr::RemoveBattleActor(int, BattleActor*) {}
int MapGrassMgr::GetGrassId(const LogicVector3&) const {
    return {};
}
bool MapGrassMgr::IsVisiable(int, BattleActor*) {
    return {};
}
bool MapGrassMgr::IsVisiable(BattleActor*, BattleActor*) {
    return {};
}
void MapGrassMgr::State(StateVisitor&) const {}

// MapQuadTreeMgr.h
void MapQuadTreeMgr::OnInit(Battle*, const LogicVector3&, int, int) {}
void MapQuadTreeMgr::OnUnInit() {}
void MapQuadTreeMgr::OnTick(BattleActor*) {}
void MapQuadTreeMgr::GetAllTerminalNode(TList<QuadTreeNode<BattleActor*>*>&) {}
void MapQuadTreeMgr::GetRangeActors(TList<BattleActor*>&, const LogicVector3&, int, bool, int,
                                    int) {}
void MapQuadTreeMgr::GetRangeActorsByLegion(TList<BattleActor*>&, const LogicVector3&, int, bool,
                                            int) {}
void MapQuadTreeMgr::State(StateVisitor&) const {}
void MapQuadTreeMgr::Gather(TList<BattleActor*>&, const LogicVector3&, int) {}
void MapQuadTreeMgr::GetObjectsByGrid(TList<BattleActor*>&, const LogicVector3&, int, int) {}
