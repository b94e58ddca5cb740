/*
 * Turns the orders of each battle frame into commands for units or for the battle, and queues the
 * server's frames until their turn. Insert() sorts an arriving packet into the queue and
 * UpdateServersFrame() raises the frame up to which the battle may run. When the battle gets
 * there, OnFixedUpdate() takes the packet out and Apply() unpacks it. Replays have no queue and
 * hand over their frames directly. Both ways meet in OnBattleFrameEventNotify(), from where
 * Dispatch() converts each order with a ToArgs() overload and passes it to an event manager.
 */
#include "battle/core/PVPBattleHandler.h"

#include "battle/actors/ActorMgr.h"
#include "battle/actors/ActorTypes.h"
#include "battle/actors/BattleActor.h"
#include "battle/actors/orders/BattleActorEventMgr.h"
#include "battle/actors/orders/OrderTypes.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleCoreDump.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/BattleDump.h"
#include "battle/core/BattleEventMgr.h"
#include "battle/core/BattleOrderTypes.h"
#include "battle/core/PVPBattleRecorder.h"
#include "battle/core/PVPBattleReplayer.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/FrameCommands.h"
#include "battle/protocol/StateDump.h"
#include "codec/VornError.h"
#include "foundation/Text.h"
#include "tables/battle/BattleTypes.h"

