#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "battle/core/BattleCore.h"

// For a server's checker, which recomputes battles between players.

/// Sends the checker's results to the servers that asked for them. The checker installs its link to
/// them; without a link nothing is sent, and each function returns false.
class ServerReplayNetInterface {
  public:
    /// Null removes the link.
    static void Install(ServerReplayNetInterface* link);
    static ServerReplayNetInterface& Instance();

    virtual ~ServerReplayNetInterface() = default;
    virtual bool DoPingReq(int /*time*/) { return false; }
    virtual bool DoSendApplyBattle(int /*nGcRoomID*/, int /*nBsRoomID*/,
                                   const std::string& /*sDebugVersion*/, int /*nCurrFrame*/) {
        return false;
    }
    virtual bool DoSendFrameMd5(int /*nGcRoomID*/, int /*nBsRoomID*/, int /*frame*/,
                                std::span<const uint8_t> /*md5*/,
                                std::span<const uint8_t> /*protoMd5*/) {
        return false;
    }
    virtual bool DoSendGameEndResult(int /*frame*/, int /*nGcRoomID*/, int /*nBsRoomID*/,
                                     const CSStatisticsBattle& /*statistics*/,
                                     std::span<const uint8_t> /*lastMd5*/) {
        return false;
    }
};

/// Runs a PVPMobaServerReplayBattle. The checker passes each frame with its orders, and its own
/// time in seconds.
class ServerReplayBattleCore : public BattleCore {
  public:
    /// Runs one frame. Exceptions are logged, so that the checker goes on.
    void ServerReplayUpdate(int nGcRoomID, CSBattleFrameEventNotify* notify, int now);
    /// True when the battle has waited for a frame for over a minute. Checks every ten minutes.
    bool CheckFrameTimeout(int now);
    BattleExport* GetBattle() const;
    void DelBattle(int nGcRoomID);

  private:
    int m_nLastCheckTime = 0;
};
