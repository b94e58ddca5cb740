/*
 * Turns battle orders and other battle events into messages for the battle server. All orders
 * share one request object: Begin() writes its header and constructs the data for the event type,
 * the matching fields are filled in, and Send() passes it on. These steps must run in this order,
 * and one order must be sent before the next begins. Messages that are not orders, such as signals
 * and checksums, are built in local variables and sent directly.
 */
#include "net/BattleNetImport.h"

#include "battle/actors/BattleActor.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/PlayerMessages.h"
#include "battle/protocol/StateDump.h"
#include "foundation/LogUtils.h"
#include "foundation/Text.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"

using enum CSBattleFrameEventType;
using enum CS_SUB_MSGID_BATTLESVR;

namespace {

// The protocol has its own point type, so the coordinates are copied one by one.
void Fill(CSPoint& point, const LogicVector3& from) {
    point.x = from.x;
    point.y = from.y;
    point.z = from.z;
}

/// Copies as many ids as the order has room for.
template <size_t Capacity>
void Fill(int32_t (&ids)[Capacity], int8_t& count, const ActorIds& from) {
    // A null list counts as an empty one.
    const int requested = from ? from->Count() : 0;
    // The limit keeps the loop inside the array: with room for 4 ids and 6 requested, the last 2
    // are dropped without a log. The count is sent in 8 bits, so Capacity must not exceed 127.
    count = static_cast<int8_t>(std::min<int>(requested, Capacity));
    for (int i = 0; i < count; ++i) ids[i] = (*from)[i];
}

// Fills in who is to carry out the order. It relies on the order types using the same names for
// these fields, and serves the MoveForward, Attack and AFloor orders.
template <class Order, class Args>
void FillRecipients(Order& order, const Args& args) {
    order.chIsCtrlTeamGroup = args.isCtrlTeamGroup;
    order.chIsAllOp = args.isAllOp;
    order.chTeamGroupID = args.teamGroupType;
    Fill(order.CtrlActorID, order.chCtrlActorCnt, args.ctrlActorID);
}

// --- battle orders: the event type of each, and how its data is filled in ---

template <class Args>
constexpr CSBattleFrameEventType kKindOf{};  // default: not sent to the server
// An entry here makes a type of arguments an order for the server; OnFrameCmdBattle() drops types
// without one, and logs nothing. A new order with data also needs its own Fill(), or the empty
// template below is chosen and the order goes out without its data.
template <>
constexpr auto kKindOf<BattleEventArgs_MoveForward> = BATTLEFRAMEEVENT_BATTLE_MOVE;
// Like Retreat, this has no Fill() of its own: the server gets just the event type and the team.
template <>
constexpr auto kKindOf<BattleEventArgs_MoveEnd> = BATTLEFRAMEEVENT_BATTLE_STOPMOVE;
template <>
constexpr auto kKindOf<BattleEventArgs_Attack> = BATTLEFRAMEEVENT_BATTLE_ATTACK;
template <>
constexpr auto kKindOf<BattleEventArgs_AFloor> = BATTLEFRAMEEVENT_BATTLE_AFLOOR;
template <>
constexpr auto kKindOf<BattleEventArgs_CastSkill> = BATTLEFRAMEEVENT_BATTLE_CASTSKILL;
template <>
constexpr auto kKindOf<BattleEventArgs_FocusTarget> = BATTLEFRAMEEVENT_BATTLE_FOCUSTARGET;
template <>
constexpr auto kKindOf<BattleEventArgs_Retreat> = BATTLEFRAMEEVENT_BATTLE_RETREAT;
template <>
constexpr auto kKindOf<BattleEventArgs_UseItem> = BATTLEFRAMEEVENT_BATTLE_USEITEM;
template <>
constexpr auto kKindOf<BattleEventArgs_MoveOut> = BATTLEFRAMEEVENT_BATTLE_MOVEOUT;
template <>
constexpr auto kKindOf<BattleEventArgs_Construct> = BATTLEFRAMEEVENT_BATTLE_CONSTRUCT;
template <>
constexpr auto kKindOf<BattleEventArgs_Building> = BATTLEFRAMEEVENT_BATTLE_BUILDING;
template <>
constexpr auto kKindOf<BattleEventArgs_SpyPoint> = BATTLEFRAMEEVENT_BATTLE_SPY_POINT;
template <>
constexpr auto kKindOf<BattleEventArgs_SetAssemblyPos> = BATTLEFRAMEEVENT_BATTLE_SET_ASSEMBLYPOS;
template <>
constexpr auto kKindOf<BattleEventArgs_SwitchTeamGroup> = BATTLEFRAMEEVENT_BATTLE_SWITCH_TEAMGROUP;
template <>
constexpr auto kKindOf<BattleEventArgs_ChangeTeamGroup> = BATTLEFRAMEEVENT_BATTLE_CHANGE_TEAMGROUP;
template <>
constexpr auto kKindOf<BattleEventArgs_RefudeCmd> = BATTLEFRAMEEVENT_BATTLE_REFUDE;
template <>
constexpr auto kKindOf<BattleEventArgs_SwitchCastSkillRModeCmd> =
    BATTLEFRAMEEVENT_BATTLE_SWITCH_CASTSKILLRMODE;
template <>
constexpr auto kKindOf<BattleEventArgs_TeamSetting> = BATTLEFRAMEEVENT_BATTLE_TEAMCONFIG;
template <>
constexpr auto kKindOf<BattleEventArgs_EventNotify> = BATTLEFRAMEEVENT_BATTLE_EVENTNOTIFY;
template <>
constexpr auto kKindOf<BattleEventArgs_GmCmd> = BATTLEFRAMEEVENT_BATTLE_GM_CMD;
template <>
constexpr auto kKindOf<BattleEventArgs_GmScaleTimeCmd> = BATTLEFRAMEEVENT_BATTLE_GM_SCALE_TIME_CMD;

/// For orders without further data.
template <class Args>
void Fill(CSFrameCmdData& /*data*/, const Args& /*args*/) {}

// This and the following overloads are preferred to the empty template because they are not
// templates. Each must write the member that belongs to its event type in kKindOf, since Begin()
// constructs the data for that type.
void Fill(CSFrameCmdData& data, const BattleEventArgs_MoveForward& args) {
    Fill(data.stBattleMove->stTargetPos, args.targetPos);
    FillRecipients(*data.stBattleMove, args);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_Attack& args) {
    data.stBattleAttack->iTargetObjID = args.targetObjID;
    FillRecipients(*data.stBattleAttack, args);
}

// Unlike Attack, this sends a position together with the target's id.
void Fill(CSFrameCmdData& data, const BattleEventArgs_AFloor& args) {
    Fill(data.stBattleAFloor->stTargetPos, args.targetPos);
    data.stBattleAFloor->iTargetObjectId = args.targetObjectId;
    data.stBattleAFloor->chIsPlayerOp = args.isPlayerOp;
    FillRecipients(*data.stBattleAFloor, args);
}

// Sends neither a target nor a position. The order that does is the one for a single actor, in
// OnFrameCmdActor().
void Fill(CSFrameCmdData& data, const BattleEventArgs_CastSkill& args) {
    data.stBattleCastSkill->iActorResID = args.actorResID;
    data.stBattleCastSkill->iSkillGroupID = args.skillGroupID;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_FocusTarget& args) {
    data.stBattleFocusTarget->iTargetObjID = args.iTargetObjID;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_UseItem& args) {
    CSFrameBattleUseItem& order = *data.stBattleUseItem;
    order.iResID = args.iResID;
    // Enumerations are sent in 8 bits, here and in the orders below, so a value must lie within
    // -128 to 127 to arrive unchanged.
    order.chInputMode = static_cast<int8_t>(args.skillCastInputMode);
    Fill(order.stTargetPos, args.skillCastPos);
    Fill(order.stVParam1, args.VParam1);
    order.iTargetObjID = args.iSkillTargetObjID;
    order.iCasterObjID = args.iSkillCasterObjId;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_MoveOut& args) {
    Fill(data.stBattleMoveOut->stTargetPos, args.targetPos);
    data.stBattleMoveOut->iRadius = args.Radius;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_Construct& args) {
    CSFrameBattleConstruct& order = *data.stBattleConstruct;
    order.chOpType = static_cast<int8_t>(args.opType);
    order.chTechType = static_cast<int8_t>(args.techType);
    // The two parameters change their names on the way: param1 becomes iIndex and param2 becomes
    // iParamI.
    order.iIndex = args.param1;
    order.chTeamGroupID = args.teamGroupType;
    order.iParamI = args.param2;
}

// Sends the position and the target's id whatever the operation is; nothing here checks which of
// them applies.
void Fill(CSFrameCmdData& data, const BattleEventArgs_Building& args) {
    CSFrameBattleBuilding& order = *data.stBattleBuilding;
    order.chOpType = static_cast<int8_t>(args.opType);
    order.chFuncType = static_cast<int8_t>(args.funcType);
    Fill(order.stBuildPos, args.pos);
    order.iResID = args.resID;
    order.iTargetObjID = args.targetObjectID;
    order.iBuildParam1 = args.buildParam1;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_SpyPoint& args) {
    data.stBattleSpyPoint->iObjID = args.iObjID;
    Fill(data.stBattleSpyPoint->stTargetPos, args.pos);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_SetAssemblyPos& args) {
    Fill(data.stBattleSetAssemblyPos->stCurPos, args.targetPos);
    data.stBattleSetAssemblyPos->chTeamGroupID = args.teamGroupType;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_SwitchTeamGroup& args) {
    CSFrameBattleSwitchTeamGroup& order = *data.stBattleSwitchTeamGroup;
    order.chOpAllTeamGroup = args.bOpAllTeamGroup;
    order.chFromTeamGroupType = args.fromTeamGroupType;
    order.chToTeamGroupType = args.toTeamGroupType;
    order.iActorResID = args.actorResID;
    // Sent as given. It is independent of the number of appointed ids below, which is cut to the
    // size of the array.
    order.iActorCnt = args.actorCnt;
    order.chIsAppointActor = args.bAppointActors;
    Fill(order.appointActorIds, order.chAppointActorCnt, args.appointActorIds);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_ChangeTeamGroup& args) {
    data.stBattleChangeTeamGroup->chTeamGroup = static_cast<int8_t>(args.teamGroup);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_RefudeCmd& args) {
    data.stBattleRefude->chIsCancle = args.bCancle;
    // Sends only the list of ids, without the team group fields that FillRecipients() would add.
    Fill(data.stBattleRefude->CtrlActorID, data.stBattleRefude->chCtrlActorCnt, args.ctrlActorID);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_SwitchCastSkillRModeCmd& args) {
    data.stBattleCastSkillRMode->chCastSkillRMode = static_cast<int8_t>(args.skillRCastMode);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_TeamSetting& args) {
    auto& systems = data.stBattleTeamConfig->astSystems;
    // Writes every slot of the fixed array, so none depends on earlier contents. With 3 slots and
    // 2 systems given, the third gets the default; systems beyond the last slot are dropped.
    for (size_t i = 0; i < std::size(systems); ++i)
        systems[i] = i < args.systems.size() ? args.systems[i] : BattleTeamCreateSystemParam();
}

// Both numbers and the point are sent for every event type, whether or not they were set.
void Fill(CSFrameCmdData& data, const BattleEventArgs_EventNotify& args) {
    CSFrameBattleEventNotify& order = *data.stBattleEventNotify;
    order.chEventType = static_cast<int8_t>(args.eventType);
    order.iParam1 = args.param1;
    order.iParam2 = args.param2;
    Fill(order.stParam3, args.point);
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_GmCmd& args) {
    // The length goes with the text in a signed 16-bit field, so a command may have at most 32767
    // bytes.
    data.stBattleGmCmd->nCmdLen = static_cast<int16_t>(args.cmd.size());
    data.stBattleGmCmd->szCmd = args.cmd;
}

void Fill(CSFrameCmdData& data, const BattleEventArgs_GmScaleTimeCmd& args) {
    data.stBattleGmScaleTime->nScalePercent = static_cast<int16_t>(args.scalePercent);
}

}  // namespace