namespace {

constexpr size_t kPacketHeaderSize = 6;  // frame and message id

LogicVector3 ToVector(const CSPoint& point) {
    return {point.x, point.y, point.z};
}

/// Returns a list that no order uses any more, or else a new one.
std::shared_ptr<TList<int>> GetUnusedList() {
    // The pool is shared by all handlers and has no lock, so calls must come from one thread. It
    // grows to the largest number of lists in use at the same time.
    static std::vector<std::shared_ptr<TList<int>>> lists;
    // A use count of 1 means that only the pool still holds the list. The copy returned below
    // raises it to 2, which reserves the list until the last order that holds it is gone.
    const auto free = std::ranges::find(lists, 1, &std::shared_ptr<TList<int>>::use_count);
    if (free == lists.end()) return lists.emplace_back(std::make_shared<TList<int>>());
    (*free)->Clear();
    return *free;
}

/// Copies the ids up to the first 0.
template <size_t Capacity>
ActorIds ToIds(const int32_t (&ids)[Capacity], int count) {
    auto list = GetUnusedList();
    // The count comes from the message, so the array's size limits it as well. The ids 7, 9, 0, 4
    // with a count of 4 give 7 and 9; a count of 0 or less gives an empty list.
    for (int i = 0; i < count && i < static_cast<int>(Capacity) && ids[i] != 0; ++i)
        list->Add(ids[i]);
    return list;
}

// --- orders to a unit ---

BattleActorEventArgs_CastSkill ToArgs(const CSFrameActorCastSkill& order, const ActorMgr& actors) {
    // The target is looked up now, when the order is dispatched. The orders to attack, to focus
    // and to use an item pass on the id instead.
    return {.skillGroupID = order.iSkillGroupID,
            .inputTarget = static_cast<SkillCastInputMode>(order.chInputMode),
            .skillCastPos = ToVector(order.stTargetPos),
            .target = actors.GetInst(order.iTargetObjID),
            .bSeekTarget = order.chIsSeekTarget > 0,
            .extParam1 = order.iExParam1,
            .extParamPos = ToVector(order.stExParamPos)};
}

BattleActorEventArgs_SkillEvent ToArgs(const CSFrameActorSkillEvent& order) {
    return {.skillGroupID = order.iSkillGroupID,
            .eventType = static_cast<SkillEventType>(order.chEventType),
            .param1 = order.iEventParam1,
            .param_pos = ToVector(order.stParam_Pos),
            .param_dir = ToVector(order.stParam_Dir),
            .targetActor = {}};
}

BattleActorEventArgs_EquipOp ToArgs(const CSFrameActorEquipOp& order) {
    // toBarType is the same for every order; the bar named in the message goes into barType.
    return {.iObjectId = order.iObjectId,
            .opType = static_cast<EquipOpType>(order.chOpType),
            .barType = static_cast<EquipBarType>(order.chEquipBarType),
            .toBarType = EquipBarType::EQUIPBARTYPE_MAX,
            .iParam1 = order.iParam1};
}

// --- orders to the battle ---

/// Sets the recipients of an order: a group, or else the listed units.
template <class Args, class Order>
void SetRecipients(Args& args, const Order& order) {
    // Only one of the two forms is filled in: for a group, ctrlActorID keeps its default, and for
    // listed units, isAllOp does. teamGroupType is copied in both cases.
    args.isCtrlTeamGroup = order.chIsCtrlTeamGroup > 0;
    args.teamGroupType = order.chTeamGroupID;
    if (args.isCtrlTeamGroup)
        args.isAllOp = order.chIsAllOp > 0;
    else
        args.ctrlActorID = ToIds(order.CtrlActorID, order.chCtrlActorCnt);
}

BattleEventArgs_MoveForward ToArgs(const CSFrameBattleMove& order) {
    BattleEventArgs_MoveForward args;
    args.targetPos = ToVector(order.stTargetPos);
    SetRecipients(args, order);
    return args;
}

BattleEventArgs_Attack ToArgs(const CSFrameBattleAttack& order) {
    BattleEventArgs_Attack args;
    args.targetObjID = order.iTargetObjID;
    SetRecipients(args, order);
    return args;
}

BattleEventArgs_CastSkill ToArgs(const CSFrameBattleCastSkill& order) {
    return {order.iActorResID, order.iSkillGroupID};
}

BattleEventArgs_FocusTarget ToArgs(const CSFrameBattleFocusTarget& order) {
    return {order.iTargetObjID};
}

BattleEventArgs_UseItem ToArgs(const CSFrameBattleUseItem& order) {
    return {.iResID = order.iResID,
            .VParam1 = ToVector(order.stVParam1),
            .skillCastInputMode = static_cast<SkillCastInputMode>(order.chInputMode),
            .skillCastPos = ToVector(order.stTargetPos),
            .iSkillTargetObjID = order.iTargetObjID,
            .iSkillCasterObjId = order.iCasterObjID};
}

BattleEventArgs_MoveOut ToArgs(const CSFrameBattleMoveOut& order) {
    return {ToVector(order.stTargetPos), order.iRadius};
}

BattleEventArgs_Construct ToArgs(const CSFrameBattleConstruct& order) {
    return {.opType = static_cast<ConstructOpType>(order.chOpType),
            .param1 = order.iIndex,
            .param2 = order.iParamI,
            .teamGroupType = order.chTeamGroupID,
            .techType = static_cast<TechType>(order.chTechType)};
}

BattleEventArgs_Building ToArgs(const CSFrameBattleBuilding& order) {
    return {.opType = static_cast<ConstructOpType>(order.chOpType),
            .funcType = static_cast<BuildFuncType>(order.chFuncType),
            .resID = order.iResID,
            .pos = ToVector(order.stBuildPos),
            .targetObjectID = order.iTargetObjID,
            .buildParam1 = order.iBuildParam1};
}

BattleEventArgs_SpyPoint ToArgs(const CSFrameBattleSpyPoint& order) {
    return {order.iObjID, ToVector(order.stTargetPos)};
}

BattleEventArgs_SetAssemblyPos ToArgs(const CSFrameBattleSetAssemblyPos& order) {
    return {ToVector(order.stCurPos), order.chTeamGroupID};
}

BattleEventArgs_SwitchTeamGroup ToArgs(const CSFrameBattleSwitchTeamGroup& order) {
    return {.bOpAllTeamGroup = order.chOpAllTeamGroup > 0,
            .fromTeamGroupType = order.chFromTeamGroupType,
            .toTeamGroupType = order.chToTeamGroupType,
            .actorResID = order.iActorResID,
            .actorCnt = order.iActorCnt,
            .bAppointActors = order.chIsAppointActor > 0,
            .appointActorIds = ToIds(order.appointActorIds, order.chAppointActorCnt)};
}

BattleEventArgs_AFloor ToArgs(const CSFrameBattleAFloor& order) {
    // Unlike SetRecipients(), this copies the group and the listed units side by side, whichever
    // of them isCtrlTeamGroup selects.
    return {.targetPos = ToVector(order.stTargetPos),
            .targetObjectId = order.iTargetObjectId,
            .isCtrlTeamGroup = order.chIsCtrlTeamGroup > 0,
            .isAllOp = order.chIsAllOp > 0,
            .teamGroupType = order.chTeamGroupID,
            .ctrlActorID = ToIds(order.CtrlActorID, order.chCtrlActorCnt),
            .isPlayerOp = order.chIsPlayerOp > 0};
}

BattleEventArgs_ChangeTeamGroup ToArgs(const CSFrameBattleChangeTeamGroup& order) {
    return {static_cast<BattleTeamGroupType>(order.chTeamGroup)};
}

/// Unlike in ToIds(), a 0 does not end the list.
BattleEventArgs_RefudeCmd ToArgs(const CSFrameBattleRefude& order) {
    auto ids = GetUnusedList();
    // The ids 5, 0, 8 with a count of 3 give 5 and 8 here, where ToIds() would stop after 5.
    // Negative ids are left out, too.
    const int count = std::min<int>(order.chCtrlActorCnt, std::size(order.CtrlActorID));
    for (int i = 0; i < count; ++i)
        if (order.CtrlActorID[i] > 0) ids->Add(order.CtrlActorID[i]);
    return {.eventType = {}, .ctrlActorID = std::move(ids), .bCancle = order.chIsCancle > 0};
}

BattleEventArgs_SwitchCastSkillRModeCmd ToArgs(const CSFrameBattleCastSkillRMode& order) {
    return {static_cast<SkillRCastMode>(order.chCastSkillRMode)};
}

BattleEventArgs_TeamSetting ToArgs(const CSFrameBattleTeamConfig& order) {
    // The array has no count of its own in the order, so all its entries are copied.
    return {{std::begin(order.astSystems), std::end(order.astSystems)}};
}

BattleEventArgs_EventNotify ToArgs(const CSFrameBattleEventNotify& order) {
    return {.eventType = static_cast<CSBattleEventType>(order.chEventType),
            .param1 = order.iParam1,
            .param2 = order.iParam2,
            .point = ToVector(order.stParam3)};
}

BattleEventArgs_GmCmd ToArgs(const CSFrameBattleGmCmd& order) {
    const std::string_view text = order.szCmd;
    // A negative length becomes 0 and gives an empty command. A length beyond the end needs no
    // check, because substr() stops there.
    return {std::string(text.substr(0, static_cast<size_t>(std::max<int>(order.nCmdLen, 0))))};
}

BattleEventArgs_GmScaleTimeCmd ToArgs(const CSFrameBattleGmScaleTime& order) {
    return {order.nScalePercent};
}

BattleEventArgs_GameEndNotify ToArgs(const CSFrameBattleGameEndNotify& order) {
    return {order.chWinerLegionType, order.chIsBattleNotMatch > 0};
}

}  // namespace

