#pragma once

#include "battle/Fwd.h"

/// A monster group of the map as screens see it.
struct BattleSpawnGroupExport {
    int iGroupIndex = 0;
    bool hasBrith = false;
    int curLiveCnt = 0;
    int iGroupBatchCnt = 0;
    LogicVector3 stCenterPos;
    int8_t chMonsterHardLevel = -1;  ///< -1 for none
};

/// Part of a monster group.
struct BattleSpawnBatchExport {
    int iResID = 0;
    int8_t chBatchGroupID = 0;
    LogicVector3 stPosition;
    LogicVector3 stTagPos;  ///< where it goes
};

/// The monsters of a wave.
struct BattleSpawnMonsterExport {
    int iResID = 0;
    int startBirthTime = 0;  ///< ms
};

/// Facade of a map's waves and monster groups for screens. Returns zeros and empty lists once the
/// battle is over.
class BattleSpawnExport {
  public:
    void OnInit(Battle* battle, BattleSpawnMgr* spawnMgr) {
        m_Battle = battle;
        m_BattleSpawnMgr = spawnMgr;
    }
    void OnUnInit() { OnInit(nullptr, nullptr); }

    BattleSpawnMgr* GetOwner() const { return m_BattleSpawnMgr; }

    // The level is the number of finished waves; experience counts the deaths since then.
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

    /// Returns false, and an empty group, when the team has no such group.
    bool GetSpawnGroupInfo(BattleTeamType teamType, int goldMineGroupID,
                           BattleSpawnGroupExport& view) const;
    /// Returns false, and an empty batch, when the map does not describe it.
    static bool ConvertSpawnBatchExport(BattleSpawnBatchExport& view,
                                        const SpawnBatchInfo* spawnBatchInfo);
    void GetBattleSpawnMonsterExport(TList<BattleSpawnMonsterExport>& spawnMonsterExportList) const;

    // For developers; not when a server decides the battle, nor in a replay
    /// Null when this is not allowed, or when there is no such hero.
    BattleActorExport* MapSpawnHeroBattleActor(int iResID, BattleTeamType teamType,
                                               BattleTeamGroupType teamGroupType,
                                               const LogicVector3& spawnPos,
                                               const LogicVector3& spawnDir);
    /// Always null: single monsters only come with their waves.
    BattleActorExport* MapSpawnOneBattleActor(int /*resID*/, const LogicVector3& /*pos*/,
                                              const LogicVector3& /*dir*/,
                                              BattleTeamType /*teamType*/) {
        return nullptr;
    }
    /// Spawns a group of the map, or removes it when `opMode` is not 0.
    void DoOpSpawnMapGroup(BattleTeamType teamType, int spawnGroupId, int opMode);
    void OnStopSpawnMonster(bool val);

    // These pass on neutral groups only.
    void OnGroupSpawn(const SpawnGroupInfo& group) const;
    void OnGroupRefreshSpawn(const SpawnGroupInfo& group) const;
    void OnGroupSpawnAllDead(const SpawnGroupInfo& group) const;

  private:
    Battle* m_Battle = nullptr;
    BattleSpawnMgr* m_BattleSpawnMgr = nullptr;
};
