/*
 * Defines the numbered messages about shop contents, purchases, recharges, the month card and the
 * wheel; the three shop messages name the sheet concerned, so a window can ignore those for other
 * sheets.
 */
#pragma once

#include <vector>

#include "ui_framework/messages/UIMessage.h"

namespace MobaResDBMeta {
enum class ShopSheet : int32_t;
}

/// Messages about shops and payments.
namespace UIMsgIDDef {

inline constexpr UIMessage<MobaResDBMeta::ShopSheet> ON_FETCHSHOPDATALIST_RSP{5028};
inline constexpr UIMessage<MobaResDBMeta::ShopSheet> ON_SHOPBUYITEMSUCCESS_RSP{5029};
inline constexpr UIMessage<MobaResDBMeta::ShopSheet> ON_SHOPSYNCFREQ_NOTIFY{5030};
inline constexpr UIMessage<> ON_PAYRECHARGEINGO_NOTIFY{5031};
inline constexpr UIMessage<> ON_FIRST_RECHARGE_AWARD_NOTIFY{5040};
inline constexpr UIMessage<> ON_FIRST_RECHARGE_UPDATEDATA_NOTIFY{5041};
inline constexpr UIMessage<> ON_MONTHCARD_ACTIVE{5052};
// The list is passed by const reference and must be copied if it is needed after the handler
// returns.
inline constexpr UIMessage<std::vector<int32_t>, int32_t> UI_WHEEL_AWARD_RSP{5083};
inline constexpr UIMessage<> UI_WHEEL_GIFT_SYNC{5084};

}  // namespace UIMsgIDDef
