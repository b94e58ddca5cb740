#pragma once

#include <vector>

#include "engine/objects/Object.h"

/// The markers of towers that are still to be built. Destroyed with the battle's display.
class BattleSceneTowerDisplay {
  public:
    ~BattleSceneTowerDisplay() {
        for (const auto& marker : m_TowerDelayBuildMap)
            if (marker) engine::DestroyNow(marker);
    }
    void Add(engine::Object* go) { m_TowerDelayBuildMap.emplace_back(go); }
    /// Ignores objects that are not markers.
    void HideDelayBuildTower(engine::Object* go) {
        for (const auto& marker : m_TowerDelayBuildMap)
            if (marker == go && go) go->SetActive(false);
    }

  private:
    std::vector<engine::Ref<engine::Object>> m_TowerDelayBuildMap;
};
