#pragma once

#include <memory>

#include "battle/core/BattleNetInterface.h"

/// Sends a networked battle's orders and reports to the battle server. Orders have no local effect:
/// they are carried out when the server sends them back in a frame.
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
    /// Texts longer than 127 bytes are refused, with a line in the log.
    void OnShortSignalEvent(int eventId, const std::string& text, const std::string& icon,
                            const LogicVector3& pos, bool isReply) override;
    void SendDumpInfo(int frame, std::span<const uint8_t> dumpMd5,
                      std::span<const uint8_t> protoMd5) override;

  private:
    /// Prepares the order to be filled in. Its data may still contain values of an earlier order.
    CSFrameCmdData& Begin(BattleTeamType teamType, int objId, CSBattleFrameEventType type);
    void Send() const;

    const std::unique_ptr<CSFrameCmdReq> m_stFrameCmdReq;
};
