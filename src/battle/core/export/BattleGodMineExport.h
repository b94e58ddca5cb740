#pragma once

#include "base/LogicVector3.h"
#include "battle/Fwd.h"

/// A gold mine as screens see it.
struct GoldMineRunConfigExport {
    int index = 0;
    LogicVector3 minePos;
    GoldMineState captureState{};
    GoldMineMiningState miningState{};
    BattleTeamType curTeam{}, lastTeam{}, orgTeam{};
    BattleActorExport* whiteGoldMineActor = nullptr;
    GoldMineType goldMineType{};
    int spawnGroudID = 0;
    int spawnGroudIndex = 0;
};

/// Facade of a map's gold mines for screens. Returns 0 or null for mines that do not exist.
class BattleGodMineExport {
  public:
    /// The list belongs to the caller. Null for a map without mines, as all maps of the game are.
    void OnInit(const TList<GoldMineRunConfig*>* mines) { m_Mines = mines; }
    void OnUnInit() { OnInit(nullptr); }

    TList<GoldMineRunConfigExport> GetGoldMineRunConfigList() const;
    GoldMineState GetGoldMineStateByIndex(int index) const;
    GoldMineMiningState GetGoldMineMiningState(int index) const;
    int GetGoldMineRemainGold(int index) const;
    GoldMineType GetGoldMineType(int index) const;  ///< GOLDMINETYPE_MAX for none
    /// Leaves the outputs unchanged when there is no such mine.
    void GetGoldMinePos(int index, LogicVector3& minePosition, LogicVector3& mineFaceDir,
                        GoldMineType& goldMineType) const;
    int GetGoldMineResID(int index, RaceType raceType) const;
    BattleActorExport* GetNeturalGoldMine(int index) const;

    void GoldMineMiningTypeChanged(GoldMineMiningType type) { m_GoldMineMiningType = type; }
    GoldMineMiningType GetGoldMineMiningType() const { return m_GoldMineMiningType; }

  private:
    const GoldMineRunConfig* Find(int index) const;

    const TList<GoldMineRunConfig*>* m_Mines = nullptr;
    GoldMineMiningType m_GoldMineMiningType{};
};