// Allocates the request once. Begin() and Send() then use the same object for every order.
BattleNetImport::BattleNetImport() : m_stFrameCmdReq(std::make_unique<CSFrameCmdReq>()) {
    Install(this);
}

// Withdraws what the constructor installed, because the pointer passed there is about to become
// invalid.
BattleNetImport::~BattleNetImport() {
    Install(nullptr);
}

// Starts an order and returns its data for filling in. The reference leads into the shared
// request, so it must not be kept beyond Send(): the next Begin() constructs the data anew.
CSFrameCmdData& BattleNetImport::Begin(BattleTeamType teamType, int objId,
                                       CSBattleFrameEventType type) {
    m_stFrameCmdReq->iObjID = objId;
    m_stFrameCmdReq->chTeamType = static_cast<int8_t>(teamType);
    m_stFrameCmdReq->chEventType = static_cast<int8_t>(type);
    // Needs the event type set above, which tells it what to construct. Without this call, the
    // data would still be that of the previous order.
    m_stFrameCmdReq->stCmdData.construct(m_stFrameCmdReq->chEventType);
    return m_stFrameCmdReq->stCmdData;
}

// Sends whatever the request holds and does not reset it. A call without a new Begin() would send
// the last order again.
void BattleNetImport::Send() const {
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_BATTLESVR_FRAME_REQ, *m_stFrameCmdReq);
}