// Accepts a message as a whole or not at all: with the wrong frame or an impossible count, none of
// its orders is carried out. The frame inside the message must equal the battle's, even if its
// packet was queued with frame 0. Once the battle is finished, messages are dropped without a log
// entry.
void PVPBattleHandler::OnBattleFrameEventNotify(const CSBattleFrameEventNotify& notify) {
    if (m_Battle->IsBattleFinished()) return;
    if (notify.iFrame != m_Battle->GetCurrentFrame() ||
        notify.chCmdCnt > std::ssize(notify.astCmdList))
        return LogUtils::LogError("PraseRecvData iFrame error,msgID:{0}", notify.iFrame);
    for (int i = 0; i < notify.chCmdCnt; ++i) Dispatch(notify.astCmdList[i].stFrameCmd);
}

/// Ignores orders of any kind whose unit is gone or belongs to another team.
void PVPBattleHandler::Dispatch(const CSFrameCmdReq& order) {
    using enum CSBattleFrameEventType;
    const ActorMgr& actors = *m_Battle->GetActorMgr();
    // An id of 0 or less names no unit. Such an order skips both checks below and can only reach
    // the battle.
    BattleActor* actor = order.iObjID > 0 ? actors.GetInst(order.iObjID) : nullptr;
    if (order.iObjID > 0 && !actor) return;
    if (actor && static_cast<int>(actor->GetTeamType()) != order.chTeamType) return;
    // An order for a unit that names none has no recipient and is dropped here.
    const auto toActor = [&](auto args) {
        if (actor) actor->GetActorEventMgr()->AddSyncEventCmd(std::move(args));
    };
    // The battle's event manager gets the team along with the arguments, since these don't tell
    // who gave the order.
    const auto toBattle = [&](auto args) {
        m_Battle->GetBattleEventMgr()->AddSyncBattleEvent(
            {static_cast<BattleTeamType>(order.chTeamType), std::move(args)});
    };

    const CSFrameCmdData& data = order.stCmdData;
    // Each case reads only the member of data that belongs to its event type. A new kind of order
    // needs a case here and, if it carries values, a ToArgs() overload.
    switch (static_cast<CSBattleFrameEventType>(order.chEventType)) {
        case BATTLEFRAMEEVENT_ACTOR_CASTSKILL:
            return toActor(ToArgs(*data.stActorCastSkill, actors));
        case BATTLEFRAMEEVENT_ACTOR_SKILLEVENT:
            return toActor(ToArgs(*data.stActorSkillEvent));
        case BATTLEFRAMEEVENT_ACTOR_EQUIPOP:
            return toActor(ToArgs(*data.stActorEquipOp));
        case BATTLEFRAMEEVENT_BATTLE_MOVE:
            return toBattle(ToArgs(*data.stBattleMove));
        case BATTLEFRAMEEVENT_BATTLE_STOPMOVE:
            // Carries nothing but the team, like the retreat below; the order's data isn't read.
            return toBattle(BattleEventArgs_MoveEnd{});
        case BATTLEFRAMEEVENT_BATTLE_ATTACK:
            return toBattle(ToArgs(*data.stBattleAttack));
        case BATTLEFRAMEEVENT_BATTLE_CASTSKILL:
            return toBattle(ToArgs(*data.stBattleCastSkill));
        case BATTLEFRAMEEVENT_BATTLE_FOCUSTARGET:
            return toBattle(ToArgs(*data.stBattleFocusTarget));
        case BATTLEFRAMEEVENT_BATTLE_RETREAT:
            return toBattle(BattleEventArgs_Retreat{});
        case BATTLEFRAMEEVENT_BATTLE_USEITEM:
            return toBattle(ToArgs(*data.stBattleUseItem));
        case BATTLEFRAMEEVENT_BATTLE_MOVEOUT:
            return toBattle(ToArgs(*data.stBattleMoveOut));
        case BATTLEFRAMEEVENT_BATTLE_CONSTRUCT:
            return toBattle(ToArgs(*data.stBattleConstruct));
        case BATTLEFRAMEEVENT_BATTLE_BUILDING:
            return toBattle(ToArgs(*data.stBattleBuilding));
        case BATTLEFRAMEEVENT_BATTLE_SPY_POINT:
            return toBattle(ToArgs(*data.stBattleSpyPoint));
        case BATTLEFRAMEEVENT_BATTLE_SET_ASSEMBLYPOS:
            return toBattle(ToArgs(*data.stBattleSetAssemblyPos));
        case BATTLEFRAMEEVENT_BATTLE_SWITCH_TEAMGROUP:
            return toBattle(ToArgs(*data.stBattleSwitchTeamGroup));
        case BATTLEFRAMEEVENT_BATTLE_AFLOOR:
            return toBattle(ToArgs(*data.stBattleAFloor));
        case BATTLEFRAMEEVENT_BATTLE_CHANGE_TEAMGROUP:
            return toBattle(ToArgs(*data.stBattleChangeTeamGroup));
        case BATTLEFRAMEEVENT_BATTLE_REFUDE:
            return toBattle(ToArgs(*data.stBattleRefude));
        case BATTLEFRAMEEVENT_BATTLE_SWITCH_CASTSKILLRMODE:
            return toBattle(ToArgs(*data.stBattleCastSkillRMode));
        case BATTLEFRAMEEVENT_BATTLE_TEAMCONFIG:
            return toBattle(ToArgs(*data.stBattleTeamConfig));
        case BATTLEFRAMEEVENT_BATTLE_EVENTNOTIFY:
            return toBattle(ToArgs(*data.stBattleEventNotify));
        case BATTLEFRAMEEVENT_BATTLE_GM_CMD:
            return toBattle(ToArgs(*data.stBattleGmCmd));
        case BATTLEFRAMEEVENT_BATTLE_GM_SCALE_TIME_CMD:
            return toBattle(ToArgs(*data.stBattleGmScaleTime));
        case BATTLEFRAMEEVENT_BATTLE_GAME_END_NOTIFY:
            return toBattle(ToArgs(*data.stBattleGameEndNotify));
        default:
            // An unknown type is skipped, and the remaining orders of the frame are still carried
            // out.
            return;
    }
}

