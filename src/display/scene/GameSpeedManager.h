#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

/// The sources of game speed requests.
enum class GameSpeedCtlType : int32_t {
    BattleMain = 0,  // the speed button
    WelCome = 1,
    UIPause = 2,
    ChooseSkill = 3,
    BattleResult = 4,
    BattleGM = 5,
    UIBattleShop = 6,
    Max = 7
};

/// Combines the speeds that several windows request into the speed of game time. A pause has
/// priority; otherwise the last request in the order of GameSpeedCtlType wins. Networked battles
/// always run at normal speed, as a client that paused would fall behind.
class GameSpeedManager {
  public:
    static GameSpeedManager& Instance();

    /// With `bResume`, the speed is stored but has no effect.
    void SetSpeed(GameSpeedCtlType id, float speed, bool bResume = false);
    void Pause(GameSpeedCtlType id) { SetSpeed(id, 0); }
    void Resume(GameSpeedCtlType id) { SetSpeed(id, 1, true); }
    void ForceResume();
    float GetSpeed(GameSpeedCtlType id) const { return m_Items[static_cast<size_t>(id)].speed; }

    // The two speeds of the speed button, with levels 0 and 1.
    /// Reads the speeds from the game's parameters, if these are loaded.
    void OnInitGameSpeedCfg();
    float GetSpeedCfgByLevel(int speedLv) const;
    int GetSpeedLevelBySpeed(float speed) const;

  private:
    GameSpeedManager() { OnInitGameSpeedCfg(); }
    void ExcuteCurSpeed() const;

    struct GameSpeedItem {
        float speed = 1;
        bool bResume = true;
    };
    std::array<GameSpeedItem, static_cast<size_t>(GameSpeedCtlType::Max)> m_Items;
    std::array<float, 2> m_GameSpeedCfgLevel{1.5f, 2};
};
