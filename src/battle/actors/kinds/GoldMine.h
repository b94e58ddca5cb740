/*
 * Declares the mine and the miner that works for it. Both are set up from outside, the mine by
 * SetMineRunConfig and the miner by SetMinerRunConfig, and until then their getters return
 * defaults such as null or -1.
 */
#pragma once

#include "battle/actors/kinds/Buildings.h"
#include "battle/map/GoldMineMgr.h"

/// A gold mine. No map of the game gives it gold or miners.
class BattleActorGoldMine : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    void OnEnterBattle() override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) override;
    void OnBuildFinished(bool bBuild) override;
    bool IsGoldMine() const override { return true; }
    int GetGoldMineIndex() const override;
    BattleActor* GetGoldMineSceneActor() override { return m_GoldMineSceneActor; }
    const GoldMineRunConfig* GetGoldMineRunConfig() const override { return m_MineRunConfig; }
    int GetLastCreateGoldMinerTime() const override { return m_nLastAddGoldMinerTime; }
    bool IsCreateGoldMinerOver() const override { return true; }
    int GetAddGoldIntervalTime() const override;

    // Keeps both pointers without owning them, so they must stay valid until Clear() or the next
    // call.
    void SetMineRunConfig(GoldMineRunConfig* config, BattleActor* sceneActor);
    // Called by the dying miner with its own copy of the entry; m_Index has to match one in the
    // run config.
    void OnBattleActorMinerDie(const GoldMiner& miner);

  private:
    void DestoryGoldMiners();

    // Null until SetMineRunConfig; the methods that use it check for that.
    GoldMineRunConfig* m_MineRunConfig = nullptr;
    BattleActor* m_GoldMineSceneActor = nullptr;
    int m_nLastAddGoldMinerTime = 0;  // ms of the battle: start of the wait for the next miner
};

// Reports its death to its mine, which keeps count of the losses.
class BattleActorMiner : public FullBattleActor {
  public:
    using FullBattleActor::FullBattleActor;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnBuildFinished(bool bBuild) override;
    bool IsGoldMiner() const override { return true; }
    /// The miner's mine, or null.
    BattleActor* GetPertainGold() override;
    GoldMinerType GetGoldMinerType() const override { return m_GoldMinerInfo.m_GoldMinerType; }

    void SetMinerRunConfig(BattleActorGoldMine* mine, const GoldMiner& miner);

  private:
    // A handle and not a bare pointer, so that a miner can outlive its mine.
    InstHandle<BattleActor> m_BattleActorGoldMine;
    // A copy made at setup: later changes to the mine's entry, such as m_Alive, do not show here.
    GoldMiner m_GoldMinerInfo;
};
