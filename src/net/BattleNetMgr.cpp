/*
 * Runs the link to the battle server as two state machines, one for the connection and one for the
 * login: network callbacks advance them, and the fixed update checks their timeouts. A connection
 * that opens starts a login, whose answer stores the battle's parameters and, after a reconnect,
 * leads to a request for the missed frames. Silence from the server is reported to NetMgr as a
 * socket error, while new attempts start from the fixed update. The retry counters are cleared
 * when a login is answered, not when a socket opens, so a server that never answers still uses up
 * the attempts.
 */
#include "net/BattleNetMgr.h"

#include "battle/core/Battle.h"
#include "battle/core/BattleClock.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattlePhases.h"
#include "battle/core/PVPBattleHandler.h"
#include "battle/core/export/BattleExport.h"
#include "battle/protocol/MessageIds.h"
#include "battle/protocol/MetaLib.h"
#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net/NetMgr.h"
#include "session/UIBattleContext.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/UIWindowRegistry.h"
#include "ui_framework/messages/UILogicMsgIDDef.h"
#include "ui_framework/messages/UIMessager.h"

using namespace BattleProtocol;
using UI::UIMessager;
using enum BattleNetConnectStatus;
using enum LoginConnectType;
using enum LoginWatchType;
using enum CS_SUB_MSGID_BATTLESVR;

namespace {

// Reasons given to ProcessBattleSocketError when this class, not the socket, decides that the
// connection must be dropped.
constexpr int32_t kHeartBeatLost = 999, kLoginNotAnswered = 1001, kReconnectRequested = 1002;

double Now() {
    return engine::Clock::RealTime();
}

/// Wraps around after 24 days, like the value that the server sends back.
int32_t Milliseconds() {
    // The detour through int64_t matters: converting a double that is out of range directly to
    // int32_t is undefined, while narrowing the integer wraps, so 2147483648 ms becomes
    // -2147483648.
    return static_cast<int32_t>(static_cast<int64_t>(Now() * 1000));
}

/// The battle that the server runs. Null while it is loading, even if a recording is still shown.
const Battle* GetServerBattle() {
    const Battle* battle = BattleCore::CurBattle();
    return battle && battle->IsNetMode() ? battle : nullptr;
}

}  // namespace

// Retries come first, so a loss found by the two later checks is retried in the next update at the
// earliest.
void BattleNetMgr::OnFixedUpdate() {
    UpdateBattleReConnect();
    UpdateBattleReLogin();
    OnUpdateHeartBeat();
}

// --- connection ---

void BattleNetMgr::StartConnect(std::string host, int port, LoginConnectType connectType,
                                LoginWatchType watchType) {
    // A quick reconnect keeps the loaded battle and the retry counter. Resetting here would set
    // the counter back to 0 on each attempt, and the limit of kMaxRetries would not be reached.
    if (connectType != EN_LOGINRECONNECT_FLASH) {
        m_bBattleResLoadFinished = m_bBattleReadyFinished = false;
        OnReSetAll();
    }
    m_strBattleGatewayIP = std::move(host);
    m_iBattleGatewayPort = port;
    m_LoginConnectType = connectType;
    m_LoginWatchType = watchType;
    // CONNECT_RETRY must survive until the socket opens, as ConnectSucc tells a reconnect from a
    // first connection by it.
    if (m_BattleNetConnectStatus != CONNECT_RETRY) m_BattleNetConnectStatus = CONNECTING;
}

void BattleNetMgr::CloseConnect() {
    m_bBattleResLoadFinished = m_bBattleReadyFinished = false;
    OnReSetAll();
}

void BattleNetMgr::OnReSetAll() {
    m_BattleNetConnectStatus = NONE;
    m_BattleNetLoginStatus = BattleNetLoginStatus::NONE;
    // Zero means that no attempt has been made yet, so the first retry does not wait for the
    // interval.
    m_LastBattleReconnectTime = 0;
    m_BattleReconnectCnt = 0;
    m_WatchBattle_ServerPlaySpeed = 1;
    ResetHeartBeats();
    ClearFrames(ClearFrameCacheType::EN_TYPE_CONNECT_CLOSE);
}

