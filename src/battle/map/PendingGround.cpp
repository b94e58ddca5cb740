#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/MapGrassMgr.h"
#include "battle/map/MapQuadTreeMgr.h"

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

// MapFogMgr.h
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
void MapQuadTreeMgr::GetAllTerminalNode(TList<QuadTreeNode<BattleActor>*>&) {}
void MapQuadTreeMgr::GetRangeActors(TList<BattleActor*>&, const LogicVector3&, int, bool, int,
                                    int) {}
void MapQuadTreeMgr::GetRangeActorsByLegion(TList<BattleActor*>&, const LogicVector3&, int, bool,
                                            int) {}
void MapQuadTreeMgr::State(StateVisitor&) const {}
void MapQuadTreeMgr::Gather(TList<BattleActor*>&, const LogicVector3&, int) {}
void MapQuadTreeMgr::GetObjectsByGrid(TList<BattleActor*>&, const LogicVector3&, int, int) {}
