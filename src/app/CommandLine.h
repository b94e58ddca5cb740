#pragma once

#include <span>
#include <string>

#include "battle/protocol/Connection.h"
#include "codec/ResourceMgrExport.h"
#include "engine/Engine.h"
#include "session/UIServersListConfig.h"

/// What the person at the keyboard wants of this start.
struct CommandLine {
    static const char* const kHelp;

    engine::StartOptions start;
    std::string account;  // who plays; empty: the system's user
    LanguageDefine language = LanguageDefine::SIM_CHINESE;
    std::string picture;                     // a file; empty: only where nobody sees a window
    std::vector<ServerIPPort> servers;       // none: those of the list
    std::string versionServer;               // empty: plays with what was installed
    std::string scene;                       // in place of the game
    int stage = 0;                           // straight into this one
    std::vector<bool*> switches;             // of BattleDebug, to be switched on
    BattleProtocol::LoginWatchType watch{};  // how he watches battles of others
    bool profiles = false;                   // what showing a battle costs
    bool wantsHelp = false;

    /// What cannot be understood, in words; empty when all is well.
    std::string problem;

    /// `systemLanguage` is that of the device, such as "en_GB.UTF-8", for who names none.
    static CommandLine Parse(std::span<const char* const> arguments,
                             std::string_view systemLanguage = {});
};
