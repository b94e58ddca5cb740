#pragma once

#include <memory>

#include "battle/core/BattleNetInterface.h"

/// Sends what a networked battle wants to the battle server. Nothing that the player orders happens
/// here: it comes back in a frame of the server.
class BattleNetImport : public BattleNetInterface {
  public:
    BattleNetImport();
    ~BattleNetImport() override;

    void OnFrameCmdBattle(const BattleEventInput& input) override;
    void OnFrameCmdActor(BattleTeamType teamType, int objId,
                         const BattleActorEventInput& input) override;
    void OnFetchFrameDataReq(bool finished) override;
    void OnBattleFinishReq(int frame, const CSStatisticsBattle& statistics,
                           std::span<const uint8_t> dumpMd5) override;
    void OnMinimapEvent(CSMiniMapEvent event, const LogicVector3& pos, bool isReply,
                        uint8_t replyCode, bool showEffect) override;
    /// Refused, with a line in the log, when a text has more than 127 bytes.
    void OnShortSignalEvent(int eventId, const std::string& text, const std::string& icon,
                            const LogicVector3& pos, bool isReply) override;
    void SendDumpInfo(int frame, std::span<const uint8_t> dumpMd5,
                      std::span<const uint8_t> protoMd5) override;

  private:
    /// Makes room for its data, which may hold what an earlier order left.
    CSFrameCmdData& Begin(BattleTeamType teamType, int objId, CSBattleFrameEventType type);
    void Send() const;

    const std::unique_ptr<CSFrameCmdReq> m_stFrameCmdReq;
};
