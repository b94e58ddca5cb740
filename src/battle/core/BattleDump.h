#pragma once

#include <cstdint>
#include <string>

#include "battle/Names.h"

/// Where a battle leaves what a server needs to find out when two clients parted. This one leaves
/// nothing.
class BattleDump {
  public:
    virtual ~BattleDump() = default;

    virtual void OnInit(Battle* battle) { m_Battle = battle; }
    virtual void OnUnInit() { m_Battle = nullptr; }
    virtual void SetNetPacketProto(int /*frame*/, const uint8_t* /*buff*/, int /*usedSize*/,
                                   int /*offset*/) {}
    virtual void SendDumpInfo(int /*frame*/, const std::string& /*dump_Md5*/) {}
    virtual void OutputLastDumpInfoMd5() {}
    /// 16 bytes; empty for none.
    virtual std::string GetLastMd5() const { return {}; }

    bool GetServerReplayFlag() const { return m_bServerReplay; }
    void SetServerReplayFlag(bool bServerReplay) { m_bServerReplay = bServerReplay; }

  protected:
    bool m_bServerReplay = false;
    Battle* m_Battle = nullptr;
};
