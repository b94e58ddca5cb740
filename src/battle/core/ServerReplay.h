#pragma once

#include <cstdint>
#include <span>
#include <string>

#include "battle/core/BattleCore.h"

// For a server's checker, which computes a battle between players again.

/// What it tells the servers that asked it to. The checker installs its link to them; without one
/// nothing is sent, and each operation answers false.
class ServerReplayNetInterface {
  public:
    /// Null takes the link off.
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

/// Runs a PVPMobaServerReplayBattle. The checker hands over each frame with its orders, and counts
/// the time in seconds of its own.
class ServerReplayBattleCore : public BattleCore {
  public:
    /// One frame. Whatever goes wrong in it, the checker goes on.
    void ServerReplayUpdate(int nGcRoomID, CSBattleFrameEventNotify* notify, int now);
    /// Whether the battle has waited for a frame for over a minute. Looks every ten minutes only.
    bool CheckFrameTimeout(int now);
    BattleExport* GetBattle() const;
    void DelBattle(int nGcRoomID);

  private:
    int m_nLastCheckTime = 0;
};
