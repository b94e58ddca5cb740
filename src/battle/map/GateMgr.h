#pragma once

#include <memory>

#include "battle/Fwd.h"
#include "battle/map/PopulationTypes.h"

/// A gate from the map's configuration.
struct GateRunConfig {
    int index = 0;  ///< the player slot it comes from
    const GateConfig* gateConfig = nullptr;
    BattleTeamType curTeam{};
    GateState captureState{};
    BattleActor* sceneGateActor = nullptr;     ///< the unit that shows the gate
    BattleActor* m_BattleActorGate = nullptr;  ///< never set, so no gate stops units
    LogicVector3 m_GatePos;
    LogicVector3 m_GateFaceDir;
    int m_GateWidth = 0;
    int m_GateHeight = 0;
    bool m_ImSpawn = false;  ///< exists from the start

    void State(StateVisitor& visit) const;
};

/// The gates of a map and their owners.
class GateMgr {
  public:
    GateMgr();
    ~GateMgr();

    void OnInit(Battle* battle);
    void OnUnInit();
    void OnBattleCreateFinished();
    void OnFixedUpdate(int delayTime);

    BattleActor* FindSceneGateActor(const GateRunConfig& cfg) const;
    void OnBattleActorGateDie(BattleActor* actor);

    GateRunConfig* GetConfigByIndex(int index) const;
    GateRunConfig* GetWhiteConfigByIndex(int indexA, int IndexB) const;
    GateRunConfig* GetConfigByTeamTypeValue(int teamTypeValue) const;
    /// Returns the nearest gate of another legion that has its m_BattleActorGate, or null.
    const GateRunConfig* GetNearestBattleActorGate(BattleActor* battleActor,
                                                   BattleActor*& gate) const;
    /// Also true outside the map's cells.
    bool IsInGateArea(BattleActor* owner) const;

    const TList<std::unique_ptr<GateRunConfig>>& GetGateRunConfig() const {
        return m_GateRunConfig;
    }
    BattleActorGateExport* GetBattleActorGateExport() const {
        return m_BattleActorGateExport.get();
    }
    BattleActorExport* GetSceneBattleActorGateParentExport(const GateRunConfig* cfg) const;

    void State(StateVisitor& visit) const;

  private:
    void SpawnGates();

    Battle* m_Battle = nullptr;
    std::shared_ptr<BattleActorGateExport> m_BattleActorGateExport;
    TList<std::unique_ptr<GateRunConfig>> m_GateRunConfig;
    bool m_bSpawnGate = false;
};
