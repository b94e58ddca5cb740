#pragma once

#include <cstdint>

/// What is asked of the other player's client, in one byte: a frame, and before it an order. The
/// orders are to command one group of his units from then on.
enum class Wish : char {
    Nothing,
    FirstGroup,
    SecondGroup,
    GiveUp,
    Cheat,
    HearOfMismatch,  // as the battle's server tells it
    WatchAgain
};

/// What it answers, once the frame is made.
struct Report {
    int32_t scene = 0;       // SceneType
    int32_t frame = -1;      // of its battle; -1 without one
    int32_t result = 0;      // BattleRusult
    int32_t runStatus = 0;   // BattleCoreRunStatus
    int32_t tries = 0;       // to get a broken link to the battle back
    int32_t groups = 0;      // that the players command, a digit for each
    int32_t isSentAway = 0;  // he reads that he plays on another device now
    uint64_t state = 0;      // a hash of all that decides how the battle goes on
};