// --- orders from the server ---

PVPBattleNetHandler::PVPBattleNetHandler()
    : m_FrameEventNotify(std::make_unique<CSBattleFrameEventNotify>()) {}

PVPBattleNetHandler::~PVPBattleNetHandler() = default;

// Takes over the packet. The queue has to be updated first, because the new frame limit is read
// from it.
void PVPBattleNetHandler::AddCachedFrameEventNotifyBuffer(BufferPool::Buffer packet) {
    Insert(std::move(packet));
    UpdateServersFrame();
}

/// Sorts the packets by frame and ignores repeated ones: after a reconnect, a server may send new
/// frames before the missed ones, and some of them twice. A packet with frame 0 is for any frame.
void PVPBattleNetHandler::Insert(BufferPool::Buffer packet) {
    const int frame = packet->frame;
    // The search relies on the queue being sorted. It finds the place behind packets of the same
    // frame, so those with frame 0 gather at the front in the order of their arrival.
    const auto next = std::ranges::upper_bound(
        m_Packets, frame, {}, [](const BufferPool::Buffer& other) { return other->frame; });
    const int previous = next == m_Packets.begin() ? 0 : (*std::prev(next))->frame;
    // With 5, 6 and 8 in the queue and the battle at frame 4, a second 6 finds 6 before it and is
    // dropped, while 7 goes in before the 8. A frame that the battle has already reached is
    // dropped, too.
    if (frame > 0 && frame <= std::max(previous, m_Battle->GetCurrentFrame())) return;
    m_Packets.insert(next, std::move(packet));
}

