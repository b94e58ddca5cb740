#pragma once

#include <cstdint>
#include <memory>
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

/// The client's links to its servers. Owns the sockets and everything that speaks through them; all
/// of it runs on the main thread, within OnFixedUpdate().
///
///     proto::C2sFetchShopListReq request;
///     request.shop_sheet = sheet;
///     NetMgr::PacketAndSendLogic(request);
///
/// What comes back is told to whoever listens at GetNetRecvLogicMsgHandler(). Whatever costs or
/// brings something is asked for through Requests (player/Requests.h), which calls this.
class NetMgr {
  public:
    NetMgr();
    ~NetMgr();

    /// None before OnCreate() and after OnDestory().
    static NetMgr* Instance() { return m_instance; }

    void OnCreate() { m_instance = this; }
    /// Once the assets of the start are loaded.
    void OnInit();
    /// Reads what has arrived and calls its handlers; keeps the link alive, or tries to get it
    /// back.
    void OnFixedUpdate();
    void OnDestory() { m_instance = nullptr; }

    /// To the logic server. The request may be changed and sent again at once. Without a link it is
    /// lost.
    template <class T>
    static void PacketAndSendLogic(const T& request) {
        if (m_instance) m_instance->SendLogic(request, T::Info, true);
    }
    /// The same for what nobody answers, so that the player isn't made to wait.
    template <class T>
    static void TellLogic(const T& report) {
        if (m_instance) m_instance->SendLogic(report, T::Info, false);
    }

    /// Begins anew, whatever became of the link before: UIMsgIDDef::NetConnectLogic_Succ follows,
    /// or NetLogic_NetError.
    void ConnectLogicServers(const std::string& strGatewayIP, int iGatewayPort);
    /// To the same server, and into the same login.
    void ReconnectLogicServers();
    /// May be called by whoever is called from here.
    void CloseLogicConnect();
    /// The link is of no use any more. One that was up is built again.
    void ProcessLogicSocketError(int32_t iErrorCode);

    // --- the battle server ---
    using BattleMsgID = BattleProtocol::CS_SUB_MSGID_BATTLESVR;
    /// A record of the battle protocol. Without a link it is lost.
    template <class T>
    static void PacketAndSendBattle(BattleMsgID msgId, const T& request) {
        if (m_instance) m_instance->SendBattle(msgId, {T::Info, const_cast<T*>(&request)});
    }
    /// The same, compressed, for servers that take it.
    template <class T>
    static void PacketAndSendBattleLzo(BattleMsgID msgId, const T& request) {
        if (m_instance) m_instance->SendBattleLzo(msgId, {T::Info, const_cast<T*>(&request)});
    }
    /// The login follows at once, and then UILogicMsgIDDef::NetBattleServerLogin_Succ.
    void ConnectBattleServers(const std::string& host, int port,
                              BattleProtocol::LoginConnectType connectType,
                              BattleProtocol::LoginWatchType watchType);
    void CloseBattleServers();
    void ProcessBattleSocketError(int32_t iErrorCode);
    /// Asks for the frames after this one.
    void OnBattleRestartReq(int lastFrame);
    BattleNetMgr* GetBattleNetMgr() const { return m_BattleNetMgr.get(); }

    /// Where the last link led.
    const std::string& GetLogicServerlp() const;
    int GetLogicGatewayPort() const;

    NetSendMsgHandler* GetSendMsgHandler() const { return m_SendMsgHandler.get(); }
    NetRecvLogicMsgHandler* GetNetRecvLogicMsgHandler() const {
        return m_NetRecvLogicMsgHandler.get();
    }
    LogicNetMgr* GetLogicNetMgr() const { return m_LogicNetMgr.get(); }

  private:
    void SendLogic(const proto::Message& request, const proto::MessageInfo& info, bool bWait);
    void ConnectLogicGatewaySucc();
    void PraseRecvLogicData(std::string_view packet);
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
