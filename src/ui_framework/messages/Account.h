/*
 * Defines the numbered messages about the player's account; only ON_USE_DOUBLECARD_SUCCESS carries
 * values, so handlers of the others learn just that something happened and have to get the new
 * state elsewhere.
 */
#pragma once

#include "ui_framework/messages/UIMessage.h"

/// Messages about the player: level, name, portrait and Lamp Oil.
namespace UIMsgIDDef {

inline constexpr UIMessage<> Net_S2cLevelUp{118};
inline constexpr UIMessage<> RenameRsp{120};
inline constexpr UIMessage<> UI_ACCOUNT_HEAD_BACK_CHANG{131};
inline constexpr UIMessage<> UI_ACCOUNT_HEAD_VIEW_CHANG{132};
inline constexpr UIMessage<> UI_MAXVIRGOR_CHANG{136};
inline constexpr UIMessage<> ON_S2C_SYNC_ITEMDATA_NOTIFY{5058};
inline constexpr UIMessage<int32_t, int32_t> ON_USE_DOUBLECARD_SUCCESS{5060};
inline constexpr UIMessage<> ON_FRESH_PLAYER_VIGOR{5061};
inline constexpr UIMessage<> ON_FRESH_PLAYER_MAXVIGOR{5062};

}  // namespace UIMsgIDDef
