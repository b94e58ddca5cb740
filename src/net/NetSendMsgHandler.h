#pragma once

#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string_view>

#include "net_messages/LoginFwd.h"

/// Sends the requests that belong to no feature: login, role creation, pings, and some for the
/// battle server. The player data managers send all others.
class NetSendMsgHandler {
  public:
    NetSendMsgHandler();
    ~NetSendMsgHandler();

    /// Logs in with the account in UIMainContext.
    void OnLogicLoginReq();
    /// Logs in again after a lost connection, with the token from the last login.
    void OnLogicReLoginReq();
    void OnLogicCreatePlayerReq(std::string_view accountID, std::string_view token,
                                std::string_view name, int32_t nationID, int32_t gender);
    /// `time`: milliseconds since the client started.
    void OnUpdateLogicPing(int32_t time);
    /// Tells the battle server that this viewer stops watching.
    void OnSendQuitWatch();
    /// Changes how fast the battle server sends frames. Only for viewers, and at most every 1.6 s.
    void OnMotifyPlaySpeed(int speed);
    /// Vote on a teammate's proposal to surrender.
    void OnSurrenderAgree();
    void OnSurrenderRefuse();
    /// The same for windows that viewers see too. For viewers, who have no vote, sends nothing.
    void OnSendAgreeReq();
    void OnSendRefuseReq();

    // --- supported by some servers only; no screen sends these ---
    /// Sends a command with JSON values.
    void SendJsonReq(std::string_view cmd, const nlohmann::json& values);
    void SendGameLog(std::string_view logType, const nlohmann::json& values);
    /// Report the end of a tutorial, and claim the rewards for its battles. Times are in seconds.
    void OnC2sFinishNewGuideReq(int32_t mainGuideID);
    void OnC2sPvc1v1AwardReq(int32_t battleResult, int32_t battleTime, int32_t heroResID);
    void OnC2sMiddleGuideAwardReq(int32_t battleTime);
    void OnC2sRankGuideAwardReq(int32_t battleTime);
    void OnC2sBasicFightGuideAwardReq();

  private:
    /// Kept so that a reconnect reports the language of the login before it.
    const std::unique_ptr<proto::C2sLoginReq> m_LoginReq;
    double m_LastMotifyWatchSpeedReqTime = 0;
};
