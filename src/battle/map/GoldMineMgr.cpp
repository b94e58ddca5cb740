#include "battle/map/GoldMineMgr.h"

#include "battle/actors/BattleActor.h"

BattleActorExport* GoldMineMgr::GetSceneMineActorExport(const GoldMineRunConfig* cfg) const {
    return cfg && cfg->sceneMineActor ? cfg->sceneMineActor->GetBattleActorExport() : nullptr;
}
