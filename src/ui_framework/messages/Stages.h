#pragma once

#include "ui_framework/messages/UIMessage.h"

/// Messages about stages and the abyss.
namespace UIMsgIDDef {

inline constexpr UIMessage<> ON_FRESH_LEVEL_REWARD{5017};
inline constexpr UIMessage<> ON_SETTLEDOUBLEREWARD_NOTIFY{5055};
inline constexpr UIMessage<> ON_SETTLEDOUBLEREWARDCNTUPDATE_NOTIFY{5056};
inline constexpr UIMessage<> ON_MOPUP_SUCCESS{5057};
inline constexpr UIMessage<> UI_ABYSS_CHALLENGE{5077};
inline constexpr UIMessage<> UI_ABYSS_AWARDNOTIFY{5078};
inline constexpr UIMessage<> ON_BATTLE_LEVEL_CHANGE{5080};
inline constexpr UIMessage<> ON_STAGE_AWARD_ARRIVED{5089};  // the award is in MatchDataMgr

}  // namespace UIMsgIDDef
