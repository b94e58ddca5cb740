#pragma once

#include <optional>
#include <span>
#include <string>

#include "standin-server/SimulatedFaults.h"

namespace standin {

/// The options of the command line.
struct Options {
    static const char* const kHelp;

    std::string accounts;  // file; empty: the default one
    std::string folder;    // replaces the persistent folder
    std::string updates;   // folder with newer tables than the installed ones
    int port = 0, world = 1;
    int together = 0, endsAt = 0;
    int lossPercent = 0, maxDelay = 0;  // of the connection to battles
    bool endsWithParent = false;
    SimulatedFaults faults;

    /// None when an option is unknown or lacks its value.
    static std::optional<Options> Parse(std::span<const char* const> arguments);
};

}  // namespace standin
