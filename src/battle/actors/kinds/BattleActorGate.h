#pragma once

#include "battle/actors/kinds/Buildings.h"

struct GateRunConfig;

/// Closes a passage for all units until it is destroyed. No battle calls SetGateRunConfig(), which
/// assigns the passage: the gates of battles block nothing.
class BattleActorGate : public BattleActorBuilding {
  public:
    using BattleActorBuilding::BattleActorBuilding;

    void State(StateVisitor& visit) const override;
    void Clear() override;
    BattleActorRevivalType OnDie(BattleActor* pAttacker) override;
    void OnSuicide(BattleActor* killer, bool isNeedDieAnimWithAudio) override;
    void OnBuildFinished(bool bBuild) override;
    bool IsGate() const override { return true; }
    BattleActor* GetGateSceneActor() override { return m_GateSceneActor; }
    void BuildingHoldObstacle() override;
    void BuildingRelaseObstacle() override;

    /// Assigns the gate its passage, and blocks it.
    void SetGateRunConfig(const GateRunConfig* config, BattleActor* sceneActor);
    const GateRunConfig* GetGateRunConfig() const { return m_GateRunConfig; }

  private:
    void HoldNavMesh();
    void ReleaseNavMesh();
    void HoldAStarCellObstacle();
    void ReleaseAStarCellObstacle();
    int AddBox(const LogicVector3& center, int width) const;
    void MarkCells(uint8_t flag) const;
    void Open();

    const GateRunConfig* m_GateRunConfig = nullptr;
    BattleActor* m_GateSceneActor = nullptr;
    int m_ObstacleRef2 = -1;  // second half of a wide gate
};
