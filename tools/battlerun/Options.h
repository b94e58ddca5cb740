#pragma once

#include <optional>
#include <span>
#include <string>

#include "battlerun/BattleRun.h"
#include "battlerun/StageRecord.h"
#include "engine_core/Files.h"

/// The options of the command line.
struct Options {
    static const char* const kHelp;

    StageParams stageParams;
    Shopping shopping = Shopping::Close;
    // File with the player's progress.
    std::string player = engine::Files::DataFolder() + "/../tools/dayrun/free.txt";
    int day = 0;  // of the progress; 0: that of the first attempt at the stage
    int runs = 1;
    int drillUnits = 0;  // 0: a normal battle
    // Files; empty for none.
    std::string recording, dump;
    std::string digests;
    int stateFrame = -1;  // -1 for none

    /// None when an option is unknown or lacks its value.
    static std::optional<Options> Parse(std::span<const char* const> arguments);
};
