#pragma once

#include <cstdint>

/// A request for one frame of the other player's client, in one byte. It may name an order to carry
/// out before the frame; FirstGroup and SecondGroup choose the unit group that orders go to.
enum class FrameRequest : char {
    Nothing,
    FirstGroup,
    SecondGroup,
    GiveUp,
    Cheat,
    ReceiveMismatch,  // as the battle server reports it
    ReplayBattle
};

/// The answer, sent after the frame.
struct FrameReport {
    int32_t scene = 0;              // SceneType
    int32_t frame = -1;             // of the battle; -1 without one
    int32_t result = 0;             // BattleRusult
    int32_t runStatus = 0;          // BattleCoreRunStatus
    int32_t reconnectAttempts = 0;  // to the battle
    int32_t groups = 0;    // the unit group that each player commands, one digit per player
    int32_t isKicked = 0;  // a message says that the account is in use on another device
    uint64_t state = 0;    // hash of everything that affects the rest of the battle
};
