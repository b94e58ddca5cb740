/*
 * Passes each of the two clean-up calls on to the classes that hold the shared state or caches.
 */
#include "battle/core/ResetState.h"

#include "battle/ai/tree/BevTreeSerializer.h"
#include "battle/map/CurveMgr.h"
#include "battle/skills/flow/FlowTemplate.h"
#include "battle/skills/perks/BattleEffect.h"

void ResetState() {
    BattleEffect::ResetState();
}

void ClearFileCaches() {
    BevTreeSerializer::DestoryCache();
    CurveMgr::Clean();
    FlowTemplateMgr::Clean();
}
