/*
 * Keeps, for each patch of grass on the map, the ids of the units inside it by legion, and decides
 * from them who can see whom. MapGrassMgr creates one MapGrassArea per grass id of the current map
 * and passes units on by that id. Visibility combines the grass id stored with the target and the
 * count of the viewing legion in that patch, so both must be kept in step.
 */
#include "battle/map/MapGrassMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/BattleActorHiding.h"
#include "battle/map/BattleMap.h"
#include "battle/map/BattleMapMgr.h"

void MapGrassArea::OnInit(Battle* battle, int iGrassID) {
    m_Battle = battle;
    m_GrassID = iGrassID;
}

void MapGrassArea::OnDestory() {
    for (TList<int>& ids : m_LegionObjects) ids.Release();
    m_Battle = nullptr;
}

void MapGrassArea::AddBattleActor(BattleActor* actor) {
    m_LegionObjects[static_cast<size_t>(actor->GetLegionType())].Add(actor->GetObjectID());
}
// Looks in the list of the unit's current legion, so a unit has to be removed before its legion
// changes.
void MapGrassArea::RemoveBattleActor(BattleActor* actor) {
    m_LegionObjects[static_cast<size_t>(actor->GetLegionType())].Remove(actor->GetObjectID());
}
int MapGrassArea::GetLegionCnt(int legionType) const {
    return m_LegionObjects[static_cast<size_t>(legionType)].Count();
}

void MapGrassArea::State(StateVisitor& visit) const {
    visit("m_GrassID", m_GrassID);
    visit("m_LegionObjects", m_LegionObjects);
}

// Appends to the list, so a repeated call needs OnUnInit in between, or patches would be listed
// twice.
void MapGrassMgr::OnInit(Battle* battle, BattleMapMgr* mapMgr) {
    m_BattleMapMgr = mapMgr;
    for (const uint8_t id : mapMgr->GetCurrentMap()->GetGrassAreas()) {
        MapGrassArea area;
        area.OnInit(battle, id);
        m_GrassAreas.Add(std::move(area));
    }
}

void MapGrassMgr::OnUnInit() {
    m_GrassAreas.Release();
    m_BattleMapMgr = nullptr;
}

MapGrassArea* MapGrassMgr::GetGrassArea(int grassId) {
    for (MapGrassArea& area : m_GrassAreas)
        if (area.GetGrassID() == grassId) return &area;
    return nullptr;
}

// An id without a patch, such as 0 for no grass, is ignored.
void MapGrassMgr::AddBattleActor(int grassId, BattleActor* actor) {
    if (MapGrassArea* area = GetGrassArea(grassId)) area->AddBattleActor(actor);
}
void MapGrassMgr::RemoveBattleActor(int grassId, BattleActor* actor) {
    if (MapGrassArea* area = GetGrassArea(grassId)) area->RemoveBattleActor(actor);
}

int MapGrassMgr::GetGrassId(const LogicVector3& pos) const {
    return m_BattleMapMgr->GetCurrentMap()->GetGrassId(pos);
}

bool MapGrassMgr::IsVisiable(int viewLegionType, BattleActor* target) {
    if (!target) return false;
    if (target->GetLegionType() == static_cast<LegionType>(viewLegionType)) return true;
    const BattleActorGrass* grass = target->GetActorGrass();
    // A target that is not in grass is visible to every legion.
    if (!grass || grass->IsGrassStatusInvalid() || grass->GetCurGrassId() <= 0) return true;
    const MapGrassArea* area = GetGrassArea(grass->GetCurGrassId());
    // A single unit of the viewing legion in the patch reveals the target to that whole legion,
    // however far away the others are.
    return !area || area->GetLegionCnt(viewLegionType) > 0;
}

bool MapGrassMgr::IsVisiable(BattleActor* src, BattleActor* target) {
    return src && target && IsVisiable(static_cast<int>(src->GetLegionType()), target);
}

void MapGrassMgr::State(StateVisitor& visit) const {
    visit("m_GrassAreas", m_GrassAreas);
}