// Both times start at the present, so silence from before the reset cannot count towards the
// timeout.
void BattleNetMgr::ResetHeartBeats() {
    m_LastSendHeartBeatTime = m_LastRecvHeartBeatTime = Now();
    m_SendHeartBeatCnt = 0;
    m_AvgPingTime = 0;
}

void BattleNetMgr::ClearFrames(ClearFrameCacheType type) {
    if (auto* handler = BattleExport::GetPVPBattleHandler()) handler->ClearCachePacket(type);
}

void BattleNetMgr::ConnectSucc(std::string address) {
    // Reconnect by IP address: resolving the host name again can take many seconds.
    m_strBattleGatewayIP = std::move(address);
    // Read this before the status is overwritten below.
    const bool isReconnect = m_BattleNetConnectStatus == CONNECT_RETRY;
    LogUtils::LogWarning(isReconnect ? "Reconnect to battle Gateway succ..."
                                     : "Connect to battle Gateway succ...");
    if (isReconnect) {
        ResetHeartBeats();
        ClearFrames(ClearFrameCacheType::EN_TYPE_RECONNECT_SUCC);
    }
    // After a reconnect the login type is always the quick one, whatever type the battle was first
    // joined with: the client still has the battle and needs just the frames it missed.
    StartLogin(isReconnect ? EN_LOGINRECONNECT_FLASH : m_LoginConnectType);
    m_BattleNetConnectStatus = CONNECT_SUCC;
    // The time allowed for the login answer counts from here.
    m_ConnectSuccTime = Now();
}

void BattleNetMgr::ConnectFailed() {
    // Only an open connection changes to CONNECT_RETRY. A failed first attempt is not retried from
    // here, and a failed retry keeps its start time, so the next one still waits for the interval.
    if (m_BattleNetConnectStatus == CONNECT_SUCC) {
        m_BattleNetConnectStatus = CONNECT_RETRY;
        m_LastBattleReconnectTime = 0;
    }
    m_BattleNetLoginStatus = BattleNetLoginStatus::NONE;
    m_AvgPingTime = 0;
    ClearFrames(ClearFrameCacheType::EN_TYPE_CONNECT_FAILED);
}

void BattleNetMgr::ReconnectTo(std::string host, int port) {
    m_strBattleGatewayIP = std::move(host);
    m_iBattleGatewayPort = port;
    // Earlier attempts may have gone to another address, so they do not count.
    m_BattleReconnectCnt = m_BattleReLoginCnt = 0;
    m_LastBattleReconnectTime = 0;
    m_Net.ProcessBattleSocketError(kReconnectRequested);
    // Also when all retries have failed, but not when the client has closed the connection itself.
    if (m_BattleNetConnectStatus != NONE) m_BattleNetConnectStatus = CONNECT_RETRY;
}

void BattleNetMgr::UpdateBattleReConnect() {
    constexpr double kRetryInterval = 6;
    // Resolving a host name can take longer than kRetryInterval: if each attempt replaced the last,
    // none would ever succeed.
    if (m_BattleNetConnectStatus != CONNECT_RETRY || m_Net.IsResolvingBattleServer()) return;
    const Battle* battle = GetServerBattle();
    // Nothing is left to reconnect to, so the retries end without an error message.
    if (battle && battle->IsBattleFinished()) {
        m_BattleNetConnectStatus = CONNECT_RETRY_END;
    } else if (m_BattleReconnectCnt >= kMaxRetries || m_BattleReLoginCnt >= kMaxRetries) {
        LogUtils::LogError("UpdateBattleReConnect timeOut...");
        m_BattleReconnectCnt = m_BattleReLoginCnt = 0;
        // Leaving CONNECT_RETRY also ensures that the error is broadcast once, not in each update.
        m_BattleNetConnectStatus = CONNECT_RETRY_END;
        UIManager::Instance()->HideWindow("UICommonTips2");
        UIMessager::Broadcast(UILogicMsgIDDef::NetBattleServerReConnect_Error);
    } else if (m_LastBattleReconnectTime == 0 ||
               Now() - m_LastBattleReconnectTime >= kRetryInterval) {
        // Time and count are set before the call, so an attempt that fails at once still counts.
        // Failed attempts start at 0, 6, 12 seconds and so on, or later if resolving the name
        // takes longer.
        m_LastBattleReconnectTime = Now();
        ++m_BattleReconnectCnt;
        m_Net.ConnectBattleServers(m_strBattleGatewayIP, m_iBattleGatewayPort,
                                   EN_LOGINRECONNECT_FLASH, m_LoginWatchType);
    }
}