void BattleNetImport::OnFrameCmdBattle(const BattleEventInput& input) {
    // Calls the lambda with the type of arguments the input holds. The branches are chosen at
    // compile time for each type, so types without an event type compile to nothing.
    std::visit(
        [&]<class Args>(const Args& args) {
            if constexpr (std::is_same_v<Args, BattleEventArgs_Surrender>) {
                // Not sent as an order: the server decides whether the battle ends.
                NetMgr::PacketAndSendBattle(CS_SUB_MSGID_SURRENDER_REQ, CSSurrenderReq());
            } else if constexpr (kKindOf<Args> != CSBattleFrameEventType{}) {
                // These orders come from a team and not from a single actor, hence the object id
                // 0. For an Attack, Begin() sets BATTLEFRAMEEVENT_BATTLE_ATTACK, and then the
                // overload for Attack writes the target and the recipients.
                Fill(Begin(input.teamType, 0, kKindOf<Args>), args);
                Send();
            }
        },
        input.args);
}

// Sends an order for the single actor `objId`. Each branch begins its own event type and fills in
// the data, and all of them share the Send() at the end.
void BattleNetImport::OnFrameCmdActor(BattleTeamType teamType, int objId,
                                      const BattleActorEventInput& input) {
    if (const auto* cast = std::get_if<BattleActorEventArgs_CastSkill>(&input)) {
        // The event type and the member after it must belong together. The compiler cannot check
        // this, as Begin() returns the same type for every order.
        auto& order = *Begin(teamType, objId, BATTLEFRAMEEVENT_ACTOR_CASTSKILL).stActorCastSkill;
        order.iSkillGroupID = cast->skillGroupID;
        order.chInputMode = static_cast<int8_t>(cast->inputTarget);
        Fill(order.stTargetPos, cast->skillCastPos);
        // An invalid target is sent as id 0, and `ins` is then not accessed.
        order.iTargetObjID = cast->target.IsVaild() ? cast->target.ins->GetInsId() : 0;
        order.chRangeType = static_cast<int8_t>(cast->rangeType);
        order.chIsSeekTarget = cast->bSeekTarget;
        order.iExParam1 = cast->extParam1;
        Fill(order.stExParamPos, cast->extParamPos);
    } else if (const auto* event = std::get_if<BattleActorEventArgs_SkillEvent>(&input)) {
        auto& order = *Begin(teamType, objId, BATTLEFRAMEEVENT_ACTOR_SKILLEVENT).stActorSkillEvent;
        order.iSkillGroupID = event->skillGroupID;
        order.chEventType = static_cast<int8_t>(event->eventType);
        order.iEventParam1 = event->param1;
        Fill(order.stParam_Pos, event->param_pos);
        // The direction uses the same point type as the position and is sent as it is, without
        // being normalized.
        Fill(order.stParam_Dir, event->param_dir);
    } else if (const auto* equip = std::get_if<BattleActorEventArgs_EquipOp>(&input)) {
        auto& order = *Begin(teamType, objId, BATTLEFRAMEEVENT_ACTOR_EQUIPOP).stActorEquipOp;
        order.iObjectId = equip->iObjectId;
        order.chOpType = static_cast<int8_t>(equip->opType);
        order.chEquipBarType = static_cast<int8_t>(equip->barType);
        order.iParam1 = equip->iParam1;
    } else {
        // Skips Send(): no Begin() has run for this input, so the request does not describe it.
        return;
    }
    Send();
}

