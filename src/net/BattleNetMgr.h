#pragma once

#include <cstdint>
#include <string>

#include "battle/protocol/Connection.h"

class NetMgr;

enum class BattleNetConnectStatus : int32_t {
    NONE = 0,
    CONNECTING = 1,         // first attempt
    CONNECT_SUCC = 2,       // the UDP socket is open; the server may still not answer
    CONNECT_RETRY = 3,      // connection lost, reconnecting
    CONNECT_RETRY_END = 4,  // retries failed, battle ended, or login refused
};

enum class BattleNetLoginStatus : int32_t { NONE = 0, LOGINING = 1, LOGIN_SUCC = 2 };

/// Tracks the connection to the battle server and the login on it. Detects a dead connection by
/// heartbeats, reconnects, logs in again, and requests the missed frames. All times are real time,
/// as the connection must stay alive while the game is paused.
class BattleNetMgr {
  public:
    using LoginConnectType = BattleProtocol::LoginConnectType;
    using LoginWatchType = BattleProtocol::LoginWatchType;

    /// The client gives up after this many attempts to reconnect.
    static constexpr int kMaxRetries = 7;

    explicit BattleNetMgr(NetMgr& net) : m_Net(net) {}

    bool IsLoginSucc() const { return m_BattleNetLoginStatus == BattleNetLoginStatus::LOGIN_SUCC; }
    bool IsBattleReconnect() const {
        return m_BattleNetConnectStatus == BattleNetConnectStatus::CONNECT_RETRY;
    }
    BattleNetConnectStatus GetNetConnectStatus() const { return m_BattleNetConnectStatus; }
    int GetBattleReconnectCnt() const { return m_BattleReconnectCnt; }
    const std::string& GetBattleServerIp() const { return m_strBattleGatewayIP; }
    /// Average round-trip time of heartbeats, in seconds.
    double GetPingTime() const { return m_AvgPingTime; }

    /// Called when the battle scene is loaded: heartbeats start.
    void OnBattleLoadResFinished() { m_bBattleResLoadFinished = true; }
    /// Called when the client can answer without delay: shortens the heartbeat timeout.
    void OnBattleReadyFinished();

    /// Reconnects to this address, as after a lost connection, and requests the missed frames.
    void ReconnectTo(std::string host, int port);

    int m_WatchBattle_ServerPlaySpeed = 1;  ///< how fast the server sends frames to this viewer

    // --- called by NetMgr and the message handlers ---
    void OnFixedUpdate();
    void StartConnect(std::string host, int port, LoginConnectType connectType,
                      LoginWatchType watchType);
    void CloseConnect();
    void ConnectSucc(std::string address);
    void ConnectFailed();
    void OnLoginRsp(const BattleProtocol::CSBattleLoginRsp& rsp);
    void OnBattleCSHeartBeatRsp(const BattleProtocol::CSHeartBeatRsp& rsp);

  private:
    void OnReSetAll();
    void ResetHeartBeats();
    void ClearFrames(BattleProtocol::ClearFrameCacheType type);
    void StartLogin(LoginConnectType type);
    void UpdateBattleReLogin();
    void UpdateBattleReConnect();
    void OnUpdateHeartBeat();
    void RequestMissedFrames();

    NetMgr& m_Net;
    std::string m_strBattleGatewayIP;
    int m_iBattleGatewayPort = 0;
    LoginConnectType m_LoginConnectType{};
    LoginWatchType m_LoginWatchType{};
    BattleNetConnectStatus m_BattleNetConnectStatus = BattleNetConnectStatus::NONE;
    BattleNetLoginStatus m_BattleNetLoginStatus = BattleNetLoginStatus::NONE;
    double m_ConnectSuccTime = 0;
    double m_LastBattleReconnectTime = 0;
    int m_BattleReconnectCnt = 0;  // attempts since the connection was lost
    int m_BattleReLoginCnt = 0;    // logins without an answer
    bool m_bBattleResLoadFinished = false;
    bool m_bBattleReadyFinished = false;
    double m_LastSendHeartBeatTime = 0;
    double m_LastRecvHeartBeatTime = 0;
    int m_SendHeartBeatCnt = 0;
    double m_AvgPingTime = 0;
};
