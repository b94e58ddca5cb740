#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "net_messages/LoginFwd.h"

class NetMgr;

enum class LogicNetConnectStatus : int32_t {
    NONE = 0,               // no connection wanted
    CONNECTING = 1,         // first attempt
    CONNECT_SUCC = 2,       // connected
    CONNECT_RETRY = 3,      // connection lost, reconnecting
    CONNECT_RETRY_END = 4,  // all retries failed: the player decides
};

enum class LogicNetLoginStatus : int32_t { NONE = 0, LOGIN_SUCC = 1 };

/// Tracks the connection to the logic server and the login on it. Reconnects and logs in again
/// after a break, and asks the player when that fails.
class LogicNetMgr {
  public:
    explicit LogicNetMgr(NetMgr& net) : m_Net(net) {}

    LogicNetConnectStatus GetLogicNetConnectStatus() const { return m_LogicNetConnectStatus; }
    bool IsLogicNetConnectSucc() const {
        return m_LogicNetConnectStatus == LogicNetConnectStatus::CONNECT_SUCC;
    }
    bool IsLogiceNetLoginSucc() const {
        return m_LogicNetLoginStatus == LogicNetLoginStatus::LOGIN_SUCC;
    }
    /// Increases with every connection: a request sent on one is never answered on the next.
    static int GetLinkNumber() { return m_LinkNumber; }
    const std::string& GetLogicServerIp() const { return m_strLogicGatewayIP; }
    int GetLogicGatewayPort() const { return m_iLogicGatewayPort; }

    /// True when the device has no network, or the last ping took at least half a second.
    bool IsNetworkDelay() const;
    /// True, after showing a tip, when the network is slow or down. Callers then send nothing.
    static bool ShowNetworkDelayTips();

    /// Closes both server connections, shows the player the reason, and then returns to the login
    /// screen.
    void DisconnectWithMessage(std::string why);
    /// Offers to restart the client, which updates it, or to return to the login screen. Waits for
    /// the end of a battle, and asks again after every scene change until the player answers.
    void OfferUpdate(std::string why);
    /// True until the player has answered one of these messages.
    bool HasDisconnectMessage() const { return m_DisconnectMessage.has_value(); }

    // --- called by NetMgr and the message handlers ---
    void OnFixedUpdate();
    void StartConnect(std::string strGatewayIP, int iGatewayPort);
    void CloseConnect();
    void ConnectSucc();
    void ConnectFailed();
    void OnLoginRsp(const proto::S2cLoginRsp& rsp);

  private:
    void UpdateLogicReConnect();
    void Retry();
    void GiveUp();
    void AskPlayer();
    bool IsAskingToRetry();

    NetMgr& m_Net;
    std::string m_strLogicGatewayIP;
    int m_iLogicGatewayPort = 0;
    LogicNetConnectStatus m_LogicNetConnectStatus = LogicNetConnectStatus::NONE;
    LogicNetLoginStatus m_LogicNetLoginStatus = LogicNetLoginStatus::NONE;
    double m_LastLogicReconnectTime = 0;  // time of the last attempt, or of the break
    int m_LogicReconnectCnt = 0;          // attempts since the last login
    bool m_IsRetryDue = false;            // the next attempt starts once the previous one has ended
    static inline int m_LinkNumber = 0;   // not reset when the client restarts within the process
    std::optional<std::string> m_DisconnectMessage;  // every answer ends the connection
    bool m_IsClientOld = false;                      // that message asks for an update
};
