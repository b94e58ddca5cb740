/*
 * Defines the numbered messages with which windows about gear, gems, relics, skins and the wall
 * keep each other up to date. Some only signal a change, while others say which item, slot type or
 * tab is meant through numbers, enums or a shared gem.
 */
#pragma once

#include "ui_framework/messages/UIMessage.h"

struct GemData;
enum class EquipCaseType : int32_t;
enum class EquipableLable : int32_t;

namespace MobaResDBMeta {
enum class EquipType : int32_t;
}

/// Messages about gear, gems, relics, skins and the wall.
namespace UIMsgIDDef {

inline constexpr UIMessage<> ON_FRESH_ALL_EQUIPABLEGEM{5019};
inline constexpr UIMessage<> ON_EQUIP_UPGRADE{5020};
// The shared pointer arrives by const reference. A handler that copies it keeps the gem alive
// after the message.
inline constexpr UIMessage<std::shared_ptr<GemData>> ON_FRESH_GEM_LOCKSTATE{5021};
inline constexpr UIMessage<std::shared_ptr<GemData>> ON_LOAD_GEM_INFO{5022};
// The first two arguments have the same type, so the compiler does not notice if they are swapped.
// The two enums cannot be mixed up.
inline constexpr UIMessage<int32_t, int32_t, MobaResDBMeta::EquipType, EquipCaseType>
    ON_UNLOAD_GEM_INFO{5023};
inline constexpr UIMessage<EquipCaseType> ON_SELECT_CUREQUIPCASE{5024};
inline constexpr UIMessage<MobaResDBMeta::EquipType> ON_SELECT_CURGEMLABELTUYE{5025};
inline constexpr UIMessage<int32_t, int32_t> ON_UPDATE_GEMSELECT_STATE{5026};
inline constexpr UIMessage<std::shared_ptr<GemData>> ON_WASH_GEMDATA{5027};
inline constexpr UIMessage<int32_t> ON_UPGRADE_HALIDOM{5032};
inline constexpr UIMessage<int32_t> ON_EQUIPED_HALIDOM{5033};
inline constexpr UIMessage<EquipableLable> UI_SELECT_TOGGLE_SKINORGEM{5070};
inline constexpr UIMessage<int32_t> UI_SELECT_HERO_SKIN{5071};
// All three arguments are plain numbers, so sender and handler must agree on their order by
// themselves. The same holds for ON_UPSTAR_HERO_SKIN.
inline constexpr UIMessage<int32_t, int32_t, int32_t> ON_UPLEVEL_HERO_SKIN{5072};
inline constexpr UIMessage<int32_t, int32_t, int32_t> ON_UPSTAR_HERO_SKIN{5073};
inline constexpr UIMessage<EquipCaseType, int32_t> ON_EQUIP_HERO_SKIN{5074};
inline constexpr UIMessage<> UI_WALL_LEVELUP{5075};
inline constexpr UIMessage<> UI_WALL_EQUIPSKILL{5076};

}  // namespace UIMsgIDDef
