/*
 * Defines the numbered messages that tell windows about loading, signals, reports, gold, purchases
 * and settings in a battle. Each constant ties a number to argument types, which the compiler
 * checks in both sender and handler. The argument types are only declared here, so including this
 * file does not pull in the battle code.
 */
#pragma once

#include <string>

#include "ui_framework/messages/UIMessage.h"

// A declaration is enough to name these types in a message. Code that creates an argument or reads
// its members needs the full definition.
class BattleShopDescExport;
struct BattleEventArgs_TeamSetting;
struct BattleReportMessageData;
struct UCommonFloatingInfo;
// The underlying type has to be repeated exactly as in the definition. It makes the enum complete,
// so it can be passed by value.
enum class MapFogViewType : int32_t;

namespace BattleProtocol {
struct CSMapLoadProgressNotify;
}

namespace MOBA {
struct LogicVector3;
}

namespace MobaResDBMeta {
enum class BattleTeamType : int32_t;
enum class NightDayType : int32_t;
}  // namespace MobaResDBMeta

/// Messages about a battle and its screens.
namespace UIMsgIDDef {

inline constexpr UIMessage<BattleProtocol::CSMapLoadProgressNotify> NetMapLoadProcessNotify{116};
inline constexpr UIMessage<> Net_S2cAudienceLeaveRoom{119};
// The strings and the position reach handlers by const reference, the other arguments by value. A
// handler that needs them later must copy them.
inline constexpr UIMessage<int32_t, MobaResDBMeta::BattleTeamType, std::string, std::string,
                           MOBA::LogicVector3, bool>
    ON_SHORT_SIGNAL_EVENT{121};
inline constexpr UIMessage<int32_t> ON_SURRENDER_AGRESS{122};
inline constexpr UIMessage<int32_t> ON_SURRENDER_DISAGRESS{123};
// UILogicMsgIDDef has a message of the same name with the number 6009. They are separate: sending
// one does not reach handlers of the other.
inline constexpr UIMessage<MobaResDBMeta::NightDayType> ON_BATTLE_NIGHTDAY_CHANGE{124};
inline constexpr UIMessage<BattleReportMessageData> UI_BATTLE_REPORT{125};
inline constexpr UIMessage<MobaResDBMeta::BattleTeamType, int32_t, int32_t> UI_BATTLE_REPORT_REPLY{
    126};
inline constexpr UIMessage<UCommonFloatingInfo> ON_BATTLE_DIE_DROP_GOLD{129};
inline constexpr UIMessage<UCommonFloatingInfo> ON_BATTLE_BUY_SHOP_ITEM_FLOATING{130};
inline constexpr UIMessage<> UI_BATTLE_CAMERA_SET_STATE_FINISHED{158};
inline constexpr UIMessage<int32_t> UI_BATTLE_LEVELUP{160};
inline constexpr UIMessage<> UI_CLICK_LEVELUPSKILL_FINISHED{161};
inline constexpr UIMessage<MapFogViewType> ON_BATTLE_MAPFOG_CHANGE{5012};
// Only the pointer is passed, so the description must stay alive until the handlers have run.
inline constexpr UIMessage<const BattleShopDescExport*> ACTOR_BUY_BATTLE_SHOP_ITEM{5014};
inline constexpr UIMessage<> ON_BATTLE_GOLD_CHANGE{5018};
inline constexpr UIMessage<> ON_PVC_BATTLE_START{5059};
inline constexpr UIMessage<> UI_CAM_ONENTER_FOLLOWTARGET{5065};
inline constexpr UIMessage<BattleEventArgs_TeamSetting> ON_SYNCPLAYERSETTING{5067};
inline constexpr UIMessage<bool> PAUSE_OR_START_GAME{5068};
inline constexpr UIMessage<const BattleShopDescExport*> ON_BOSS_DROP{5090};

}  // namespace UIMsgIDDef
