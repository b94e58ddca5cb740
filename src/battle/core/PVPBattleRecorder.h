#pragma once

#include <fstream>
#include <memory>
#include <span>
#include <string>

#include "battle/Names.h"

/// Writes down what a battle is built from and the orders of each frame: all that it takes to fight
/// it again. Whatever has been written survives a crash.
class PVPBattleRecorder {
  public:
    /// `now` in seconds since 1970.
    PVPBattleRecorder(std::string_view gameVersion, int64_t now);
    ~PVPBattleRecorder();

    /// In place of an older recording of this battle. What cannot be written is logged, and the
    /// battle goes on without.
    void OnInit(const BattleCreateParams& createParam);
    /// The packed notification of one frame: exactly one for each, from frame 1 on.
    void SaveBattleFrameData(std::span<const uint8_t> notify);
    /// Once the battle is decided. Later calls do nothing.
    void SaveEnder(const Battle& battle);

  private:
    bool SaveHeader();
    void SavePart(std::span<const uint8_t> bytes);

    std::fstream m_File;
    std::string m_Path;
    std::unique_ptr<BattleReplaysHeader> m_PVPBattleReplaysHeader;
};
