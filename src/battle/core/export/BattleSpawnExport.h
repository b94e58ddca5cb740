#pragma once

#include "battle/Names.h"

/// A group of the map as screens see it.
struct BattleSpawnGroupExport {
    int iGroupIndex = 0;
    bool hasBrith = false;
    int curLiveCnt = 0;
    int iGroupBatchCnt = 0;
    LogicVector3 stCenterPos;
    int8_t chMonsterHardLevel = -1;  ///< -1 for none
};

/// Part of such a group.
struct BattleSpawnBatchExport {
    int iResID = 0;
    int8_t chBatchGroupID = 0;
    LogicVector3 stPosition;
    LogicVector3 stTagPos;  ///< where it goes
};

/// Monsters that a wave brings.
struct BattleSpawnMonsterExport {
    int iResID = 0;
    int startBirthTime = 0;  ///< ms
};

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
    int GetCurWave() const;
    int GetTotalWave() const;
    int GetCurWaveTotalCnt() const;
    int GetCurWaveDeadCnt() const;

    /// False, and a group of nothing, where the team has no such one.
    bool GetSpawnGroupInfo(BattleTeamType teamType, int goldMineGroupID,
                           BattleSpawnGroupExport& view) const;
    /// False, and a batch of nothing, for one that the map says nothing about.
    static bool ConvertSpawnBatchExport(BattleSpawnBatchExport& view,
                                        const SpawnBatchInfo* spawnBatchInfo);
    void GetBattleSpawnMonsterExport(TList<BattleSpawnMonsterExport>& spawnMonsterExportList) const;

    // Of developers; not where a server decides the battle, or a replay shows it
    /// None where it may not, or without such a hero.
    BattleActorExport* MapSpawnHeroBattleActor(int iResID, BattleTeamType teamType,
                                               BattleTeamGroupType teamGroupType,
                                               const LogicVector3& spawnPos,
                                               const LogicVector3& spawnDir);
    /// None: single monsters come with their waves.
    BattleActorExport* MapSpawnOneBattleActor(int /*resID*/, const LogicVector3& /*pos*/,
                                              const LogicVector3& /*dir*/,
                                              BattleTeamType /*teamType*/) {
        return nullptr;
    }
    /// Brings a group of the map, or ends it where `opMode` is not 0.
    void DoOpSpawnMapGroup(BattleTeamType teamType, int spawnGroupId, int opMode);
    void OnStopSpawnMonster(bool val);

    // Told of the groups of nobody's team only
    void OnGroupSpawn(const SpawnGroupInfo& group) const;
    void OnGroupRefreshSpawn(const SpawnGroupInfo& group) const;
    void OnGroupSpawnAllDead(const SpawnGroupInfo& group) const;

  private:
    Battle* m_Battle = nullptr;
    BattleSpawnMgr* m_BattleSpawnMgr = nullptr;
};
