#pragma once

#include <optional>
#include <span>
#include <string>

#include "battlerun/BattleRun.h"
#include "battlerun/StageRecord.h"
#include "engine_core/Files.h"

/// What the command line asks for.
struct Options {
    static const char* const kHelp;

    StageChoice choice;
    Shopping shopping = Shopping::Close;
    // File with what he has raised.
    std::string player = engine::Files::DataFolder() + "/../tools/dayrun/free.txt";
    int day = 0;  // 0 for his first try
    int runs = 1;
    int drilled = 0;  // units
    // Files; empty for none.
    std::string recording, dump;
    std::string digests;
    int stateFrame = -1;  // -1 for none

    /// None when something in it is unknown or has no value.
    static std::optional<Options> Parse(std::span<const char* const> arguments);
};
