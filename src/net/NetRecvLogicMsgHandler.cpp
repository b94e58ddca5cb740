/*
 * Passes the logic server's messages to their listeners and watches the connection with pings.
 * OnMessage() finds the listener by message ID and decodes the data into the type stored when the
 * listener was added. While the player is connected and logged in, a ping goes out every five
 * seconds; if answers stay away too long, NetMgr is told that the connection has failed.
 */
#include "net/NetRecvLogicMsgHandler.h"

#include "engine_core/Clock.h"
#include "foundation/LogUtils.h"
#include "net/LogicNetMgr.h"
#include "net/NetMgr.h"
#include "net/NetSendMsgHandler.h"
#include "net_messages/Account.h"
#include "net_messages/BattleHistory.h"
#include "net_messages/Codec.h"
#include "net_messages/Login.h"
#include "session/UIMainContext.h"
#include "ui_framework/UIManager.h"
#include "ui_framework/messages/Account.h"
#include "ui_framework/messages/UIMessager.h"

using engine::Clock;

namespace {

// Seconds.
constexpr double m_SendPingInterval = 5;
constexpr double m_RunPingTimeOut = 30;
/// The error code for a connection whose pings are not answered.
constexpr int32_t kNoPingReply = 999;

/// Wraps around after 24 days, like the value that the server sends back.
int32_t Milliseconds(double seconds) {
    // The step through int64_t makes the wrap well defined, as a double outside the range of
    // int32_t must not be cast to it directly. 2147484 seconds become 2147484000 and then
    // -2147483296.
    return static_cast<int32_t>(static_cast<int64_t>(seconds * 1000));
}

}  // namespace

// --- listeners ---

void NetRecvLogicMsgHandler::Add(const proto::MessageInfo& info, Handler handler) {
    const bool isNew =
        m_MsgHandlerList.try_emplace(info.id, LogicMsgHandlerBody{&info, std::move(handler)})
            .second;
    // The first listener stays registered, and the new one is dropped.
    if (!isNew) LogUtils::LogError("{0} has a listener already", info.name);
}

void NetRecvLogicMsgHandler::InitMsgHandler() {
    AddListener<&NetRecvLogicMsgHandler::OnPingRsp>(this);
    AddListener<&NetRecvLogicMsgHandler::OnSyncPhysicalStrengthReplyNotify>(this);
    AddListener<&NetRecvLogicMsgHandler::OnBattleResultNotify>(this);
}

void NetRecvLogicMsgHandler::OnMessage(int32_t msgID, std::string_view data) {
    const auto found = m_MsgHandlerList.find(msgID);
    if (found == m_MsgHandlerList.end()) return;
    const auto& [info, func] = found->second;
    if (std::shared_ptr<proto::Message> message = proto::Decode(data, *info))
        func(std::move(message));
    else
        LogUtils::LogError("The logic server sent a damaged {0}", info->name);
}

// --- pings ---

void NetRecvLogicMsgHandler::ResetLogicPingTime() {
    m_PingTime = 0;
    m_PingTimes = 0;
}

void NetRecvLogicMsgHandler::OnReSet() {
    ResetLogicPingTime();
    m_SendPingTime = m_RecvPingTime = Clock::RealTime();
}

void NetRecvLogicMsgHandler::OnUpdateLogicPing() {
    NetMgr& net = *NetMgr::Instance();
    const LogicNetMgr& session = *net.GetLogicNetMgr();
    if (!session.IsLogiceNetLoginSucc() || !session.IsLogicNetConnectSucc()) return;
    const double now = Clock::RealTime();
    if (now - m_SendPingTime >= m_SendPingInterval) {
        m_SendPingTime = now;
        // The wait for answers starts with the first ping, not with the connection. After
        // connecting at 100 s and logging in at 140 s, the timeout would otherwise strike at once;
        // this way it falls at 170 s.
        if (++m_PingTimes == 1) m_RecvPingTime = now;
        net.GetSendMsgHandler()->OnUpdateLogicPing(Milliseconds(now));
    }
    if (m_PingTimes > 0 && now - m_RecvPingTime >= m_RunPingTimeOut)
        net.ProcessLogicSocketError(kNoPingReply);
}

void NetRecvLogicMsgHandler::OnPingRsp(const proto::S2cPingRsp& rsp) {
    m_RecvPingTime = Clock::RealTime();
    // The server returns the time stamp of the ping: sent at 12000 and answered at 12080 gives 80
    // ms.
    m_PingTime = Milliseconds(m_RecvPingTime) - rsp.PingTime;
}

// --- other messages ---

void NetRecvLogicMsgHandler::OnSyncPhysicalStrengthReplyNotify(
    const proto::S2cPhysicalStrengthReplyNotify& notify) {
    UIMainContext::curVigorNextRestoreTime = notify.physical_strength_time;
    UIManager::PostMessage(UIMsgIDDef::ON_FRESH_PLAYER_VIGOR);
}

void NetRecvLogicMsgHandler::OnBattleResultNotify(const proto::S2cBattleResultNotify& notify) {
    UI::UIMessager::Broadcast(UILogicMsgIDDef::NetBattleResultNotify, notify);
}
