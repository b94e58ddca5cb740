/*
 * Keeps the paths as compile-time constants, in two kinds: banks are named by asset path, events
 * by a path that begins with "event:/".
 */
#pragma once

#include <array>
#include <string_view>

/// Paths of the sound banks, and of the sound events that code plays.
struct AudioPath {
    static constexpr std::string_view Master = "Assets/Res/vesmo/Mobile/Master.bank.bytes";
    // These paths follow the style of FMOD Studio, where the strings bank holds the event paths.
    // Without it, events cannot be looked up by path.
    static constexpr std::string_view MasterStrings =
        "Assets/Res/vesmo/Mobile/Master.strings.bank.bytes";
    static constexpr std::string_view BgmBank = "Assets/Res/vesmo/Mobile/BGM.bank.bytes";
    static constexpr std::string_view SfxBank = "Assets/Res/vesmo/Mobile/SFX.bank.bytes";
    // The array takes its size from this list, so a new bank needs a constant above and an entry
    // here. Code that walks the array gets the master bank first.
    static constexpr std::array Banks{Master, MasterStrings, BgmBank, SfxBank};

    static constexpr std::string_view HallMusic = "event:/BGM/king";
    static constexpr std::string_view BattleMusic = "event:/BGM/battle_bgm";
    static constexpr std::string_view SurePath = "event:/System/queding_20";
    static constexpr std::string_view GetRewardAudio = "event:/System/new_reward";
    static constexpr std::string_view GoldEggAudio = "event:/System/golden_egg";
    static constexpr std::string_view VictoryAudio = "event:/System/BGMWin";
    static constexpr std::string_view DefeatedAudio = "event:/System/BGMLose";
    static constexpr std::string_view WheelAudio1 = "event:/System/ZhuanPan01";
    static constexpr std::string_view WheelAudio10 = "event:/System/ZhuanPan10";
    static constexpr std::string_view SystemUnLock = "event:/System/level_up02";
    static constexpr std::string_view EquipLevelUp = "event:/System/levelup";
    static constexpr std::string_view OpenBattleShop = "event:/System/shangcheng_10";
    static constexpr std::string_view BossComming = "event:/System/Boss_coming";
    static constexpr std::string_view DropCoin = "event:/System/coins02";
};
