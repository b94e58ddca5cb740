#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

/// Who may ask for a speed of the game.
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

/// Turns what several screens want at the same time into the one speed at which game time runs. One
/// that wants it to stand still wins; else the last in the order of GameSpeedCtlType. Battles that
/// others fight along go on without asking: whoever stopped would be left behind.
class GameSpeedManager {
  public:
    static GameSpeedManager& Instance();

    /// With bResume the speed is remembered and does not count.
    void SetSpeed(GameSpeedCtlType id, float speed, bool bResume = false);
    void Pause(GameSpeedCtlType id) { SetSpeed(id, 0); }
    void Resume(GameSpeedCtlType id) { SetSpeed(id, 1, true); }
    void ForceResume();
    float GetSpeed(GameSpeedCtlType id) const { return m_Items[static_cast<size_t>(id)].speed; }

    // The speeds between which the speed button changes; its levels are 0 and 1.
    /// Reads them from the game's parameters, once there are some.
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
