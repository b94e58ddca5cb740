/*
 * Lists the fields of mines and miners for a state visitor, and leads from a mine's record to the
 * export of its scene unit.
 */
#include "battle/map/GoldMineMgr.h"

#include "base/StateVisitor.h"
#include "battle/actors/BattleActor.h"

void GoldMiner::State(StateVisitor& visit) const {
    visit("m_GoldMinerType", m_GoldMinerType);
    visit("m_Index", m_Index);
    visit("m_Alive", m_Alive);
    visit("m_BattleActorMinerObjID", m_BattleActorMinerObjID);
}

void GoldMineRunConfig::State(StateVisitor& visit) const {
    visit("index", index);
    visit("orgTeam", orgTeam);
    visit("m_GoldMiners", m_GoldMiners);
    visit("m_WoodWorkings", m_WoodWorkings);
}

// Gives null for a null record or one without a scene unit.
BattleActorExport* GoldMineMgr::GetSceneMineActorExport(const GoldMineRunConfig* cfg) const {
    return cfg && cfg->sceneMineActor ? cfg->sceneMineActor->GetBattleActorExport() : nullptr;
}
