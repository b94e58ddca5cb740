#pragma once

#include <span>
#include <string>

#include "battle/protocol/Connection.h"
#include "codec/ResourceMgrExport.h"
#include "engine/Engine.h"
#include "session/UIServersListConfig.h"

/// The options of one start, as given on the command line.
struct CommandLine {
    static const char* const kHelp;

    engine::StartOptions start;
    std::string account;  // player's account; empty: the system user's name
    LanguageDefine language = LanguageDefine::SIM_CHINESE;
    std::string picture;                     // screenshot file; empty: only headless runs save one
    std::vector<ServerIPPort> servers;       // login servers; empty: those of the server list
    std::string versionServer;               // where to look for updates; empty: no update
    std::string scene;                       // a scene to open instead of the game
    int stage = 0;                           // a stage to start at once; 0: none
    std::vector<bool*> switches;             // switches of BattleDebug to turn on
    BattleProtocol::LoginWatchType watch{};  // how to watch other players' battles
    bool profiles = false;                   // record what displaying a battle costs
    bool wantsHelp = false;

    /// What is wrong with the arguments, as a message; empty when they are valid.
    std::string problem;

    /// `systemLanguage` is the system's locale, such as "en_GB.UTF-8", for the default language.
    static CommandLine Parse(std::span<const char* const> arguments,
                             std::string_view systemLanguage = "zh");
};