/// Lets the battle run up to the newest frame, or up to the first one that is missing.
void PVPBattleNetHandler::UpdateServersFrame() {
    BattleClock& clock = *m_Battle->GetBattleClock();
    for (const BufferPool::Buffer& packet : m_Packets) {
        const int last = clock.GetServersCurrentFrame();
        // If the limit is 10 and the queue holds 11, 12 and 14, it rises to 12 while missed frames
        // are awaited, and to 14 otherwise.
        if (m_WaitsForMissedFrames && packet->frame > last + 1) return;
        // The maximum keeps a packet with frame 0 from setting the limit back.
        clock.SetServersCurrentFrame(std::max(packet->frame, last));
    }
}

void PVPBattleNetHandler::OnFixedUpdate() {
    const int frame = m_Battle->GetCurrentFrame();
    if (m_Packets.empty() && !m_Battle->IsBattleFinished())
        LogUtils::LogError("OnUpdateNetPacketframedatanotfind:{0}", frame);
    bool isOn = true;
    // Applies everything that is due: at frame 7, a queue of 0, 7 and 8 loses the first two and
    // keeps the 8. A packet that can't be unpacked ends the loop, and those behind it stay for the
    // next step.
    for (int applied = 0; isOn && !m_Packets.empty(); ++applied) {
        if (m_Packets.front()->frame > frame) {
            // A later packet is an error only if nothing was applied before it; otherwise it is
            // just the next frame waiting for its turn.
            if (applied == 0)
                LogUtils::LogError("OnUpdateNetPacketnotfindpacket!frame:{0}|packet.frame:{1}",
                                   frame, m_Packets.front()->frame);
            return;
        }
        // Leaves the queue before it is applied, so a damaged packet is not tried again.
        const BufferPool::Buffer packet = std::move(m_Packets.front());
        m_Packets.erase(m_Packets.begin());
        isOn = Apply(*packet);
    }
}

