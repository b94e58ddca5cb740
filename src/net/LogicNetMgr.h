#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "net_messages/LoginNames.h"

class NetMgr;

enum class LogicNetConnectStatus : int32_t {
    NONE = 0,               // no link is wanted
    CONNECTING = 1,         // for the first time
    CONNECT_SUCC = 2,       // the link is up
    CONNECT_RETRY = 3,      // it broke, and is being built again
    CONNECT_RETRY_END = 4,  // in vain: the player decides
};

enum class LogicNetLoginStatus : int32_t { NONE = 0, LOGIN_SUCC = 1 };

/// What has become of the link to the logic server, and of the login on it. Builds a broken link
/// again, logs in again, and asks the player when that fails.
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
    /// Counts them: what was sent over one is never answered over the next.
    static int GetLinkNumber() { return m_LinkNumber; }
    const std::string& GetLogicServerIp() const { return m_strLogicGatewayIP; }
    int GetLogicGatewayPort() const { return m_iLogicGatewayPort; }

    /// The device has no network, or the last ping took half a second.
    bool IsNetworkDelay() const;
    /// Whether it is so, or there is no link at all. Then a tip tells the player: ask nothing.
    static bool ShowNetworkDelayTips();

    /// Ends both links, and leads to the login screen once the player has read why. Where his
    /// client is too old he may also start it anew, which brings it up to date.
    void SendAway(std::string why, bool isClientOld = false);
    /// He has not answered yet.
    bool IsSentAway() const { return m_WhySentAway.has_value(); }

    // --- told by those who own and read the link ---
    void OnFixedUpdate();
    void StartConnect(std::string strGatewayIP, int iGatewayPort);
    void CloseConnect();
    void ConnectSucc();
    void ConnectFailed();
    void OnLoginRsp(const proto::S2cLoginRsp& rsp);

  private:
    void Retry();
    void GiveUp();
    void AskPlayer();
    bool IsAskingToRetry();

    NetMgr& m_Net;
    std::string m_strLogicGatewayIP;
    int m_iLogicGatewayPort = 0;
    LogicNetConnectStatus m_LogicNetConnectStatus = LogicNetConnectStatus::NONE;
    LogicNetLoginStatus m_LogicNetLoginStatus = LogicNetLoginStatus::NONE;
    double m_LastLogicReconnectTime = 0;  // of the last try, or of the break
    int m_LogicReconnectCnt = 0;          // tries since the last login
    static inline int m_LinkNumber = 0;   // goes on where a client begins anew
    std::optional<std::string> m_WhySentAway;
    bool m_IsClientOld = false;
};
