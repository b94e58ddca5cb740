/*
 * Turns a message of the battle server into a typed record and passes it to the function for its
 * type. OnMessage() looks the type up in kEntries; the Read() instance found there unpacks the
 * body into a static record and calls the handler. From there the data goes to BattleNetMgr, to
 * the current battle or its PVP handler, or to the UI as a message. Messages can arrive when there
 * is no battle, so handlers that need one test for it first. Frame notifications do not take this
 * path, since NetMgr queues them itself.
 */
#include "net/NetRecvBattleMsgHandler.h"

#include <algorithm>

#include "battle/actors/teams/BattleTeam.h"
#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleDisplayUtils.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/export/BattleExport.h"
#include "battle/protocol/Connection.h"
#include "battle/protocol/MessageIds.h"
#include "battle/protocol/PlayerMessages.h"
#include "battle/protocol/StateDump.h"
#include "codec/RecordInfo.h"
#include "codec/VornError.h"
#include "foundation/LogUtils.h"
#include "net/BattleNetMgr.h"
#include "net/NetMgr.h"
#include "session/GameSceneCtrl.h"
#include "session/UIBattleContext.h"
#include "tables/RowOf.h"
#include "tables/battle/BattleTypes.h"
#include "tables/lobby/GlobalParameters.h"
#include "texts/Connection.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/dialogs/UIMessageBox.h"
#include "ui_framework/messages/Battle.h"
#include "ui_framework/messages/UILogicMsgIDDef.h"
#include "ui_framework/messages/UIMessager.h"

using namespace BattleProtocol;
using UI::UIMessager;
using enum CS_SUB_MSGID_BATTLESVR;

namespace {

// Needs NetMgr::Instance() to be set, which is the case between OnCreate() and OnDestory().
BattleNetMgr& Session() {
    return *NetMgr::Instance()->GetBattleNetMgr();
}

void OnLoginRsp(const CSBattleLoginRsp& rsp) {
    Session().OnLoginRsp(rsp);
}

void OnBattleCSHeartBeatRsp(const CSHeartBeatRsp& rsp) {
    Session().OnBattleCSHeartBeatRsp(rsp);
}

void OnMapLoadProgressNotify(const CSMapLoadProgressNotify& notify) {
    // Goes out through both message systems: listeners of UIMessager receive the progress values
    // alone, those of UIManager the whole record.
    UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_MAPLOAD_PROGRESS_NOTIFY, notify.chProgress);
    UIManager::PostMessage(UIMsgIDDef::NetMapLoadProcessNotify, notify);
}

void OnBattleFinishedNotify(const CSGameEndNotify& notify) {
    const auto result = static_cast<MobaResDBMeta::BattleRusult>(notify.bWinner);
    Battle* battle = BattleCore::CurBattle();
    if (battle) battle->OnBattleResult(result, false);
    LogUtils::Log(battle ? "recvOnBattleFinishedNotify:{0}"
                         : "recvOnBattleFinishedNotify:{0},battleisnotcreate!",
                  result);
    // Runs whether or not a battle exists, because the game can end while its scene is still
    // loading and there is no battle to take the result.
    if (GameSceneCtrl::Instance()->IsLoadingScene()) UIBattleContext::bLoadingBattleFinished = true;
}

void OnGameReStartRsp(const CSGameReStartRsp& rsp) {
    auto* handler = BattleExport::GetPVPBattleHandler();
    const bool isQueued =
        static_cast<GameReStartState>(rsp.chState) == GameReStartState::GAMERESTARTSTATE_QUEUED;
    // A queued request has no outcome yet, so neither the battle nor the UI is told. Without a
    // handler the broadcast is left out as well.
    if (isQueued || !handler) return;
    handler->OnBattleReStartRsp(rsp);
    UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_GAMERESTART_RSP);
}

/// The team of the player who sent a message. Null, with a line in the log, when there is none.
const BattleTeam* SenderOf(int32_t playerID, const char* message) {
    // Separates the two causes in the log: for a player without a team in a running battle it says
    // "team is null", without a battle "battle is null". Callers just drop the message.
    const Battle* battle = BattleCore::CurBattle();
    const BattleTeam* team = battle ? battle->GetTeamByPlayerID(playerID) : nullptr;
    if (!team) LogUtils::LogError("{0} {1} is null", message, battle ? "team" : "battle");
    return team;
}

LogicVector3 ToVector(const CSPoint& point) {
    return {point.x, point.y, point.z};
}

void OnMiniMapEventNotify(const CSMiniMapEventNotify& notify) {
    // The flags arrive as numbers, and only 1 counts as true. The reply code is passed on as it
    // is.
    if (const BattleTeam* team = SenderOf(notify.iPlayerID, "OnMiniMapEventNotify"))
        BattleDisplayUtils::GetBattleDispayEvent().OnNetEventMinimapEvent(
            team->GetTeamType(), static_cast<CSMiniMapEvent>(notify.chEvent),
            ToVector(notify.stTargetPos), notify.bIsReply == 1, notify.bReplyCode,
            notify.bIsShowEffect == 1);
}