// Unpacks into the one m_FrameEventNotify, which the next packet overwrites. The result tells only
// whether unpacking worked: it is true even if the orders were then rejected.
bool PVPBattleNetHandler::Apply(const ILG_Buffer& packet) {
    const std::span bytes(packet.data.data(), packet.dataLen);
    // A packet shorter than its header gives an empty body; without the minimum, subspan() would
    // start beyond the end.
    const auto body = bytes.subspan(std::min(kPacketHeaderSize, bytes.size()));
    int32_t used = 0;
    if (m_FrameEventNotify->unpack(body, static_cast<int32_t>(body.size()), used, 1) !=
        VornError::VORN_NO_ERROR) {
        LogUtils::LogError("PVPBattleNetHandler unpack error");
        return false;
    }
    OnBattleFrameEventNotify(*m_FrameEventNotify);
    // The recorder gets the message without its header, the dump below the whole packet.
    if (auto* recorder = BattleCore::Ins()->GetRecorder()) recorder->SaveBattleFrameData(body);
    if (auto* dump = m_Battle->GetBattleDump())
        dump->SetNetPacketProto(m_Battle->GetCurrentFrame(), bytes);
    return true;
}

void PVPBattleNetHandler::ClearCachePacket(ClearFrameCacheType type) {
    // From now on a gap in the queue holds the battle back, because frames may have been lost with
    // the connection.
    m_WaitsForMissedFrames = true;
    m_Packets.clear();
    // With the limit at the current frame, the battle has no further frames to run until new
    // packets arrive. This comes before the call to the core, because
    // NetStartOverAudienceBattleCore reads the limit there.
    m_Battle->GetBattleClock()->SetServersCurrentFrame(m_Battle->GetCurrentFrame());
    if (BattleCore* core = BattleCore::Ins()) core->ClearCachePacket(type);
    LogUtils::Log("RestServersCurrentFrame:{0}", m_Battle->GetCurrentFrame());
}

// Splits the answer into packets. The buffer holds iFrameCnt entries, each a length of two bytes
// followed by that many bytes. With iStartFrame 20, two entries of 3 and 2 bytes take up 9 bytes
// and become the packets of frames 20 and 21.
void PVPBattleNetHandler::OnBattleReStartRsp(const CSGameReStartRsp& rsp) {
    LogUtils::Log(Format("OnBattleReStartRsp! =====>{0},{1}", rsp.iStartFrame, rsp.iFrameCnt),
                  true);
    const size_t size = std::clamp<size_t>(rsp.iFrameDataBuffSize, 0, sizeof(rsp.szFrameDataBuff));
    std::span unread(reinterpret_cast<const uint8_t*>(rsp.szFrameDataBuff), size);
    // Collected here first: if one entry is damaged, none is queued, and the core doesn't hear of
    // the answer.
    std::vector<BufferPool::Buffer> packets;
    for (int i = 0; i < rsp.iFrameCnt; ++i) {
        int16_t length = 0;
        // Copied bytewise, because an entry can start at an odd address. With fewer than two bytes
        // left, length stays 0 and counts as damaged below.
        if (unread.size() >= sizeof(length)) std::memcpy(&length, unread.data(), sizeof(length));
        if (length <= 0 || unread.size() < sizeof(length) + static_cast<size_t>(length))
            return LogUtils::LogError("The server's frames from {0} on are damaged",
                                      rsp.iStartFrame);
        const auto bytes = unread.subspan(sizeof(length), static_cast<size_t>(length));
        unread = unread.subspan(sizeof(length) + bytes.size());
        auto& packet = packets.emplace_back(BufferPool::GetInst().GetBuffer(bytes.size()));
        std::ranges::copy(bytes, packet->data.begin());
        // Apply() reads exactly this many bytes, whatever the size of the buffer.
        packet->dataLen = bytes.size();
        packet->frame = rsp.iStartFrame + i;
    }
    for (auto& packet : packets) Insert(std::move(packet));
    // Must come before the limit is raised, because NetBattleCore measures the lag against it. If
    // the limit is 100 and the answer brings frames 101 to 150, the lag is 50 here but would be 0
    // afterwards, and a repeated answer could then fail to start a catch-up.
    BattleCore::Ins()->OnReStart(rsp.iServersFrame, rsp.iChaseFrame);
    UpdateServersFrame();
}

