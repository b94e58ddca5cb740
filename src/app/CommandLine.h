#pragma once

#include <optional>
#include <span>
#include <string>

#include "codec/ResourceMgrExport.h"
#include "engine/Engine.h"
#include "ui/framework/UIServersListConfig.h"

/// What the person at the keyboard wants of this start.
struct CommandLine {
    static const char* const kHelp;

    engine::StartOptions start;
    LanguageDefine language = LanguageDefine::SIM_CHINESE;
    std::string picture;                 // a file; empty: only where nobody sees a window
    std::optional<ServerIPPort> server;  // none: those of the list
    bool wantsHelp = false;

    /// None when something in it is unknown or has no value.
    static std::optional<CommandLine> Parse(std::span<const char* const> arguments);
};
