#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "battle/Names.h"
#include "foundation/Md5.h"

/// The state of a battle as servers compare it between clients: each sends a digest of it after
/// every frame. It shows that two clients have parted, but later than StateHash would, as it leaves
/// much out.
class BattleCoreDump {
  public:
    /// The state in wire form, and the digest of exactly these bytes. Good until the next call.
    std::span<const uint8_t> Pack(const Battle& battle);
    Md5Digest TakeDigest(const Battle& battle) { return Md5(Pack(battle)); }

    /// Once a frame in networked battles: keeps the state for a while and reports its digest.
    void UpdateDump(Battle* battle);
    /// The server says that the clients differ in this frame: its state goes into a file, with that
    /// of the frame before it.
    void SetBattleOutSyncParam(int frame) { m_OutSyncFrame = frame; }

  private:
    static constexpr int dumpFrameLength = 25;
    static constexpr int kNoFrame = -1;

    struct SynDumpBattleFrameData {
        int iFrame = kNoFrame;
        std::vector<uint8_t> bys;
    };

    void SaveDumpData(const Battle& battle);
    const SynDumpBattleFrameData* GetFrameDataByFrame(int frame) const;

    std::unique_ptr<uint8_t[]> m_Packed;  // large, and a stage needs none: made when first used
    std::array<SynDumpBattleFrameData, dumpFrameLength> m_SynDumpData;
    size_t m_CurFrame = 0;  // where the next state goes
    int m_OutSyncFrame = kNoFrame;
};
