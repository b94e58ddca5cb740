/*
 * Defines the numbered messages that code outside windows exchanges through UI::UIMessager: server
 * answers, the course of a battle and the automatic connection and room steps. UIMessageTable
 * finds handlers by number and then casts them to the argument types of the constant, so two
 * constants with one number and different arguments would break it. UIMessager::Cleanup() drops
 * the listeners of a message unless it was marked as permanent.
 */
#pragma once

#include "net_messages/BattleHistoryFwd.h"
#include "net_messages/CustomRoomFwd.h"
#include "net_messages/LoginFwd.h"
#include "net_messages/TasksFwd.h"
#include "ui_framework/messages/UIMessage.h"

// These two are only passed as pointers, so declarations are enough even for code that merely
// forwards them.
class BattleActorExport;
class MobaSkillExport;
struct BattleSettleParam;

namespace BattleProtocol {
struct CSBattleLoginRsp;
}

namespace MobaResDBMeta {
enum class NightDayType : int32_t;
enum class SkillInputOpType : int32_t;
}  // namespace MobaResDBMeta

/// Messages for code outside windows, sent through UI::UIMessager.
namespace UILogicMsgIDDef {

inline constexpr UIMessage<int32_t> NetS2cCommitQuestRsp{6000};
inline constexpr UIMessage<proto::S2cBattleResultNotify> NetBattleResultNotify{6001};
inline constexpr UIMessage<proto::S2cPvc1v1AwardRsp> NetS2cPvc1v1AwardRsp{6002};
inline constexpr UIMessage<proto::S2cMiddleGuideAwardRsp> NetS2cMiddleGuideAwardRsp{6003};
inline constexpr UIMessage<proto::S2cBasicFightGuideAwardRsp> NetS2cBasicFightGuideAwardRsp{6004};
inline constexpr UIMessage<proto::S2cRankGuideAwardRsp> NetS2cRankGuideAwardRsp{6005};
inline constexpr UIMessage<BattleProtocol::CSBattleLoginRsp> NetBattleServerLogin_Succ{6006};
inline constexpr UIMessage<> NetBattleServerReLogin_BattleFinished{6007};
inline constexpr UIMessage<> NetBattleServerReConnect_Error{6008};
// The window message of the same name in UIMsgIDDef has the number 124. Always write the
// namespace, since each reaches only its own handlers.
inline constexpr UIMessage<MobaResDBMeta::NightDayType> ON_BATTLE_NIGHTDAY_CHANGE{6009};
inline constexpr UIMessage<int32_t> LOGIC_SURRENDER_RESULT{6012};
inline constexpr UIMessage<int32_t> LOGIC_GUIDE_CONSTRUCT_NUM_CHANGE{6013};
inline constexpr UIMessage<int32_t> LOGIC_CONSTRUCTOR_ACTOR_CANCELED{6014};
// This and LOGIC_GAME_FINISHING share an argument type, so the compiler does not notice if one is
// used in place of the other.
inline constexpr UIMessage<BattleSettleParam> LOGIC_GAME_STATE{6015};
inline constexpr UIMessage<BattleSettleParam> LOGIC_GAME_FINISHING{6016};
inline constexpr UIMessage<int32_t, MobaResDBMeta::SkillInputOpType, bool> BATTLE_ACTOR_SKILLEVENT{
    6017};
// Handlers get the objects themselves, not copies, and may change them. The message does not own
// them, so a handler should not keep the pointers without knowing how long the objects live.
inline constexpr UIMessage<BattleActorExport*, MobaSkillExport*> BATTLE_ACTOR_CAST_SKILL{6018};
inline constexpr UIMessage<> BATTLE_AUTO_CONNECTSERVER_SUC{6019};
// Carries the same answer type as NetLogicLogin_Succ, but under its own number, so listeners of
// the automatic login are not called for the normal one.
inline constexpr UIMessage<proto::S2cLoginRsp> BATTLE_AUTO_LOGIN_SUC{6020};
inline constexpr UIMessage<proto::S2cLoginRsp> BATTLE_AUTO_LOGIN_FAILED{6021};
inline constexpr UIMessage<proto::S2cSyncCustomRoomInfo> BATTLE_AUTO_CUSTOMROOM_INFO{6024};
inline constexpr UIMessage<proto::S2cInviteCustomRoomRsp> BATTLE_AUTO_INVITE_CUSTOM_RSP{6025};
inline constexpr UIMessage<> BATTLE_AUTO_INVITE_CUSTOM_NOTIFY{6026};
inline constexpr UIMessage<> BATTLE_AUTO_BATTLE_END{6027};
inline constexpr UIMessage<int32_t> LOGIC_MAPLOAD_PROGRESS_NOTIFY{6028};
inline constexpr UIMessage<> LOGIC_GAMERESTART_RSP{6029};

// Unused, but their numbers are reserved.
inline constexpr UIMessage<> NONE{0};
inline constexpr UIMessage<> UI_WINDOWS_INIT_COMPELETE{1};
// The numbers from here on fill the gaps in the list above. Together they take up 6000 to 6032
// completely, so a new message needs a number beyond that range.
inline constexpr UIMessage<> ON_BATTLE_NIGHTDAY_PRECHANGE{6010};
inline constexpr UIMessage<> LOGIC_HARLUN_VOICEMIC_STATE{6011};
inline constexpr UIMessage<> BATTLE_AUTO_MATCH_CREATEROOM_SUC{6022};
inline constexpr UIMessage<> BATTLE_AUTO_MATCH_PREPARE{6023};
inline constexpr UIMessage<> LOGIC_RSP_LOGIN_QUEUE{6030};
inline constexpr UIMessage<> Logic_S2cLevelUp{6031};
inline constexpr UIMessage<> ON_GUIDE_FRESHBOTTOM_FINGER{6032};

}  // namespace UILogicMsgIDDef
