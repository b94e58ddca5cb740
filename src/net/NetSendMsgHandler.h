#pragma once

#include <cstdint>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string_view>

#include "net_messages/LoginNames.h"

/// The requests that belong to no feature: logging in, making a role, and keeping the link alive.
/// The others are sent by the managers of player data.
class NetSendMsgHandler {
  public:
    NetSendMsgHandler();
    ~NetSendMsgHandler();

    /// With the account of UIMainContext.
    void OnLogicLoginReq();
    /// After a lost link, with the token that the server gave at the last login.
    void OnLogicReLoginReq();
    void OnLogicCreatePlayerReq(std::string_view accountID, std::string_view token,
                                std::string_view name, int32_t nationID, int32_t gender);
    /// `time`: milliseconds since the client started.
    void OnUpdateLogicPing(int32_t time);
    /// Tells the battle server that this player has seen enough.
    void OnSendQuitWatch();
    /// Asks it for other frames a second; for viewers, and not again within 1.6 s.
    void OnMotifyPlaySpeed(int speed);
    /// What this player makes of it when one of his side wants to give up.
    void OnSurrenderAgree();
    void OnSurrenderRefuse();
    /// The same, from windows that viewers see too: they have no vote.
    void OnSendAgreeReq();
    void OnSendRefuseReq();

    // --- what only some servers understand; no screen asks for it ---
    /// A command with values as JSON.
    void SendJsonReq(std::string_view cmd, const nlohmann::json& values);
    void SendGameLog(std::string_view logType, const nlohmann::json& values);
    /// The end of a lesson, and the rewards for its battles. Times are seconds.
    void OnC2sFinishNewGuideReq(int32_t mainGuideID);
    void OnC2sPvc1v1AwardReq(int32_t battleResult, int32_t battleTime, int32_t heroResID);
    void OnC2sMiddleGuideAwardReq(int32_t battleTime);
    void OnC2sRankGuideAwardReq(int32_t battleTime);
    void OnC2sBasicFightGuideAwardReq();

  private:
    /// Kept: a login after a lost link names the language of the one before.
    const std::unique_ptr<proto::C2sLoginReq> m_LoginReq;
    double m_LastMotifyWatchSpeedReqTime = 0;
};
