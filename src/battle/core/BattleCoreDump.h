#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "battle/Fwd.h"
#include "foundation/Md5.h"

/// The state of a battle as servers compare it between clients: each client sends a digest of it
/// after every frame. It reveals clients that are out of sync, but later than StateHash would, as
/// it leaves much out.
class BattleCoreDump {
  public:
    /// Returns the state in wire form, valid until the next call. ComputeDigest() hashes these
    /// bytes.
    std::span<const uint8_t> Pack(const Battle& battle);
    Md5Digest ComputeDigest(const Battle& battle) { return Md5(Pack(battle)); }

    /// Call once per frame in networked battles. Keeps the state for a while and sends its digest.
    void UpdateDump(Battle* battle);
    /// Called when the server finds that the clients differ in this frame. Writes the state of this
    /// frame and of the one before it to a file.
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

    std::unique_ptr<uint8_t[]> m_Packed;  // large, and unused in stages: allocated on first use
    std::array<SynDumpBattleFrameData, dumpFrameLength> m_SynDumpData;
    size_t m_CurFrame = 0;  // index for the next state
    int m_OutSyncFrame = kNoFrame;
};