void BattleNetImport::OnFetchFrameDataReq(bool finished) {
    // Before the login to the battle server has succeeded, the request is dropped without a log.
    // It is not repeated later, so the caller has to ask again.
    if (!NetMgr::Instance()->GetBattleNetMgr()->IsLoginSucc()) return;
    CSFetchFrameDataReq request;
    request.bFinish = finished;
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_FETCH_FRAME_DATA_REQ, request);
}

void BattleNetImport::OnBattleFinishReq(int frame, const CSStatisticsBattle& statistics,
                                        std::span<const uint8_t> dumpMd5) {
    CSGameEndReq request;
    request.iFrame = frame;
    request.stStatisticsBattle = statistics;
    request.iDumpLength = static_cast<int32_t>(dumpMd5.size());
    // The checksum is binary and may contain zero bytes. Passing its size keeps all of it, where a
    // conversion from a bare pointer would stop at the first zero.
    request.szDumpInfo = {reinterpret_cast<const char*>(dumpMd5.data()), dumpMd5.size()};
    LogUtils::Log(Format("OnBattleFinishReqBattleResult:{0}", statistics.chBattleResult), true);
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_BATTLESVR_GAMEEND_REQ, request);
}

void BattleNetImport::OnMinimapEvent(CSMiniMapEvent event, const LogicVector3& pos, bool isReply,
                                     uint8_t replyCode, bool showEffect) {
    CSMiniMapEventReq request;
    request.chEvent = static_cast<int8_t>(event);
    Fill(request.stTargetPos, pos);
    request.bIsReply = isReply;
    // Sent as given even if isReply is false.
    request.bReplyCode = replyCode;
    request.bIsShowEffect = showEffect;
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_MINIMAP_EVENT_REQ, request);
}