void OnShortSignalEventNotify(const CSShortSignalEventNotify& notify) {
    const BattleTeam* team = SenderOf(notify.iPlayerID, "OnShortSignalEventNotify");
    if (!team) return;
    const CSShortSignalEventReq& signal = notify.stData;
    // Limits the length sent by the server to the text that is there. A length of -1 becomes 0 and
    // gives an empty string; without max() the cast would turn it into a huge number and take the
    // whole text. A length of 50 for 8 characters gives those 8. The result is a copy, so it does
    // not depend on the shared record.
    const auto begin = [](std::string_view text, int32_t length) {
        return std::string(text.substr(0, static_cast<size_t>(std::max(length, 0))));
    };
    BattleDisplayUtils::GetBattleDispayEvent().OnNetEventShortSignalEvent(
        signal.iEventID, team->GetTeamType(), begin(signal.szExtraStr, signal.iExtraLength),
        begin(signal.szIconPath, signal.iIconLength), ToVector(signal.stTargetPos),
        signal.bIsReply == 1);
}

void OnSurrenderAgreeNotify(const CSSurrenderAgreeNotify& notify) {
    UIManager::PostMessage(UIMsgIDDef::ON_SURRENDER_AGRESS, notify.iPlayerID);
}

void OnSurrenderRefuseNotify(const CSSurrenderRefuseNotify& notify) {
    UIManager::PostMessage(UIMsgIDDef::ON_SURRENDER_DISAGRESS, notify.iPlayerID);
}

void OnMotifyWatchSpeedRsp(const CSMotifyWatchSpeedRsp& rsp) {
    LogUtils::Log("WatchSpeed:{0}", rsp.chSpeed);
    Session().m_WatchBattle_ServerPlaySpeed = rsp.chSpeed;
}

void OnSurrenderResult(const CSSurrenderResult& result) {
    UIMessager::Broadcast(UILogicMsgIDDef::LOGIC_SURRENDER_RESULT, result.chLoseLegionType);
}

void OnDumpInfoRet(const CSDumpInfoRet& rsp) {
    if (auto* handler = BattleExport::GetPVPBattleHandler()) handler->OnDumpInfoRet(rsp);
}

void OnSyncWatchBattleFrameNotify(const CSSyncWatchBattleFrameNotify& notify) {
    // CurBattle() is used without a test of its own, so a PVP handler must exist only while there
    // is a current battle. OnSyncWatchEndFrameNotify() relies on the same rule.
    if (BattleExport::GetPVPBattleHandler())
        BattleCore::CurBattle()->GetBattleClock()->SetWatchServerRunTimeEndFrame(notify.iIFrame);
}

void OnSyncWatchEndFrameNotify(const CSSyncWatchEndFrameNotify& notify) {
    if (BattleExport::GetPVPBattleHandler())
        BattleCore::CurBattle()->GetBattleClock()->SetWatchServerEndFrame(notify.iEndFrame);
}

/// The server has noticed that this player is idle.
void OnPlayerHangUpState(const CSPlayerHangUpStateNotify& notify) {
    using enum MobaResDBMeta::GlobalParameterType;
    // Stays empty for states other than 1 and 2, and then no box is shown.
    std::string text;
    if (notify.bHangUpState == 1) {
        // The two numbers in the warning come from the parameter table. If the row is missing, the
        // text is filled with 2 and 3 instead.
        const auto* row = RowOf<ResGlobalSystemParametersDescExport>(
            static_cast<int>(GLOBALPARAMETERE_BATTLE_HANGUPTIPS));
        text = UIManager::Instance()->GetLanguageByKey(Texts::IdleWarning,
                                                       row ? row->GetParameterValue(0) : 2,
                                                       row ? row->GetParameterValue(1) : 3);
    } else if (notify.bHangUpState == 2) {
        text = UIManager::Instance()->GetLanguageByKey(Texts::IdleNotice);
    }
    if (!text.empty()) UIMessageBox::Show(std::move(text), MessageBoxType::MESSAGEBOXTYPE_CONFIRM);
}

/// If the watched battle is still shown, its window leaves it; otherwise load the lobby.
void OnQuitWatchBattle(const CSQuitWatchGameRsp& /*rsp*/) {
    const Battle* battle = BattleCore::CurBattle();
    // A battle that is being played and not watched must not be left because of this answer, so it
    // is ignored.
    if (battle && !battle->IsAudienceMode()) return;
    LogUtils::LogError(">>>QuitWatchBattle......UIBattleContext.bNeedReconnectQuit:{0}",
                       UIBattleContext::bNeedReconnectQuit);
    if (battle) return UIManager::PostMessage(UIMsgIDDef::Net_S2cAudienceLeaveRoom);
    // Cleared only on this path, where no battle is left and the lobby is loaded directly. When a
    // watched battle is still there, the flag keeps its value.
    UIBattleContext::bNeedReconnectQuit = false;
    GameSceneCtrl::Instance()->ChangeScene(SceneType::LOBBY, "lobby");
}

