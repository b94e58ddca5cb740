#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "battle/protocol/MessageIds.h"
#include "codec/Record.h"
#include "net_link/DravelServerHandler.h"
#include "net_link/UdpSocket.h"
#include "net_messages/MessageInfo.h"

class BattleNetMgr;
class LogicNetMgr;
class NetRecvLogicMsgHandler;
class NetSendMsgHandler;

namespace BattleProtocol {
enum class LoginConnectType : int32_t;
enum class LoginWatchType : int32_t;
}  // namespace BattleProtocol

/// Manages the client's connections to its servers. Owns the sockets and everything that uses them.
/// Use it only on the main thread. Messages from the servers arrive within OnFixedUpdate().
///
///     proto::C2sFetchShopListReq request;
///     request.shop_sheet = sheet;
///     NetMgr::PacketAndSendLogic(request);
///
/// Answers go to the listeners registered at GetNetRecvLogicMsgHandler(). Requests that cost or
/// bring something must be sent through Requests (player/Requests.h), which calls this class.
class NetMgr {
  public:
    NetMgr();
    ~NetMgr();

    /// Null before OnCreate() and after OnDestory().
    static NetMgr* Instance() { return m_instance; }

    void OnCreate() { m_instance = this; }
    /// Called once the start-up assets are loaded.
    void OnInit();
    /// Receives messages and calls their handlers; sends pings and reconnects when necessary.
    void OnFixedUpdate();
    void OnDestory() { m_instance = nullptr; }

    /// Sends a request to the logic server. `request` may be reused immediately. The request is
    /// lost when there is no connection.
    template <class T>
    static void PacketAndSendLogic(const T& request) {
        if (m_instance) m_instance->SendLogic(request, T::Info, true);
    }
    /// Like PacketAndSendLogic(), for messages without an answer: shows no waiting indicator.
    template <class T>
    static void SendLogicInBackground(const T& report) {
        if (m_instance) m_instance->SendLogic(report, T::Info, false);
    }

    /// Opens a new connection, replacing any earlier one. Posts UIMsgIDDef::NetConnectLogic_Succ or
    /// NetLogic_NetError.
    void ConnectLogicServers(const std::string& strGatewayIP, int iGatewayPort);
    /// Connects to the same server again and resumes the login.
    void ReconnectLogicServers();
    /// True until the connection is established or has failed.
    bool IsConnectingLogicServer() const { return m_stLogicConnHandler.IsConnecting(); }
    /// May be called from within network callbacks.
    void CloseLogicConnect();
    /// Closes a broken connection. Reconnects if it had been established.
    void ProcessLogicSocketError(int32_t iErrorCode);

    // --- the battle server ---
    using BattleMsgID = BattleProtocol::CS_SUB_MSGID_BATTLESVR;
    /// Sends a record of the battle protocol. It is lost when there is no connection.
    template <class T>
    static void PacketAndSendBattle(BattleMsgID msgId, const T& request) {
        if (m_instance) m_instance->SendBattle(msgId, {T::Info, const_cast<T*>(&request)});
    }
    /// The same with compression, for servers that support it.
    template <class T>
    static void PacketAndSendBattleLzo(BattleMsgID msgId, const T& request) {
        if (m_instance) m_instance->SendBattleLzo(msgId, {T::Info, const_cast<T*>(&request)});
    }
    /// Connects and logs in. UILogicMsgIDDef::NetBattleServerLogin_Succ follows on success.
    void ConnectBattleServers(const std::string& host, int port,
                              BattleProtocol::LoginConnectType connectType,
                              BattleProtocol::LoginWatchType watchType);
    /// True while the host name of the battle server is being resolved.
    bool IsResolvingBattleServer() const { return m_stBattleConnHandler.IsResolving(); }
    void CloseBattleServers();
    void ProcessBattleSocketError(int32_t iErrorCode);
    /// Requests the frames after `lastFrame`.
    void OnBattleRestartReq(int lastFrame);
    BattleNetMgr* GetBattleNetMgr() const { return m_BattleNetMgr.get(); }

    /// The address of the latest connection.
    const std::string& GetLogicServerlp() const;
    int GetLogicGatewayPort() const;

    NetSendMsgHandler* GetSendMsgHandler() const { return m_SendMsgHandler.get(); }
    NetRecvLogicMsgHandler* GetNetRecvLogicMsgHandler() const {
        return m_NetRecvLogicMsgHandler.get();
    }
    LogicNetMgr* GetLogicNetMgr() const { return m_LogicNetMgr.get(); }

  private:
    static constexpr size_t kMaxRequestSize = 32768;
    static constexpr size_t kMsgIdSize = sizeof(uint16_t);

    void SendLogic(const proto::Message& request, const proto::MessageInfo& info, bool bWait);
    void ConnectLogicGatewaySucc();
    void PraseRecvLogicData(std::string_view packet);
    /// Writes the message type and the record into `packet`. Returns an empty span, with a line in
    /// the log, when the record cannot be packed.
    static Kcp::Bytes Pack(std::span<uint8_t> packet, BattleMsgID msgId,
                           const VornRecordInterface& request, std::string_view failure);
    void SendBattle(BattleMsgID msgId, const VornRecordInterface& request);
    void SendBattleLzo(BattleMsgID msgId, const VornRecordInterface& request);
    void ConnectBattleGatewaySucc();
    void PraseRecvPackage(Kcp::Bytes message);

    static inline NetMgr* m_instance = nullptr;

    const std::unique_ptr<NetSendMsgHandler> m_SendMsgHandler;
    const std::unique_ptr<NetRecvLogicMsgHandler> m_NetRecvLogicMsgHandler;
    const std::unique_ptr<LogicNetMgr> m_LogicNetMgr;
    const std::unique_ptr<BattleNetMgr> m_BattleNetMgr;
    DravelServerHandler m_stLogicConnHandler;
    TUdpServerHandler m_stBattleConnHandler;
};
