/*
 * Defines the numbered messages that tell windows when activities, tasks, passes or the check-in
 * have changed. Those about activities and the check-in carry no values, while those about passes
 * name the type of pass.
 */
#pragma once

#include "ui_framework/messages/UIMessage.h"

namespace MobaResDBMeta {
enum class PassCardType : int32_t;
}

/// Messages about tasks, activities, passes and the seven-day check-in.
namespace UIMsgIDDef {

inline constexpr UIMessage<> ON_ACTIVITYCOUNTERCHANGE_NOTIFY{5034};
inline constexpr UIMessage<> ON_ACTIVITYTASKSTATECHANGE_NOTIFY{5035};
inline constexpr UIMessage<> ON_ACTIVITYADD_NOTIFY{5036};
inline constexpr UIMessage<> ON_ACTIVITYREMOVE_NOTIFY{5037};
inline constexpr UIMessage<> ON_TASKSDATACHANGE_NOTIFY{5038};
inline constexpr UIMessage<int32_t> ON_TASKCOMMIT_RSP{5039};
// Unlike ON_PASSCARD_GETREWARD, this has no number besides the type of pass, so the two need
// different handler signatures.
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_EKEYGETREWARD{5047};
inline constexpr UIMessage<MobaResDBMeta::PassCardType, int32_t> ON_PASSCARD_GETREWARD{5048};
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_SYNCLEVELANDPROGRESS{5049};
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_SYNCLEVELLOCK{5050};
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_RESETDATA{5051};
inline constexpr UIMessage<> ON_SEVENDAYDATANOTIFY{5053};
inline constexpr UIMessage<> ON_SEVENDAYAWARDRSP{5054};

}  // namespace UIMsgIDDef