// --- login ---

/// The access token is secret: never log it.
void BattleNetMgr::StartLogin(LoginConnectType type) {
    m_BattleNetLoginStatus = BattleNetLoginStatus::LOGINING;
    CSBattleLoginReq request;
    request.szAccessToken = UIBattleContext::bs_token;
    request.iPlayerID = UIMainContext::playerID;
    request.chLoginType = static_cast<int8_t>(type);
    request.chWatchType = static_cast<int8_t>(m_LoginWatchType);
    request.szProtocolMd5 = MetaLib::getMd5Sum();
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_BATTLESVR_LOGIN_REQ, request);
    LogUtils::Log("StartLoginplayerID:{0},type:{1}", request.iPlayerID, request.chLoginType);
}

// Does not send the login again on the same socket: it reports an error, and the next login
// follows when a new connection opens. With a connection opened at second 100, this happens at
// second 108.
void BattleNetMgr::UpdateBattleReLogin() {
    constexpr double kTimeout = 8;
    if (m_BattleNetConnectStatus != CONNECT_SUCC ||
        m_BattleNetLoginStatus != BattleNetLoginStatus::LOGINING ||
        Now() - m_ConnectSuccTime < kTimeout)
        return;
    ++m_BattleReLoginCnt;
    m_Net.ProcessBattleSocketError(kLoginNotAnswered);
}

void BattleNetMgr::OnLoginRsp(const CSBattleLoginRsp& rsp) {
    constexpr int kBattleFinished =
        static_cast<int>(ErrCodeDefine::ERR_BATTLESVR_LOGIN_FAILED_BATTLEFINISHED);
    // Any answer, even a refusal, proves that the server is reachable, so both limits start
    // afresh.
    m_BattleReLoginCnt = m_BattleReconnectCnt = 0;
    m_LastBattleReconnectTime = 0;
    m_BattleNetLoginStatus = BattleNetLoginStatus::LOGIN_SUCC;
    LogUtils::Log("OnLoginRsp:{0},{1},playerID:{2}", rsp.chLoginType, rsp.iRetCode, rsp.iPlayerID);
    // Checked before the general error below, so that players are told that the battle is over,
    // not that the connection failed.
    if (rsp.iRetCode == kBattleFinished) {
        m_BattleNetConnectStatus = CONNECT_RETRY_END;
        return UIMessager::Broadcast(UILogicMsgIDDef::NetBattleServerReLogin_BattleFinished);
    }
    // If the answer contains a battle, the login has succeeded, even with an error code.
    const bool hasBattle = rsp.stCreateParams.stSceneParams.iSceneID != 0;
    if (rsp.iRetCode != 0 && !hasBattle) {
        m_BattleNetLoginStatus = BattleNetLoginStatus::NONE;
        m_BattleNetConnectStatus = CONNECT_RETRY_END;
        return UIMessager::Broadcast(UILogicMsgIDDef::NetBattleServerReConnect_Error);
    }
    // Stored before the broadcast at the end, so that its receivers can already read the new
    // parameters.
    UIBattleContext::battleCreateParams =
        std::make_shared<const BattleCreateParams>(rsp.stCreateParams);
    const auto type = static_cast<LoginConnectType>(rsp.chLoginType);
    if (type == EN_LOGINRECONNECT_BREAK) LogUtils::Log("OnLoginRsp 长断 登录成功!");
    if (type == EN_LOGINRECONNECT_FLASH) {
        LogUtils::Log("OnLoginRsp 短断线 登录成功!");
        RequestMissedFrames();
    }
    UIMessager::Broadcast(UILogicMsgIDDef::NetBattleServerLogin_Succ, rsp);
}

