#pragma once

#include <vector>

#include "engine/objects/Object.h"

/// The markers of towers that are still to be built. They go with the battle.
class BattleSceneTowerDisplay {
  public:
    ~BattleSceneTowerDisplay() {
        for (const auto& marker : m_TowerDelayBuildMap)
            if (marker) engine::DestroyNow(marker);
    }
    void Add(engine::Object* go) { m_TowerDelayBuildMap.emplace_back(go); }
    /// Nothing happens to an object that is no marker.
    void HideDelayBuildTower(engine::Object* go) {
        for (const auto& marker : m_TowerDelayBuildMap)
            if (marker == go && go) go->SetActive(false);
    }

  private:
    std::vector<engine::Ref<engine::Object>> m_TowerDelayBuildMap;
};