// Reports that this device's state differs from the server's at a frame: to the log, to the core's
// dump and to the display. The battle is not ended here.
void PVPBattleNetHandler::OnDumpInfoRet(const CSDumpInfoRet& rsp) {
    const std::string message =
        Format("[FATAL ERROR]Frame data not match at frame:{0}!!!!!", rsp.iFrame);
    LogUtils::LogError(message);
    if (BattleCore* core = BattleCore::Ins()) core->GetDump().SetBattleOutSyncParam(rsp.iFrame);
    BattleDisplayUtils::GetBattleDispayEvent().OnDebugDump(message);
}

/// Keeps the packets unless the connection was closed: the server does not send them again.
void PVPWatchBattleNetHandler::ClearCachePacket(ClearFrameCacheType type) {
    if (type == ClearFrameCacheType::EN_TYPE_CONNECT_CLOSE)
        return PVPBattleNetHandler::ClearCachePacket(type);
    // The frame limit stays as well, so the battle can play on through the packets it has. Only a
    // gap in them stops it.
    m_WaitsForMissedFrames = true;
    if (BattleCore* core = BattleCore::Ins()) core->ClearCachePacket(type);
}

void PVPWatchBattleNetHandler::OnBattleReStartRsp(const CSGameReStartRsp& rsp) {
    // Set before the frames are read, so it takes effect even if they turn out to be damaged.
    m_Battle->GetBattleClock()->SetWatchServerEndFrame(rsp.iWatchEndFrame);
    PVPBattleNetHandler::OnBattleReStartRsp(rsp);
}

// --- orders from a recording ---

void PVPBattleReplayHandler::OnFixedUpdate() {
    const PVPBattleReplayer* replayer = BattleCore::Ins()->GetReplayer();
    if (!replayer) return;
    // The recording's result ends the battle once its frames are used up. Until then, a step for
    // which the replayer has no message passes without orders.
    if (replayer->IsBattleFrameFinished())
        m_Battle->OnBattleResult(replayer->GetResult(), false);
    else if (const auto* notify = replayer->GetBattleFrameEventNotify())
        OnBattleFrameEventNotify(*notify);
}

void PVPBattleServerReplayHandler::OnFixedUpdate() {
    const PVPBattleReplayer* replayer = BattleCore::Ins()->GetReplayer();
    const CSBattleFrameEventNotify* notify = nullptr;
    // In net mode the battle itself supplies the message, and no replayer is needed. Otherwise the
    // replayer does until its frames run out; unlike in PVPBattleReplayHandler, no result is
    // passed on then.
    if (m_Battle->IsReplayNetMode())
        notify = m_Battle->GetFrameEventNotify();
    else if (replayer && !replayer->IsBattleFrameFinished())
        notify = replayer->GetBattleFrameEventNotify();
    if (notify) OnBattleFrameEventNotify(*notify);
}
