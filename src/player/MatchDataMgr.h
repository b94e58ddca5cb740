#pragma once

#include <optional>
#include <string_view>

#include "net/messages/Declarations.h"
#include "player/IPlayerData.h"
#include "tables/battle/BattleTypes.h"

/// The way into a stage and out of it again: the server lets the player in, and hears how it went.
class MatchDataMgr : public IPlayerData {
  public:
    using BattleLevelType = MobaResDBMeta::BattleLevelType;

    void OnCreate() override;
    void OnUpdate() override;
    void OnClean() override { m_LobbyTime.reset(); }

    /// `levelId`: the stage or the floor of the abyss; below 0 the last one again. From the login
    /// screen the lobby follows when the stage does not.
    void OnC2sZelvoStartGameReq(int levelId, BattleLevelType type);

    /// Offers to restart, or to go back to the login screen.
    static void ShowErrClientVersionOld(std::string_view reason);

  private:
    void OnS2cZelVoStartGameRsp(const proto::S2cZelvoStartGameRsp& rsp);

    int m_LastReqLevel = 1;
    /// When to stop waiting for a stage on the login screen.
    std::optional<double> m_LobbyTime;
};
