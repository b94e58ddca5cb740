#pragma once

#include "battle/Names.h"

/// How screens see the waves and the groups of a map. Answers zeros and empty lists once the battle
/// is over.
class BattleSpawnExport {
  public:
    void OnInit(Battle* battle, BattleSpawnMgr* spawnMgr) {
        m_Battle = battle;
        m_BattleSpawnMgr = spawnMgr;
    }
    void OnUnInit() { OnInit(nullptr, nullptr); }

    BattleSpawnMgr* GetOwner() const { return m_BattleSpawnMgr; }

    // The level is the number of waves that are over; its experience the deaths since then.
    int GetLevel() const;
    int GetMaxLevel() const;
    int GetExp() const;
    int GetMaxExp() const;
    int GetWaveRewardGold() const;
    int GetNextWaveRewardGold() const;
    int GetTotleWaveDeadCnt() const;

    // Told of the groups of nobody's team only
    void OnGroupSpawn(const SpawnGroupInfo& group) const;
    void OnGroupRefreshSpawn(const SpawnGroupInfo& group) const;
    void OnGroupSpawnAllDead(const SpawnGroupInfo& group) const;

  private:
    Battle* m_Battle = nullptr;
    BattleSpawnMgr* m_BattleSpawnMgr = nullptr;
};