void BattleNetImport::OnShortSignalEvent(int eventId, const std::string& text,
                                         const std::string& icon, const LogicVector3& pos,
                                         bool isReply) {
    const Battle* battle = BattleCore::CurBattle();
    // Spectators send no signals. Without a current battle this check does not apply, and the
    // signal is sent.
    if (battle && battle->IsAudienceMode()) return;
    CSShortSignalEventReq request;
    request.iEventID = eventId;
    // The lengths of the text and the icon path count bytes, not characters: a character of three
    // bytes in UTF-8 counts as 3.
    request.iExtraLength = static_cast<int32_t>(text.size());
    request.szExtraStr = text;
    request.iIconLength = static_cast<int32_t>(icon.size());
    request.szIconPath = icon;
    Fill(request.stTargetPos, pos);
    request.bIsReply = isReply;
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_SHORT_SINGNAL_EVENT_REQ, request);
}

// Sends two checksums for one frame, each with its own length because their sizes are independent.
// An empty span is sent as length 0 with an empty text.
void BattleNetImport::SendDumpInfo(int frame, std::span<const uint8_t> dumpMd5,
                                   std::span<const uint8_t> protoMd5) {
    CSDumpInfo request;
    request.iFrame = frame;
    request.iLength = static_cast<int32_t>(dumpMd5.size());
    request.szDumpInfo = {reinterpret_cast<const char*>(dumpMd5.data()), dumpMd5.size()};
    request.iProtoLength = static_cast<int32_t>(protoMd5.size());
    request.szProtoMD5 = {reinterpret_cast<const char*>(protoMd5.data()), protoMd5.size()};
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_DUMP_INFO, request);
}
