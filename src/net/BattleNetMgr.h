#pragma once

#include <cstdint>
#include <string>

#include "battle/protocol/Connection.h"

class NetMgr;

enum class BattleNetConnectStatus : int32_t {
    NONE = 0,
    CONNECTING = 1,         // for the first time
    CONNECT_SUCC = 2,       // there is a socket: whether anybody answers is another matter
    CONNECT_RETRY = 3,      // it broke, and is being built again
    CONNECT_RETRY_END = 4,  // in vain, or the battle has ended
};

enum class BattleNetLoginStatus : int32_t { NONE = 0, LOGINING = 1, LOGIN_SUCC = 2 };

/// What has become of the link to the battle server, and of the login on it. Notices by heartbeats
/// that nobody is there any more, logs in again, and asks for the frames that were missed. All
/// times are real ones: the link outlasts a game that stands still.
class BattleNetMgr {
  public:
    using LoginConnectType = BattleProtocol::LoginConnectType;
    using LoginWatchType = BattleProtocol::LoginWatchType;

    explicit BattleNetMgr(NetMgr& net) : m_Net(net) {}

    bool IsLoginSucc() const { return m_BattleNetLoginStatus == BattleNetLoginStatus::LOGIN_SUCC; }
    bool IsBattleReconnect() const {
        return m_BattleNetConnectStatus == BattleNetConnectStatus::CONNECT_RETRY;
    }
    BattleNetConnectStatus GetNetConnectStatus() const { return m_BattleNetConnectStatus; }
    int GetBattleReconnectCnt() const { return m_BattleReconnectCnt; }
    const std::string& GetBattleServerIp() const { return m_strBattleGatewayIP; }
    /// Seconds that a heartbeat takes, there and back.
    double GetPingTime() const { return m_AvgPingTime; }

    /// The scene is there: heartbeats begin.
    void OnBattleLoadResFinished() { m_bBattleResLoadFinished = true; }
    /// Nothing keeps the client from answering at once any more.
    void OnBattleReadyFinished();

    /// As after a break of the link: what is missed meanwhile comes later.
    void ComeBack(std::string host, int port);

    int m_WatchBattle_ServerPlaySpeed = 1;  ///< as the server lets this viewer watch

    // --- told by those who own and read the link ---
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
    void AskForMissedFrames();

    NetMgr& m_Net;
    std::string m_strBattleGatewayIP;
    int m_iBattleGatewayPort = 0;
    LoginConnectType m_LoginConnectType{};
    LoginWatchType m_LoginWatchType{};
    BattleNetConnectStatus m_BattleNetConnectStatus = BattleNetConnectStatus::NONE;
    BattleNetLoginStatus m_BattleNetLoginStatus = BattleNetLoginStatus::NONE;
    double m_ConnectSuccTime = 0;
    double m_LastBattleReconnectTime = 0;
    int m_BattleReconnectCnt = 0;  // tries since the break
    int m_BattleReLoginCnt = 0;    // logins that nobody answered
    bool m_bBattleResLoadFinished = false;
    bool m_bBattleReadyFinished = false;
    double m_LastSendHeartBeatTime = 0;
    double m_LastRecvHeartBeatTime = 0;
    int m_SendHeartBeatCnt = 0;
    double m_AvgPingTime = 0;
};
