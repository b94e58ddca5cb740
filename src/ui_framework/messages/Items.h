#pragma once

#include "ui_framework/messages/UIMessage.h"

namespace MobaResDBMeta {
enum class MoneyType : int32_t;
}

/// Messages about currencies and items. Nearly every screen shows some of them.
namespace UIMsgIDDef {

inline constexpr UIMessage<MobaResDBMeta::MoneyType, int32_t> SyncMoneyNotify{117};
inline constexpr UIMessage<int32_t> UI_BAG_ITEM_CHANG{133};
inline constexpr UIMessage<int32_t> UI_ITEM_USE_RSP{157};

}  // namespace UIMsgIDDef
