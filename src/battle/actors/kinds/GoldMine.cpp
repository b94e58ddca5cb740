/*
 * Links a mine and its miners in both directions. The mine reaches its miners through the object
 * IDs in its run config, while a miner holds a handle to the mine and a copy of its own entry. A
 * dying miner reports to the mine, which marks the entry as lost, and a dying mine kills its gold
 * miners. A mine without a run config skips all of this.
 */
#include "battle/actors/kinds/GoldMine.h"

#include "base/StateVisitor.h"
#include "battle/actors/ActorMgr.h"
#include "battle/actors/kinds/KindRules.h"
#include "battle/core/Battle.h"
#include "battle/map/MapObjects.h"
#include "battle/skills/casts/BattleActorSkillMgr.h"
#include "tables/battle/BattleTypes.h"

// --- mines ---

void BattleActorGoldMine::State(StateVisitor& visit) const {
    BattleActorBuilding::State(visit);
    visit("m_MineRunConfig", m_MineRunConfig);
    visit("m_GoldMineSceneActor", m_GoldMineSceneActor);
    visit("m_nLastAddGoldMinerTime", m_nLastAddGoldMinerTime);
}

void BattleActorGoldMine::Clear() {
    BattleActorBuilding::Clear();
    // The config belongs to someone else, so it is let go and not deleted.
    m_MineRunConfig = nullptr;
    m_GoldMineSceneActor = nullptr;
    m_nLastAddGoldMinerTime = 0;
}

void BattleActorGoldMine::SetMineRunConfig(GoldMineRunConfig* config, BattleActor* sceneActor) {
    m_MineRunConfig = config;
    m_GoldMineSceneActor = sceneActor;
}

void BattleActorGoldMine::OnEnterBattle() {
    BattleActorBuilding::OnEnterBattle();
    // Balanced by the -1 in OnDie and OnSuicide.
    KindRules::AddFood(*this, 1);
}

void BattleActorGoldMine::OnBuildFinished(bool bBuild) {
    // The first interval is counted from the end of construction.
    m_nLastAddGoldMinerTime = m_Battle->GetBattleAccuTime();
    m_BattleActorSkillMgr.OnEnterBattle();
    BattleActorBuilding::OnBuildFinished(bBuild);
}

BattleActorRevivalType BattleActorGoldMine::OnDie(BattleActor* pAttacker) {
    // Skips BattleActorBuilding::OnDie, whose ShowDeath would otherwise run in addition to the one
    // below.
    const auto revival = BattleActor::OnDie(pAttacker);
    DestoryGoldMiners();
    KindRules::ShowDeath(*this, pAttacker);
    KindRules::AddFood(*this, -1);
    return revival;
}

void BattleActorGoldMine::OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) {
    BattleActorBuilding::OnSuicide(killer, isNeedDieAnimWithAudio);
    DestoryGoldMiners();
    KindRules::AddFood(*this, -1);
}

void BattleActorGoldMine::DestoryGoldMiners() {
    if (!m_MineRunConfig) return;
    for (GoldMiner& miner : m_MineRunConfig->m_GoldMiners) {
        // An ID of 0 or less means that the entry has no unit.
        if (miner.m_BattleActorMinerObjID <= 0) continue;
        BattleActor* actor = m_Battle->GetActorMgr()->GetInst(miner.m_BattleActorMinerObjID);
        // Comes back to this mine through OnBattleActorMinerDie while its handle is valid. That
        // call changes m_Alive in the entries but not the list itself, so the loop can go on.
        if (actor) actor->OnDie(nullptr);
        // Makes a second call pass over this entry.
        miner.m_BattleActorMinerObjID = -1;
    }
}

/// The first lost miner starts the interval until the next one comes.
void BattleActorGoldMine::OnBattleActorMinerDie(const GoldMiner& miner) {
    if (!m_MineRunConfig) return;
    const bool minesGold = miner.m_GoldMinerType == GoldMinerType::Gold;
    // Types other than gold and wood have no list here and are ignored.
    if (!minesGold && miner.m_GoldMinerType != GoldMinerType::Wood) return;
    int lost = 0;
    for (GoldMiner& other :
         minesGold ? m_MineRunConfig->m_GoldMiners : m_MineRunConfig->m_WoodWorkings) {
        // Matched by index, because miner is the dying unit's copy and not the entry itself.
        if (other.m_Index == miner.m_Index) other.m_Alive = false;
        // Counts all lost entries of the list, the one just marked included.
        lost += !other.m_Alive;
    }
    // With three living miners, the first death gives lost == 1 and starts the wait; a second
    // gives 2 and leaves the running wait alone.
    if (minesGold && lost == 1) m_nLastAddGoldMinerTime = m_Battle->GetBattleAccuTime();
}

int BattleActorGoldMine::GetGoldMineIndex() const {
    return m_MineRunConfig ? m_MineRunConfig->index : -1;
}

int BattleActorGoldMine::GetAddGoldIntervalTime() const {
    if (!m_MineRunConfig || !m_MineRunConfig->goldMineConfig) return 0;
    const bool isInitiallyOwned = m_MineRunConfig->orgTeam != BattleTeamType::WHITE;
    // The bool serves as the index: entry 0 for a mine that began as WHITE, entry 1 for one that
    // began with a team.
    return m_MineRunConfig->goldMineConfig->astGoldMineInfo[isInitiallyOwned].nGoldInterval;
}

// --- miners ---

void BattleActorMiner::State(StateVisitor& visit) const {
    BattleActor::State(visit);
    visit("m_BattleActorGoldMine", m_BattleActorGoldMine);
    visit("m_GoldMinerInfo", m_GoldMinerInfo);
}

void BattleActorMiner::Clear() {
    BattleActor::Clear();
    m_BattleActorGoldMine = {};
    m_GoldMinerInfo = {};
}

void BattleActorMiner::SetMinerRunConfig(BattleActorGoldMine* mine, const GoldMiner& miner) {
    m_BattleActorGoldMine = mine;
    m_GoldMinerInfo = miner;
}

void BattleActorMiner::OnBuildFinished(bool bBuild) {
    m_BattleActorSkillMgr.OnEnterBattle();
    FullBattleActor::OnBuildFinished(bBuild);
}

// The mine may be gone before its miner, hence the check of the handle. The cast holds because
// SetMinerRunConfig accepts nothing but a BattleActorGoldMine.
BattleActorRevivalType BattleActorMiner::OnDie(BattleActor* pAttacker) {
    const auto revival = BattleActor::OnDie(pAttacker);
    if (m_BattleActorGoldMine.IsVaild())
        static_cast<BattleActorGoldMine*>(m_BattleActorGoldMine.ins)
            ->OnBattleActorMinerDie(m_GoldMinerInfo);
    KindRules::ShowDeath(*this, pAttacker);
    return revival;
}

BattleActor* BattleActorMiner::GetPertainGold() {
    return m_BattleActorGoldMine.Get();
}
