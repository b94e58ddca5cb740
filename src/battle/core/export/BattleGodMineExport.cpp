/*
 * Answers questions of screens about gold mines by reading a list that belongs to someone else.
 * OnInit() stores the pointer to that list and OnUnInit() drops it, which must happen before the
 * owner frees the list. Queries for a single mine go through Find() and see its current state on
 * each call, while the full list is a copy made at the time of the call.
 */
#include "battle/core/export/BattleGodMineExport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/export/BattleActorExport.h"
#include "battle/map/GoldMineMgr.h"
#include "battle/map/MapObjects.h"

// Later changes to a mine do not reach the returned values, so a screen has to ask again. The unit
// in each entry is a pointer to a facade, not a copy.
TList<GoldMineRunConfigExport> BattleGodMineExport::GetGoldMineRunConfigList() const {
    TList<GoldMineRunConfigExport> views;
    if (!m_Mines) return views;
    for (const GoldMineRunConfig* mine : *m_Mines)
        views.Add({.index = mine->index,
                   .minePos = mine->minePos,
                   .captureState = mine->captureState,
                   .miningState = mine->miningState,
                   .curTeam = mine->curTeam,
                   .lastTeam = mine->lastTeam,
                   .orgTeam = mine->orgTeam,
                   .whiteGoldMineActor = BattleActorExport::Of(mine->sceneMineActor),
                   .goldMineType = static_cast<GoldMineType>(mine->chType),
                   .spawnGroudID = mine->spawnGroudID,
                   .spawnGroudIndex = mine->spawnGroudIndex});
    return views;
}

// Compares the stored index, not the place in the list: with mines 5 and 7, Find(7) returns the
// second and Find(1) returns null. If two mines share an index, the first one wins.
const GoldMineRunConfig* BattleGodMineExport::Find(int index) const {
    if (m_Mines)
        for (const GoldMineRunConfig* mine : *m_Mines)
            if (mine->index == index) return mine;
    return nullptr;
}

GoldMineState BattleGodMineExport::GetGoldMineStateByIndex(int index) const {
    const GoldMineRunConfig* mine = Find(index);
    return mine ? mine->captureState : GoldMineState{};
}

GoldMineMiningState BattleGodMineExport::GetGoldMineMiningState(int index) const {
    const GoldMineRunConfig* mine = Find(index);
    return mine ? mine->miningState : GoldMineMiningState{};
}

// A result of 0 can mean an emptied mine or no mine at all.
int BattleGodMineExport::GetGoldMineRemainGold(int index) const {
    const GoldMineRunConfig* mine = Find(index);
    return mine ? mine->m_nLeftGold : 0;
}

GoldMineType BattleGodMineExport::GetGoldMineType(int index) const {
    const GoldMineRunConfig* mine = Find(index);
    return mine ? static_cast<GoldMineType>(mine->chType) : GoldMineType::GOLDMINETYPE_MAX;
}

void BattleGodMineExport::GetGoldMinePos(int index, LogicVector3& minePosition,
                                         LogicVector3& mineFaceDir,
                                         GoldMineType& goldMineType) const {
    const GoldMineRunConfig* mine = Find(index);
    if (!mine) return;
    minePosition = mine->minePos;
    mineFaceDir = mine->mineFaceDir;
    goldMineType = GetGoldMineType(index);
}

int BattleGodMineExport::GetGoldMineResID(int index, RaceType raceType) const {
    const GoldMineRunConfig* mine = Find(index);
    // The cast lets one comparison reject both ends: a negative race becomes a huge number, and
    // with four entries race 4 is refused as well.
    const auto race = static_cast<size_t>(raceType);
    if (!mine || !mine->goldMineConfig || race >= std::size(mine->goldMineConfig->RaceResID))
        return 0;
    return mine->goldMineConfig->RaceResID[race];
}

// Reads actorGoldMine, whereas the list above fills whiteGoldMineActor from sceneMineActor, so the
// two need not be the same unit.
BattleActorExport* BattleGodMineExport::GetNeturalGoldMine(int index) const {
    const GoldMineRunConfig* mine = Find(index);
    return mine ? BattleActorExport::Of(mine->actorGoldMine) : nullptr;
}
