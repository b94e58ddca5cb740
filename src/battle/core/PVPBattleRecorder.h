#pragma once

#include <fstream>
#include <memory>
#include <span>
#include <string>

#include "battle/Fwd.h"

/// Records what a battle is built from and the orders of each frame: all that is needed to replay
/// it. What has been written survives a crash.
class PVPBattleRecorder {
  public:
    /// `now` is in seconds since 1970.
    PVPBattleRecorder(std::string_view gameVersion, int64_t now);
    ~PVPBattleRecorder();

    /// Replaces an older recording of this battle. If the file cannot be written, this is logged
    /// and the battle goes on unrecorded.
    void OnInit(const BattleCreateParams& createParam);
    /// Takes the packed notification of one frame. Call it once for each frame, from frame 1 on.
    void SaveBattleFrameData(std::span<const uint8_t> notify);
    /// Call it once the battle is decided. Later calls do nothing.
    void SaveEnder(const Battle& battle);

  private:
    bool SaveHeader();
    void WriteChunk(std::span<const uint8_t> bytes);

    std::fstream m_File;
    std::string m_Path;
    std::unique_ptr<BattleReplaysHeader> m_PVPBattleReplaysHeader;
};