void BattleNetMgr::RequestMissedFrames() {
    const Battle* battle = GetServerBattle();
    if (!battle) return LogUtils::LogError("OnLoginRsp_ConnectFlash battle is null");
    BattleCore::Ins()->OnReStartRequested();
    const auto watch = static_cast<LoginWatchType>(battle->GetLoginWatchType());
    const bool isWatchingDelayed =
        watch == EN_LOGINREWATCHTYPE_START_OVER || watch == EN_LOGINREWATCHTYPE_THREEMIN;
    m_Net.OnBattleRestartReq(isWatchingDelayed ? battle->GetServersCurrentFrame()
                                               : battle->GetCurrentFrame());
}

// --- heartbeats ---

void BattleNetMgr::OnBattleReadyFinished() {
    m_bBattleReadyFinished = true;
    // The timeout drops from 15 to 5 seconds here. Without a fresh start, a silence of 8 seconds
    // that was acceptable a moment ago would at once count as a lost connection.
    m_LastRecvHeartBeatTime = Now();
}

void BattleNetMgr::OnUpdateHeartBeat() {
    constexpr double kHeartBeatInterval = 1, kTimeout = 5, kLongTimeout = 15;
    const Battle* battle = GetServerBattle();
    if (!battle) return;
    // No heartbeats are sent in these states, so the receive time moves along. Otherwise the pause
    // would look like silence of the server.
    if (IsBattleReconnect() || !m_bBattleResLoadFinished || !IsLoginSucc() ||
        battle->IsBattleFinished()) {
        m_LastRecvHeartBeatTime = Now();
        return;
    }
    // This also limits the timeout check below to once per interval.
    if (Now() - m_LastSendHeartBeatTime < kHeartBeatInterval) return;
    m_LastSendHeartBeatTime = Now();
    // The first heartbeat after a reset starts the wait for an answer, as none could have come
    // before it.
    if (m_SendHeartBeatCnt++ == 0) m_LastRecvHeartBeatTime = Now();
    CSHeartBeatReq request;
    request.iClientTime = Milliseconds();
    NetMgr::PacketAndSendBattle(CS_SUB_MSGID_BATTLE_HEARTBEAT_REQ, request);

    const bool isReady =
        m_bBattleReadyFinished && BattleCore::Ins()->GetRunStatus() == BattleCoreRunStatus::NORMAL;
    // The send time was just set to the present, so the difference is the length of the silence.
    // If the last answer came at second 100, the connection counts as lost from second 105 when
    // ready, otherwise from 115.
    if (m_LastSendHeartBeatTime - m_LastRecvHeartBeatTime < (isReady ? kTimeout : kLongTimeout))
        return;
    LogUtils::LogWarning("Battle 心跳检测超时!!");
    m_Net.ProcessBattleSocketError(kHeartBeatLost);
}

void BattleNetMgr::OnBattleCSHeartBeatRsp(const CSHeartBeatRsp& rsp) {
    m_LastRecvHeartBeatTime = Now();
    const double ping = (Milliseconds() - rsp.iClientTime) / 1000.0;
    // A moving average in which the newest value weighs half. From 0, a steady ping of 0.08
    // seconds gives 0.04, 0.06, then 0.07.
    if (BattleExport::GetPVPBattleHandler()) m_AvgPingTime = (m_AvgPingTime + ping) / 2;
}