// For messages that need no reaction. They are listed all the same, so that OnMessage() does not
// log them as unknown; their bodies are still unpacked, and damaged ones are logged.
template <class Record>
void Ignore(const Record& /*record*/) {}

// Links a message type to its reader. The plain function pointer hides the record type, so readers
// for different records fit into one constant table.
struct Entry {
    CS_SUB_MSGID_BATTLESVR id;
    void (*read)(std::span<const uint8_t> body);
};

// The handler is a template argument, so each pair of record and handler gets a function of its
// own with the signature that Entry needs. The handler runs only if the whole body could be
// unpacked and never sees a record from a failed attempt.
template <class Record, void (*Handle)(const Record&)>
void Read(std::span<const uint8_t> body) {
    // Reused for the next message of this kind, which overwrites it. A handler must therefore not
    // cause another message of its own kind to be read while it still uses the record.
    static Record record;
    int32_t used = 0;
    const auto result = record.unpack(body, static_cast<int32_t>(body.size()), used, 1);
    if (result == VornError::VORN_NO_ERROR) return Handle(record);
    LogUtils::LogError("PraseRecvPackageVorn.unpackerror,type:{0},ret:{1}", Record::Info.name,
                       result);
}

// Searched from the start, so the order does not matter, but a second entry with the same ID would
// never be reached. To support another message, write a handler and add a line here.
constexpr Entry kEntries[] = {
    {CS_SUB_MSGID_BATTLESVR_LOGIN_RSP, Read<CSBattleLoginRsp, OnLoginRsp>},
    {CS_SUB_MSGID_MAPLOAD_PROGRESS_NOTIFY, Read<CSMapLoadProgressNotify, OnMapLoadProgressNotify>},
    {CS_SUB_MSGID_BATTLESVR_GAMESTART_NOTIFY, Read<CSGameStartNotify, Ignore>},
    {CS_SUB_MSGID_BATTLESVR_GAMEEND_NOTIFY, Read<CSGameEndNotify, OnBattleFinishedNotify>},
    {CS_SUB_MSGID_BATTLESVR_GAMERESTART_RSP, Read<CSGameReStartRsp, OnGameReStartRsp>},
    {CS_SUB_MSGID_BATTLE_HEARTBEAT_RSP, Read<CSHeartBeatRsp, OnBattleCSHeartBeatRsp>},
    {CS_SUB_MSGID_MINIMAP_EVENT_NOTIFY, Read<CSMiniMapEventNotify, OnMiniMapEventNotify>},
    {CS_SUB_MSGID_SHORT_SINGNAL_EVENT_NOTIFY,
     Read<CSShortSignalEventNotify, OnShortSignalEventNotify>},
    {CS_SUB_MSGID_DUMP_INFO_RET, Read<CSDumpInfoRet, OnDumpInfoRet>},
    {CS_SUB_MSGID_SURRENDER_NOTIFY, Read<CSSurrenderReqNotify, Ignore>},
    {CS_SUB_MSGID_SURRENDER_AGREE_NOTIFY, Read<CSSurrenderAgreeNotify, OnSurrenderAgreeNotify>},
    {CS_SUB_MSGID_SURRENDER_REFUSE_NOTIFY, Read<CSSurrenderRefuseNotify, OnSurrenderRefuseNotify>},
    {CS_SUB_MSGID_SURRENDER_RESULT_NOTIFY, Read<CSSurrenderResult, OnSurrenderResult>},
    {CS_SUB_MSGID_PLAYER_CONNECT_NOTIFY, Read<CSPlayerConnectNotify, Ignore>},
    {CS_SUB_MSGID_PLAYER_HANGUPSTATE_NOTIFY, Read<CSPlayerHangUpStateNotify, OnPlayerHangUpState>},
    {CS_SUB_MSGID_PLAYER_QUIT_WATCH_RSP, Read<CSQuitWatchGameRsp, OnQuitWatchBattle>},
    {CS_SUB_MSGID_PLAYER_SPEEDUP_RSP, Read<CSMotifyWatchSpeedRsp, OnMotifyWatchSpeedRsp>},
    {CS_SUB_MSGID_SYNC_WATCH_BATTLE_FRAME_NOTIFY,
     Read<CSSyncWatchBattleFrameNotify, OnSyncWatchBattleFrameNotify>},
    {CS_SUB_MSGID_SYNC_WATCH_ENDFRAME_NOTIFY,
     Read<CSSyncWatchEndFrameNotify, OnSyncWatchEndFrameNotify>},
};

}  // namespace

void NetRecvBattleMsgHandler::OnMessage(int msgID, std::span<const uint8_t> body) {
    // Compares the IDs only. A number that the enum does not name matches no entry, so it ends in
    // the log line below and nothing is read.
    const auto entry =
        std::ranges::find(kEntries, static_cast<CS_SUB_MSGID_BATTLESVR>(msgID), &Entry::id);
    if (entry == std::end(kEntries))
        return LogUtils::LogError("PraseRecvPackageerror,msgHandlerisnull,wSubMsgID={0}", msgID);
    entry->read(body);
}
