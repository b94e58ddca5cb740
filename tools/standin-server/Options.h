#pragma once

#include <optional>
#include <span>
#include <string>

#include "standin-server/Faults.h"

namespace standin {

/// What the command line asks for.
struct Options {
    static const char* const kHelp;

    std::string accounts;  // a file; empty: the usual one
    std::string folder;    // in place of the persistent one
    std::string updates;   // a folder with newer tables than the installed ones
    int port = 0, world = 1;
    int together = 0, endsAt = 0;
    int lossPercent = 0, longestDelay = 0;  // of the line to battles
    bool endsWithParent = false;
    Faults faults;

    /// None when something in it is unknown or has no value.
    static std::optional<Options> Parse(std::span<const char* const> arguments);
};

}  // namespace standin
