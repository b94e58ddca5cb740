/*
 * Numbers the client's scenes and picks out battles by range.
 */
#pragma once

#include <cstdint>

#include "engine_core/EnumNames.h"

/// The kinds of scenes in the client.
enum class SceneType : int32_t {
    NONE = 0,
    LOGIN = 1,
    LOBBY = 2,
    PVPBATTLE = 3,
    PVCBATTLE = 4,
    PVPBATTLE_REPLAYS = 5,
    PVCTEST = 6,
    GUIDEPVCBATTLE = 7,
    GUIDEPVEHALL = 8
};
const engine::EnumNames& NamesOf(SceneType);

// Relies on the battle values being adjacent: 3 to 7 pass, GUIDEPVEHALL (8) does not.
constexpr bool IsBattleScene(SceneType type) {
    return type >= SceneType::PVPBATTLE && type <= SceneType::GUIDEPVCBATTLE;
}
