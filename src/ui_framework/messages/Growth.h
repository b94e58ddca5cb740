#pragma once

#include "ui_framework/messages/UIMessage.h"

/// Messages about skill upgrades, the Bestiary and finds.
namespace UIMsgIDDef {

inline constexpr UIMessage<int32_t> ON_UPGRADE_SKILLGROUP{5016};
inline constexpr UIMessage<> ON_TUJIANG_ETREWARD{5079};
inline constexpr UIMessage<> UI_COLLECTION_LEVEL_CHANGGE{5085};
inline constexpr UIMessage<> UI_COLLECTION_STAR_CHANGGE{5086};

}  // namespace UIMsgIDDef
