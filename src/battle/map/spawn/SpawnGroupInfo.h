#pragma once

#include "battle/Fwd.h"

/// Part of a group of the map's configuration, which spawns with a delay after the group's refresh.
struct SpawnBatchInfo {
    int delayTime = 0;  ///< ms
    bool bWillSpawn = false;
    const BatchConfig* batchOne = nullptr;

    void State(StateVisitor& visit) const;
};

/// The monsters of one row of the refresh table, a group of the map's configuration, or
/// destructible objects. Times are battle times in ms.
struct SpawnGroupInfo {
    BattleTeamType teamType{};
    bool hasBrith = false;  ///< has been activated
    int lastRefreshTime = 0;
    int curLiveCnt = 0;
    int allCnt = 0;            ///< members spawned since the battle began
    int extCnt = 0;            ///< more members in the first refresh
    bool extHasBrith = false;  ///< these have been spawned
    TList<SpawnBatchInfo> batchList;
    int iGroupIndex = 0;
    int MonsterId = 0;
    int StartBirthTime = 0;
    int EndBirthTime = 0;
    int BirthCount = 0;  ///< members in each refresh
    int BatchId = 0;     ///< the PvcGroupID of its members
    int iDropID = 0;
    int PosX = 0;
    int PosY = 0;
    int birthTime = 0;  ///< last refresh; for groups of the map, the delay of the first
    int DieTime = 0;    ///< last death of a member
    int refreshInterval = 0;
    int refreshType = 0;  ///< MobaSpawnType
    int maxLiveCnt = 0;   ///< for monsters it limits allCnt, not curLiveCnt
    int remainTime = 0;
    bool groupIsValid = true;
    const GroupConfig* groupSpawnOne = nullptr;
    int lastSpawnInstID = 0;
    TList<int> spawnActorObjIdList;
    int m_DragFreshAdvanceTime = 60000;
    int m_LastDragonObjectId = 0;
    int waveCnt = 0;
    int attackAdd = 0;  ///< 10000: +100 %
    int hpAdd = 0;
    int goldWaveReward = 0;

    void AddBattleActor(BattleActor* actor);
    void GetSpawnActorObjIds(TList<int>& list) const;
    /// The first member that is alive.
    bool GetOneOfGroupBattleActor(BattleActor*& actor) const;
    void SuicideAllGroupBattleActor();

    bool IsValid() const { return iGroupIndex >= 0 && hasBrith && groupIsValid; }
    void SetSpawnGroupValidMark(bool isValid) { groupIsValid = isValid; }
    void ActiveAllBatch();

    // Dragons come in batches, one of which is picked at random.
    int GetFreshDragonRandomNum(Battle* battle, int batchGroupId) const;
    void ActiveDragonBatchByGroupId(Battle* battle, int batchGroupId, int randomIndex);
    bool GetDragonResIDByGroupIdAndRandomNum(Battle* battle, int batchGroupId, int randomIndex,
                                             int& resId, LogicVector3& pos) const;

    void State(StateVisitor& visit) const;
};

/// The monsters that must die before deaths count for the next wave.
struct SpawnWaveInfo {
    int deadCnt = 0;
    int totalCnt = 0;
    int waveCnt = 0;  ///< the wave's number in the refresh table
    int goldWaveReward = 0;

    void State(StateVisitor& visit) const;
};
