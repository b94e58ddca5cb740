/*
 * Describes gold mines with their workers, and offers a manager that keeps no mines at all. The
 * event functions have empty bodies and the lookups return null or 0, so a caller has to cope with
 * finding no mine. Only GetSceneMineActorExport reads anything, and just from the record passed to
 * it.
 */
#pragma once

#include <vector>

#include "battle/Fwd.h"
#include "battle/map/PopulationTypes.h"

// One worker of a mine, used for both the miners and the wood workings. Its unit is kept as an
// object ID, -1 by default, and not as a pointer.
struct GoldMiner {
    GoldMinerType m_GoldMinerType{};
    int m_Index = -1;
    bool m_Alive = false;
    LogicVector3 m_Position;
    LogicVector3 m_MinerFaceDir;
    int m_BattleActorMinerObjID = -1;

    void State(StateVisitor& visit) const;
};

struct GoldMineRunConfig {
    const GoldMineConfig* goldMineConfig = nullptr;
    std::vector<int> guardGroupID;
    int spawnGroudID = 0;
    int spawnGroudIndex = 0;
    int index = 0;
    BattleTeamType curTeam{};
    BattleTeamType lastTeam{};
    BattleTeamType orgTeam{};
    GoldMineState captureState{};
    GoldMineMiningState miningState{};
    // Neither unit is owned by the record. GetSceneMineActorExport looks at sceneMineActor alone.
    BattleActor* actorGoldMine = nullptr;
    BattleActor* sceneMineActor = nullptr;
    LogicVector3 minePos;
    LogicVector3 mineFaceDir;
    int8_t chType = 0;
    int m_iMinerPawnInterval = 0;
    int m_iWoodWorkingPawnInterval = 0;
    std::vector<int> m_MinerRaceResID;
    int m_iMineExitCount = 0;
    int m_nLeftGold = 0;
    TList<GoldMiner> m_GoldMiners;
    TList<GoldMiner> m_WoodWorkings;
    TList<LogicVector3> m_BuildingPosList;

    LogicVector3 GetMinePos() const { return minePos; }
    void State(StateVisitor& visit) const;
};

/// The gold mines of a map. No battle has any, so all functions do nothing.
class GoldMineMgr {
  public:
    void OnInit(Battle*) {}
    void OnUnInit() {}
    void OnFixedUpdate(int /*delayTime*/) {}
    void OnBattleCreateFinished() {}

    void OnSpawnGroupDead(BattleTeamType, int /*groupID*/) {}
    void OnSpawnGroupSpawn(BattleTeamType, int /*groupID*/) {}
    void RefreshGoldMineMonsterCaptureState(BattleTeamType, int /*groupID*/) {}
    void ReplaceGoldMineMonsterCaptureState(BattleTeamType, int /*groupID*/) {}
    void OnBattleActorGoldMineMiningOver(BattleActor*) {}
    void OnBattleActorGoldMineDie(BattleActor*, BattleActor*& /*sceneActor*/) {}
    void CancelGoldMine(int /*index*/) {}
    void SetGoldMineOwner(BattleTeamType, int /*iSpawnGroundID*/) {}

    GoldMineRunConfig* GetConfigByGoldMineGroupID(int) const { return nullptr; }
    GoldMineRunConfig* GetConfigByIndex(int) const { return nullptr; }
    GoldMineRunConfig* GetConfigBySpawnGroundID(int) const { return nullptr; }
    GoldMineRunConfig* GetConfigByGuardGroupID(int) const { return nullptr; }
    // Null rather than an empty list, so it must be checked before looping over it. The same goes
    // for SpawnList.
    const TList<GoldMineRunConfig*>* GetGlodMineRunConfig() const { return nullptr; }
    const TList<int>* SpawnList() const { return nullptr; }
    int GetGoldMineResID(int /*index*/, BattleTeamType) const { return 0; }
    BattleActorExport* GetSceneMineActorExport(const GoldMineRunConfig* cfg) const;
};
