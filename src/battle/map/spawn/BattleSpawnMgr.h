#pragma once

#include <array>
#include <memory>
#include <vector>

#include "battle/Fwd.h"
#include "battle/map/spawn/SpawnGroupInfo.h"

/// Spawns the monsters of a stage, row by row of its refresh table, and counts the waves.
class BattleSpawnMgr {
  public:
    using GroupList = TList<std::unique_ptr<SpawnGroupInfo>>;

    std::array<GroupList, 8> m_CurGourpList;  ///< groups of the map's configuration, by team type
    bool bStopSpawn = false;

    BattleSpawnMgr();
    ~BattleSpawnMgr();

    void OnInit(Battle* battle);
    /// Calculates the columns in which monsters appear. Runs twice for each battle.
    void OnReadyLoadBatle();
    void OnBattleCreateFinished();
    void OnFixedUpdate(int elapsedTime);
    void RestartBattle();
    void OnUnInit();

    const GroupList& GetSpawnMonsterList() const { return _monsterList; }
    const std::array<GroupList, 8>& GetGroupInfoList() const { return m_CurGourpList; }
    BattleSpawnExport* GetBattleSpawnExport() const { return m_BattleSpawnExport.get(); }

    // Waves
    void OnBattleActorDead(BattleActor* actor, BattleActor* killerActor);
    /// 10000 means +100 %. Further calls add to it.
    void ChangeAddition(int expAdd, int spawnCountAdd);
    int GetExp() const { return m_Exp; }
    int GetMaxExp() const;
    int GetLevel() const { return m_Level; }
    int GetMaxLevel() const;
    int GetWaveRewardGold() const { return m_WaveRewardGold; }
    int GetNextWaveRewardGold() const;
    int GetCurWave() const { return m_CurWave; }
    int GetTotalWave() const { return m_MonsterSpawnWavas.Count(); }
    int GetCurWaveTotalCnt() const;
    int GetCurWaveDeadCnt() const;
    int GetTotleWaveDeadCnt() const;
    /// Plays a voice line of the hero that this device's player controls. Never affects the battle.
    void PlayTalkAudio(HeroTalkAudioType type, int wave) const;

    // Groups of the map's configuration
    SpawnGroupInfo* GetGroupInfo(BattleTeamType teamType, int groupID) const;
    void OnEventTrigSpawn(BattleTeamType teamType, int groupID);
    void OnEventTrigGroupDead(BattleTeamType teamType, int groupID);
    void RefreshSpawnGroup(SpawnGroupInfo* groupInfo);
    void SuicideOneGroupActorByGroupByIndex(BattleTeamType teamType, int groupIndex);
    void FillSpawnGroupDesc();
    void OnUpdateSpawn();
    void FillDestructibleObjectDesc();
    void OnRefreshDestructibleObject();

    void State(StateVisitor& visit) const;

  private:
    static constexpr int kColumns = 11;

    void FillMonsterDesc();
    void FillWaves();
    void OnRefreshMonster();
    void SpawnOneBattleActor(SpawnGroupInfo& groupInfo, int groupIndex, bool bDragon,
                             int refreshTime);
    int PickSpawnX(bool isBoss);

    SpawnGroupInfo* RefreshGroupOf(const BattleActor& actor) const;
    bool IsLastWaveCleared() const;
    void AddExp();
    void OnGroupMemberDead(SpawnGroupInfo& group, const BattleActor& actor);
    void EnlargeWave(int index, int spawnCountAdd);

    void AddNeutralGroup(int index, const GroupConfig& record);
    void AddTeamGroup(const MobaPvpConfig& config, const BattleTeam& team, int index,
                      const GroupConfig& record);
    void AddSpawnGroupData(BattleTeamType teamType, int groupIndex,
                           const GroupConfig* groupSpawnOne);
    void OnGroupRefreshSpawnNotify(SpawnGroupInfo* groupInfo);
    bool UpdateGroup(SpawnGroupInfo& group);
    void UpdateBatches(SpawnGroupInfo& group);
    void ReplaceOtherGroup(const SpawnGroupInfo& group);
    bool OnHandleSpawnAction(int curTime, SpawnGroupInfo& group, int interval);
    bool IsBuildingNear(const SpawnGroupInfo& group) const;
    bool CheckGroupSpawnCondtion(const SpawnGroupInfo& group, int curTime) const;
    bool IsFighting(const SpawnGroupInfo& group) const;
    int GetGroupSpawnStartTime(const SpawnGroupInfo& group) const;
    void OnHandleChangeConditionSpawnGroupValid(const SpawnGroupInfo& group);
    bool CheckSpawnGoldMineState(const SpawnGroupInfo& group) const;

    Battle* m_Battle = nullptr;
    std::shared_ptr<BattleSpawnExport> m_BattleSpawnExport;
    GroupList _monsterList;  ///< by start time
    GroupList _destructibleObjectList;
    TList<SpawnWaveInfo> m_MonsterSpawnWavas;
    int64_t m_MonsterRefreshBuildSqr = 0;  ///< no refresh this close to a building, squared
    TList<int> m_TempPosList;              ///< columns still free at this moment, from the left
    std::array<int, kColumns> m_TempPosArr{};
    int m_SpawnPosZ = 0;
    int m_CurWave = 0;
    int m_LastBirthTime = 0;
    int m_OffsetZ = 0;
    int m_ExpAdd = 0;
    int m_SpawnCountAdd = 0;
    int m_Exp = 0;  ///< deaths since the last level-up
    int m_Level = 0;
    std::vector<int> m_LevelArr;  ///< deaths that each level takes
    std::vector<int> m_GoldArr;
    int m_WaveRewardGold = 0;
    bool m_bBossSpawn = false;  ///< others stay out of the last boss's column
    int m_BossSpawnTime = 0;
    int m_BossSpawnPosX = 0;
    int m_CurBirthWave = -1;  ///< the highest wave so far
};
