/*
 * Ties each message number to the types of the values it carries, so that one constant serves both
 * the sender and the handler. A sender gives the constant and the values in the order of the type
 * list; a handler takes its parameters in that same order. Numbers run from 100 to 161 and from
 * 5000 to 5089 without gaps, once the unused block at the end is counted in, so a new message
 * takes the next number after one of these runs. No two constants may share a number, and the
 * compiler does not check that.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/Vector.h"
#include "net/messages/Declarations.h"
#include "ui/framework/UIMessage.h"

// Names suffice here, since a template argument may be an incomplete type. A source that posts or
// handles a struct by value must include its full definition.
class BattleActorExport;
class BattleShopDescExport;
class BuffExport;
class EffectPlayer;
class MobaSkillExport;
struct BattleEventArgs_TeamSetting;
struct BattleReportMessageData;
struct GemData;
struct UCommonFloatingInfo;
// With the underlying type given, an enum can be passed by value without its definition; only its
// enumerators need that. The type must match the one at the definition, or a source that sees both
// will not compile.
enum class EquipCaseType : int32_t;
enum class EquipableLable : int32_t;
enum class MapFogViewType : int32_t;
enum class VersionErrorcode : int32_t;

namespace BattleProtocol {
struct CSMapLoadProgressNotify;
enum class EquipOpType : int32_t;
}  // namespace BattleProtocol

namespace MOBA {
// Declared inside its own namespace, because the same name outside would be a different type.
struct LogicVector3;
}
namespace MobaResDBMeta {
enum class BattleTeamType : int32_t;
enum class EquipBarType : int32_t;
enum class EquipType : int32_t;
enum class MoneyType : int32_t;
enum class NightDayType : int32_t;
enum class PassCardType : int32_t;
enum class RankType : int32_t;
enum class ShopSheet : int32_t;
}  // namespace MobaResDBMeta

namespace engine {
class Sprite;
struct SdkError;
struct SdkUser;
}  // namespace engine

/// What the windows are told, in every one that is shown. They register for it in Created():
///
///     UIManager::PostMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, item.tid);
///     RegisterMessage(UIMsgIDDef::UI_BAG_ITEM_CHANG, &UIMainEnter::OnBagItemChanged);
namespace UIMsgIDDef {

// An empty type list carries no values: a handler learns only that something happened and reads
// the state elsewhere.
inline constexpr UIMessage<> NetConnectLogic_Succ{100};
inline constexpr UIMessage<> NetReConnectLogic_Succ{101};
// These three carry the same reply type, so the compiler cannot notice a handler registered for
// the wrong one.
inline constexpr UIMessage<proto::S2cLoginRsp> NetLogicLogin_Succ{102};
inline constexpr UIMessage<proto::S2cLoginRsp> NetLogicReLogin_Succ{103};
inline constexpr UIMessage<proto::S2cLoginRsp> NetLogicLogin_Failed{104};
inline constexpr UIMessage<> NetLogic_NetError{105};
// 106 is in the block at the end.
inline constexpr UIMessage<VersionErrorcode> VersionUpdate_Error{107};
inline constexpr UIMessage<int64_t> VersionUpdate_DownSize_Notify{108};
// Start and success have one type list: a string, then two numbers whose order the compiler cannot
// check.
inline constexpr UIMessage<std::string, int32_t, int32_t> VersionUpdate_StartDownOneFile{109};
// Carries no string, so a handler that needs the one from the start message must have kept it.
inline constexpr UIMessage<int64_t, int64_t> VersionUpdate_DowningOneFile{110};
inline constexpr UIMessage<std::string, int32_t, int32_t> VersionUpdate_DownOneFile_Succ{111};
inline constexpr UIMessage<std::string, VersionErrorcode> VersionUpdate_DownOneFile_Error{112};
inline constexpr UIMessage<> VersionUpdate_Succ{113};
inline constexpr UIMessage<> VersionUpdate_ToAppShop{114};
inline constexpr UIMessage<> VersionUpdate_DownloadPatch{115};
inline constexpr UIMessage<BattleProtocol::CSMapLoadProgressNotify> NetMapLoadProcessNotify{116};
inline constexpr UIMessage<MobaResDBMeta::MoneyType, int32_t> SyncMoneyNotify{117};
inline constexpr UIMessage<> Net_S2cLevelUp{118};
inline constexpr UIMessage<> Net_S2cAudienceLeaveRoom{119};
inline constexpr UIMessage<> RenameRsp{120};
// The two strings stand side by side and are easily swapped unnoticed. The vector is a
// MOBA::LogicVector3, not the engine::Vec3 of the minimap messages.
inline constexpr UIMessage<int32_t, MobaResDBMeta::BattleTeamType, std::string, std::string,
                           MOBA::LogicVector3, bool>
    ON_SHORT_SIGNAL_EVENT{121};
inline constexpr UIMessage<int32_t> ON_SURRENDER_AGRESS{122};
inline constexpr UIMessage<int32_t> ON_SURRENDER_DISAGRESS{123};
inline constexpr UIMessage<MobaResDBMeta::NightDayType> ON_BATTLE_NIGHTDAY_CHANGE{124};
inline constexpr UIMessage<BattleReportMessageData> UI_BATTLE_REPORT{125};
inline constexpr UIMessage<MobaResDBMeta::BattleTeamType, int32_t, int32_t> UI_BATTLE_REPORT_REPLY{
    126};
// A plain pointer neither owns the buff nor keeps it alive, so a handler must not store it without
// knowing how long the buff lives.
inline constexpr UIMessage<BuffExport*> ATTLE_ACTOR_BUFF_CHANGE{127};
inline constexpr UIMessage<> ATTLE_ACTOR_SKILL_CHANGE{128};
inline constexpr UIMessage<UCommonFloatingInfo> ON_BATTLE_DIE_DROP_GOLD{129};
inline constexpr UIMessage<UCommonFloatingInfo> ON_BATTLE_BUY_SHOP_ITEM_FLOATING{130};
inline constexpr UIMessage<> UI_ACCOUNT_HEAD_BACK_CHANG{131};
inline constexpr UIMessage<> UI_ACCOUNT_HEAD_VIEW_CHANG{132};
inline constexpr UIMessage<int32_t> UI_BAG_ITEM_CHANG{133};
// Both bars have the same type, so keep sender and handler agreed on which comes first.
inline constexpr UIMessage<MobaResDBMeta::EquipBarType, MobaResDBMeta::EquipBarType,
                           BattleProtocol::EquipOpType>
    UI_BAG_UPDATE{134};
inline constexpr UIMessage<> UI_MAXVIRGOR_CHANG{136};
// The EffectPlayer pointer is what this message shares with the update and hide messages below, so
// it can tell a handler which mark is meant. The sprite is held by a shared pointer and may be
// kept.
inline constexpr UIMessage<EffectPlayer*, std::shared_ptr<engine::Sprite>, engine::Vec3,
                           engine::Vec3>
    UI_SkillShowMiniMap{137};
inline constexpr UIMessage<EffectPlayer*, engine::Vec3> UI_SkillUpdateMiniMap{138};
inline constexpr UIMessage<EffectPlayer*> UI_SkillHideMiniMap{139};
// Numbers 140 to 156 are in the block at the end.
inline constexpr UIMessage<int32_t> UI_ITEM_USE_RSP{157};
inline constexpr UIMessage<> UI_BATTLE_CAMERA_SET_STATE_FINISHED{158};
inline constexpr UIMessage<BattleActorExport*, bool> UI_BATTLE_ACTOR_REFUGE_CHANGE{159};
inline constexpr UIMessage<int32_t> UI_BATTLE_LEVELUP{160};
inline constexpr UIMessage<> UI_CLICK_LEVELUPSKILL_FINISHED{161};
// The second run starts here; 5000 to 5002, 5004 and 5005 are in the block at the end.
inline constexpr UIMessage<BattleActorExport*, bool> BATTLE_ACTOR_DEAD{5003};
inline constexpr UIMessage<MobaResDBMeta::BattleTeamType> BATTLE_HERO_LEVELUP{5006};
inline constexpr UIMessage<MobaResDBMeta::BattleTeamType> BATTLE_HERO_ATTR_CHANGE{5007};
// Four numbers in a row between two flags: a swap among them compiles, so check the order against
// the sender.
inline constexpr UIMessage<bool, int32_t, int32_t, int32_t, int32_t, bool>
    BATTLE_ACTOR_PROGRESS_SKILL{5008};
inline constexpr UIMessage<int32_t, int32_t, bool> BATTLE_ACTOR_PROGRESS_PICKDROP{5009};
inline constexpr UIMessage<int32_t, int32_t, bool, bool> BATTLE_SKILL_DURATION_CHANGE{5010};
inline constexpr UIMessage<int32_t, int32_t> BATTLE_ACTOR_CAST_SKILL{5011};
inline constexpr UIMessage<MapFogViewType> ON_BATTLE_MAPFOG_CHANGE{5012};
inline constexpr UIMessage<MobaSkillExport*> ACTOR_EQUIP_SKILL{5013};
// Const, so handlers can read the description but not change it.
inline constexpr UIMessage<const BattleShopDescExport*> ACTOR_BUY_BATTLE_SHOP_ITEM{5014};
inline constexpr UIMessage<> ON_FRESH_SKILLPASSIVE{5015};
inline constexpr UIMessage<int32_t> ON_UPGRADE_SKILLGROUP{5016};
inline constexpr UIMessage<> ON_FRESH_LEVEL_REWARD{5017};
inline constexpr UIMessage<> ON_BATTLE_GOLD_CHANGE{5018};
inline constexpr UIMessage<> ON_FRESH_ALL_EQUIPABLEGEM{5019};
inline constexpr UIMessage<> ON_EQUIP_UPGRADE{5020};
// Handlers share ownership of the gem, so they may keep the pointer after the call.
inline constexpr UIMessage<std::shared_ptr<GemData>> ON_FRESH_GEM_LOCKSTATE{5021};
inline constexpr UIMessage<std::shared_ptr<GemData>> ON_LOAD_GEM_INFO{5022};
// The EquipCaseType comes last here but first in ON_EQUIP_HERO_SKIN.
inline constexpr UIMessage<int32_t, int32_t, MobaResDBMeta::EquipType, EquipCaseType>
    ON_UNLOAD_GEM_INFO{5023};
inline constexpr UIMessage<EquipCaseType> ON_SELECT_CUREQUIPCASE{5024};
inline constexpr UIMessage<MobaResDBMeta::EquipType> ON_SELECT_CURGEMLABELTUYE{5025};
inline constexpr UIMessage<int32_t, int32_t> ON_UPDATE_GEMSELECT_STATE{5026};
inline constexpr UIMessage<std::shared_ptr<GemData>> ON_WASH_GEMDATA{5027};
inline constexpr UIMessage<MobaResDBMeta::ShopSheet> ON_FETCHSHOPDATALIST_RSP{5028};
inline constexpr UIMessage<MobaResDBMeta::ShopSheet> ON_SHOPBUYITEMSUCCESS_RSP{5029};
inline constexpr UIMessage<MobaResDBMeta::ShopSheet> ON_SHOPSYNCFREQ_NOTIFY{5030};
inline constexpr UIMessage<> ON_PAYRECHARGEINGO_NOTIFY{5031};
inline constexpr UIMessage<int32_t> ON_UPGRADE_HALIDOM{5032};
inline constexpr UIMessage<int32_t> ON_EQUIPED_HALIDOM{5033};
inline constexpr UIMessage<> ON_ACTIVITYCOUNTERCHANGE_NOTIFY{5034};
inline constexpr UIMessage<> ON_ACTIVITYTASKSTATECHANGE_NOTIFY{5035};
inline constexpr UIMessage<> ON_ACTIVITYADD_NOTIFY{5036};
inline constexpr UIMessage<> ON_ACTIVITYREMOVE_NOTIFY{5037};
inline constexpr UIMessage<> ON_TASKSDATACHANGE_NOTIFY{5038};
inline constexpr UIMessage<int32_t> ON_TASKCOMMIT_RSP{5039};
inline constexpr UIMessage<> ON_FIRST_RECHARGE_AWARD_NOTIFY{5040};
inline constexpr UIMessage<> ON_FIRST_RECHARGE_UPDATEDATA_NOTIFY{5041};
inline constexpr UIMessage<> ON_VIEWMAIL_RSP{5042};
inline constexpr UIMessage<int32_t> ON_READMAIL_RSP{5043};
inline constexpr UIMessage<int32_t> ON_FETCHMAIL_RSP{5044};
inline constexpr UIMessage<> ON_ONEKEYFETCHMAIL_RSP{5045};
inline constexpr UIMessage<int32_t> ON_REMOVEMAIL_RSP{5046};
// The PassCardType tells which pass is meant; a window for one pass has to ignore the others.
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_EKEYGETREWARD{5047};
inline constexpr UIMessage<MobaResDBMeta::PassCardType, int32_t> ON_PASSCARD_GETREWARD{5048};
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_SYNCLEVELANDPROGRESS{5049};
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_SYNCLEVELLOCK{5050};
inline constexpr UIMessage<MobaResDBMeta::PassCardType> ON_PASSCARD_RESETDATA{5051};
inline constexpr UIMessage<> ON_MONTHCARD_ACTIVE{5052};
inline constexpr UIMessage<> ON_SEVENDAYDATANOTIFY{5053};
inline constexpr UIMessage<> ON_SEVENDAYAWARDRSP{5054};
inline constexpr UIMessage<> ON_SETTLEDOUBLEREWARD_NOTIFY{5055};
inline constexpr UIMessage<> ON_SETTLEDOUBLEREWARDCNTUPDATE_NOTIFY{5056};
inline constexpr UIMessage<> ON_MOPUP_SUCCESS{5057};
inline constexpr UIMessage<> ON_S2C_SYNC_ITEMDATA_NOTIFY{5058};
inline constexpr UIMessage<> ON_PVC_BATTLE_START{5059};
inline constexpr UIMessage<int32_t, int32_t> ON_USE_DOUBLECARD_SUCCESS{5060};
inline constexpr UIMessage<> ON_FRESH_PLAYER_VIGOR{5061};
// Has its own number apart from UI_MAXVIRGOR_CHANG: registering for one does not bring the other.
inline constexpr UIMessage<> ON_FRESH_PLAYER_MAXVIGOR{5062};
inline constexpr UIMessage<> ON_PLAYER_HERO_HP_CHANGE{5063};
inline constexpr UIMessage<> ON_PLAYER_HERO_DEAD{5064};
inline constexpr UIMessage<> UI_CAM_ONENTER_FOLLOWTARGET{5065};
inline constexpr UIMessage<BattleEventArgs_TeamSetting> ON_SYNCPLAYERSETTING{5067};
// The name leaves open which value of the flag pauses, so look at a sender before handling it.
inline constexpr UIMessage<bool> PAUSE_OR_START_GAME{5068};
inline constexpr UIMessage<EquipableLable> UI_SELECT_TOGGLE_SKINORGEM{5070};
inline constexpr UIMessage<int32_t> UI_SELECT_HERO_SKIN{5071};
// This and ON_UPSTAR_HERO_SKIN have the same list of three numbers, so the types cannot reveal a
// mix-up of the two messages or of their values.
inline constexpr UIMessage<int32_t, int32_t, int32_t> ON_UPLEVEL_HERO_SKIN{5072};
inline constexpr UIMessage<int32_t, int32_t, int32_t> ON_UPSTAR_HERO_SKIN{5073};
inline constexpr UIMessage<EquipCaseType, int32_t> ON_EQUIP_HERO_SKIN{5074};
inline constexpr UIMessage<> UI_WALL_LEVELUP{5075};
inline constexpr UIMessage<> UI_WALL_EQUIPSKILL{5076};
inline constexpr UIMessage<> UI_ABYSS_CHALLENGE{5077};
inline constexpr UIMessage<> UI_ABYSS_AWARDNOTIFY{5078};
inline constexpr UIMessage<> ON_TUJIANG_ETREWARD{5079};
inline constexpr UIMessage<> ON_BATTLE_LEVEL_CHANGE{5080};
inline constexpr UIMessage<MobaResDBMeta::RankType> NetS2cRankDataChange{5081};
inline constexpr UIMessage<proto::S2cFetchObserveInfoRsp> NetS2cObserveInfoChange{5082};
inline constexpr UIMessage<std::vector<int32_t>, int32_t> UI_WHEEL_AWARD_RSP{5083};
inline constexpr UIMessage<> UI_WHEEL_GIFT_SYNC{5084};
inline constexpr UIMessage<> UI_COLLECTION_LEVEL_CHANGGE{5085};
inline constexpr UIMessage<> UI_COLLECTION_STAR_CHANGGE{5086};
inline constexpr UIMessage<engine::SdkUser> SDK_LOGIN_SUCCESS{5087};
inline constexpr UIMessage<engine::SdkError> SDK_LOGIN_FAILED{5088};
// The highest number so far; the next message would take 5090.
inline constexpr UIMessage<> ON_STAGE_AWARD_ARRIVED{5089};  // MatchDataMgr has it

// Nobody sends or handles these; their numbers stay taken.
inline constexpr UIMessage<> NetReConnectLogic_Error{106};
// The type lists in this block are empty. To use one again, give it the types it shall carry and
// keep its number.
inline constexpr UIMessage<> UI_TRANSLATE{135};
inline constexpr UIMessage<> UI_AddBattleTextMsg{140};
inline constexpr UIMessage<> UI_HARLUN_VOICEMIC_STATE{141};
inline constexpr UIMessage<> UI_HARLUN_VOICESETTING_STATE{142};
inline constexpr UIMessage<> UI_QRCODE_CREATED{143};
inline constexpr UIMessage<> UI_QRCODE_SCANED{144};
inline constexpr UIMessage<> UI_VELLUNE_ELF_PUSH{145};
inline constexpr UIMessage<> UI_CHANGE_LANGUAGE{146};
inline constexpr UIMessage<> UI_BATTLETEAM_ACTOR_KILL{147};
inline constexpr UIMessage<> UI_BATTLETEAM_ACTOR_BEKILL{148};
inline constexpr UIMessage<> UI_UPDATE_UNOPEN_CARDBAG{149};
inline constexpr UIMessage<> UI_WEXA_RECORD_FAILED{150};
inline constexpr UIMessage<> UI_WEXA_RECORD_SUCCESS{151};
inline constexpr UIMessage<> UI_WEXA_UPLOAD_FAILED{152};
inline constexpr UIMessage<> UI_WEXA_UPLOAD_SUCCESS{153};
inline constexpr UIMessage<> UI_WEXA_TRASITION_FAILED{154};
inline constexpr UIMessage<> UI_WEXA_TRASITION_SUCCESS{155};
inline constexpr UIMessage<> UI_GM_FRESH{156};
inline constexpr UIMessage<> BATTLE_COMMON_EVENT{5000};
inline constexpr UIMessage<> BATTLE_COMMON_EVENT_BOTTOM{5001};
inline constexpr UIMessage<> BATTLE_COMMON_EVENT_AUDIO{5002};
inline constexpr UIMessage<> BATTLE_ACTOR_BEATTACK{5004};
inline constexpr UIMessage<> BATTLE_ACTOR_ATTACK{5005};
// The last two fill the holes that the live messages leave between 5065 and 5070.
inline constexpr UIMessage<> ON_FRIEND_CONNECT{5066};
inline constexpr UIMessage<> JUMP_HALL_SYSTEM{5069};

}  // namespace UIMsgIDDef
