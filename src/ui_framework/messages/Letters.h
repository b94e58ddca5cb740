/*
 * Defines the numbered messages that report answers about letters and changes in rankings;
 * reading, fetching and removing a letter pass a number, while viewing the letters and fetching
 * them all at once pass nothing.
 */
#pragma once

#include "net_messages/RankFwd.h"
#include "ui_framework/messages/UIMessage.h"

namespace MobaResDBMeta {
enum class RankType : int32_t;
}

/// Messages about letters and rankings.
namespace UIMsgIDDef {

inline constexpr UIMessage<> ON_VIEWMAIL_RSP{5042};
inline constexpr UIMessage<int32_t> ON_READMAIL_RSP{5043};
inline constexpr UIMessage<int32_t> ON_FETCHMAIL_RSP{5044};
inline constexpr UIMessage<> ON_ONEKEYFETCHMAIL_RSP{5045};
inline constexpr UIMessage<int32_t> ON_REMOVEMAIL_RSP{5046};
inline constexpr UIMessage<MobaResDBMeta::RankType> NetS2cRankDataChange{5081};
inline constexpr UIMessage<proto::S2cFetchObserveInfoRsp> NetS2cObserveInfoChange{5082};

}  // namespace UIMsgIDDef
