/*
 * Answers the two fog queries whose bodies are not in the header.
 */
#include "battle/map/MapFogMgr.h"

#include "battle/actors/BattleActor.h"
#include "battle/map/GroundTypes.h"
#include "tables/battle/BattleTypes.h"

MapFogViewType MapFogMgr::GetMapFogViewType() const {
    return MapFogViewType::ALLOPEN;
}

// Looks only at the kind of actor, which must not be null.
bool MapFogMgr::IsCanAddMapFogList(BattleActor* actor) const {
    return actor->IsBuilding() || actor->GetActorType() == BattleActorType::MONSTER;
}
