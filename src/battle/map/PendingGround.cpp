/*
 * Defines the functions of MapGrassArea and MapGrassMgr with bodies that keep no unit and change
 * nothing; queries return null, 0 or false.
 */
#include "battle/map/ActorCrowdMoveAgent.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"
#include "battle/map/BattleMapPathSystem.h"
#include "battle/map/BattleMapUtils.h"
#include "battle/map/MapFogMgr.h"
#include "battle/map/MapGrassMgr.h"
#include "battle/map/MapQuadTreeMgr.h"

// BattleMap.h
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
// Null for every id, so a caller has to test the result before using it.
MapGrassArea* MapGrassMgr::GetGrassArea(int) {
    return {};
}
void MapGrassMgr::AddBattleActor(int, BattleActor*) {}
void MapGrassMgr::RemoveBattleActor(int, BattleActor*) {}
// Gives 0 for every position.
int MapGrassMgr::GetGrassId(const LogicVector3&) const {
    return {};
}
// This overload and the next answer false whatever the units are.
bool MapGrassMgr::IsVisiable(int, BattleActor*) {
    return {};
}
bool MapGrassMgr::IsVisiable(BattleActor*, BattleActor*) {
    return {};
}
void MapGrassMgr::State(StateVisitor&) const {}
