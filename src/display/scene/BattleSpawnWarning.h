#pragma once

#include <cstdint>
#include <vector>

enum class SpawnWarningType : int32_t { BOSSORELITE_FRESH = 0, MAX = 1 };

struct SpawnWarningInfo {
    SpawnWarningType warningType = SpawnWarningType::BOSSORELITE_FRESH;
    int monsterResID = 0;
    int startBirthTime = 0;  // ms of the battle
};

/// Tells the player of a boss or an elite a moment before it comes.
class BattleSpawnWarning {
  public:
    static constexpr int WarningTime = 8000;  // ms

    /// Notes who is still to come.
    void OnStartBattle();
    void OnUpdate();

  private:
    std::vector<SpawnWarningInfo> spawnWarningInfos;
};
