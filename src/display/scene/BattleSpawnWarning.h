#pragma once

#include <cstdint>
#include <vector>

enum class SpawnWarningType : int32_t { BOSSORELITE_FRESH = 0, MAX = 1 };

struct SpawnWarningInfo {
    SpawnWarningType warningType = SpawnWarningType::BOSSORELITE_FRESH;
    int monsterResID = 0;
    int startBirthTime = 0;  // battle time, ms
};

/// Warns the player shortly before a boss or an elite appears.
class BattleSpawnWarning {
  public:
    static constexpr int WarningTime = 8000;  // ms

    /// Stores the bosses and elites that are still to come.
    void OnStartBattle();
    void OnUpdate();

  private:
    std::vector<SpawnWarningInfo> spawnWarningInfos;
};
