#pragma once

#include <span>
#include <string>

#include "battle/Fwd.h"
#include "battle/actors/orders/BattleActorEventInput.h"

/// Sends the messages of a networked battle. The client installs its link to the battle server;
/// without a link nothing is sent.
class BattleNetInterface {
  public:
    /// Null removes the link.
    static void Install(BattleNetInterface* link);
    static BattleNetInterface& Instance();

    virtual ~BattleNetInterface() = default;
    /// Send an order of the player to the battle or a unit. It comes back in a frame of the server.
    virtual void OnFrameCmdBattle(const BattleEventInput& /*input*/) {}
    virtual void OnFrameCmdActor(BattleTeamType /*teamType*/, int /*objId*/,
                                 const BattleActorEventInput& /*input*/) {}
    virtual void OnFetchFrameDataReq(bool /*finished*/) {}
    virtual void OnBattleFinishReq(int /*frame*/, const CSStatisticsBattle& /*statistics*/,
                                   std::span<const uint8_t> /*dumpMd5*/) {}
    virtual void OnMinimapEvent(CSMiniMapEvent /*event*/, const LogicVector3& /*pos*/,
                                bool /*isReply*/, uint8_t /*replyCode*/, bool /*showEffect*/) {}
    virtual void OnShortSignalEvent(int /*eventId*/, const std::string& /*text*/,
                                    const std::string& /*icon*/, const LogicVector3& /*pos*/,
                                    bool /*isReply*/) {}
    virtual void SendDumpInfo(int /*frame*/, std::span<const uint8_t> /*dumpMd5*/,
                              std::span<const uint8_t> /*protoMd5*/) {}
};

/// Runs developer commands in a battle. The client installs it, and ignores unknown commands.
class BattleGmInterface {
  public:
    static void Install(BattleGmInterface* commands);
    static BattleGmInterface& Instance();

    virtual ~BattleGmInterface() = default;
    virtual void ExecuteStringCmd(const std::string& /*cmd*/) {}
    virtual void TimeScaleLocal(int /*scalePercent*/) {}
};
