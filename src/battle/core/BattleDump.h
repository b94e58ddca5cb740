#pragma once

#include <cstdint>
#include <span>

#include "battle/Fwd.h"
#include "foundation/Md5.h"

/// Reports the state of a battle to the server, which finds out when clients are out of sync. This
/// base class reports nothing.
class BattleDump {
  public:
    virtual ~BattleDump() = default;

    virtual void OnInit(Battle* battle) { m_Battle = battle; }
    virtual void OnUnInit() { m_Battle = nullptr; }
    /// Called with the packet whose orders run in this frame.
    virtual void SetNetPacketProto(int /*frame*/, std::span<const uint8_t> /*packet*/) {}
    virtual void SendDumpInfo(int /*frame*/, std::span<const uint8_t> /*dump_Md5*/) {}
    virtual void OutputLastDumpInfoMd5() {}
    /// Returns the digest of the last state; empty when none is reported.
    virtual std::span<const uint8_t> GetLastMd5() const { return {}; }

    bool GetServerReplayFlag() const { return m_bServerReplay; }
    void SetServerReplayFlag(bool bServerReplay) { m_bServerReplay = bServerReplay; }

  protected:
    bool m_bServerReplay = false;
    Battle* m_Battle = nullptr;
};

/// Reports the state of battles between players.
class PVPBattleDump : public BattleDump {
  public:
    void SetNetPacketProto(int frame, std::span<const uint8_t> packet) override;
    void SendDumpInfo(int frame, std::span<const uint8_t> dump_Md5) override;
    void OutputLastDumpInfoMd5() override;
    /// 16 bytes; all 0, for frame 0, before the first report.
    std::span<const uint8_t> GetLastMd5() const override { return m_lastMd5; }
    int GetLastFrame() const { return m_lastFrame; }
    /// Returns the digest of the packet whose orders ran in the last reported frame; empty when it
    /// is unknown.
    std::span<const uint8_t> GetProtoMd5() const;

  private:
    int protoFrame = -1;  // no packet yet
    Md5Digest proto_Md5{};
    int m_lastFrame = 0;
    Md5Digest m_lastMd5{};
};
