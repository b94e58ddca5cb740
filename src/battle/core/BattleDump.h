#pragma once

#include <cstdint>
#include <span>

#include "battle/Names.h"
#include "foundation/Md5.h"

/// What a battle tells the server, so that it finds out when two clients have parted. This one
/// tells nothing.
class BattleDump {
  public:
    virtual ~BattleDump() = default;

    virtual void OnInit(Battle* battle) { m_Battle = battle; }
    virtual void OnUnInit() { m_Battle = nullptr; }
    /// The packet whose orders run in this frame.
    virtual void SetNetPacketProto(int /*frame*/, std::span<const uint8_t> /*packet*/) {}
    virtual void SendDumpInfo(int /*frame*/, std::span<const uint8_t> /*dump_Md5*/) {}
    virtual void OutputLastDumpInfoMd5() {}
    /// 16 bytes; none before the first.
    virtual std::span<const uint8_t> GetLastMd5() const { return {}; }

    bool GetServerReplayFlag() const { return m_bServerReplay; }
    void SetServerReplayFlag(bool bServerReplay) { m_bServerReplay = bServerReplay; }

  protected:
    bool m_bServerReplay = false;
    Battle* m_Battle = nullptr;
};

/// That of battles between players.
class PVPBattleDump : public BattleDump {
  public:
    void SetNetPacketProto(int frame, std::span<const uint8_t> packet) override;
    void SendDumpInfo(int frame, std::span<const uint8_t> dump_Md5) override;
    void OutputLastDumpInfoMd5() override;
    std::span<const uint8_t> GetLastMd5() const override;
    int GetLastFrame() const { return m_lastFrame; }
    /// Of the packet whose orders ran in that frame; none when nobody has shown it.
    std::span<const uint8_t> GetProtoMd5() const;

  private:
    static constexpr int kNoFrame = -1;

    int protoFrame = kNoFrame;
    Md5Digest proto_Md5{};
    int m_lastFrame = kNoFrame;
    Md5Digest m_lastMd5{};
};
