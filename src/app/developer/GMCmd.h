#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "battle/core/BattleNetInterface.h"

struct GMArg;
using GMArgs = std::vector<GMArg>;

/// An argument of a command. Teams and units only work in local commands: they cannot be sent.
struct GMArg {
    std::variant<std::monostate, int, double, bool, std::string, GMArgs, BattleTeam*, BattleActor*,
                 BattleTeamGroupExport*>
        value;
};

/// Developer commands that change a running battle. In networked play a command goes to the server
/// and runs on every device in the same frame.
///
///     GMCmd::ExecuteCmd("AddBuff", {{5001}});
///     GMCmd::ExecuteCmd("EffectTeam", {{2}, {GMArgs{{"LevelUp"}}}});  // the hero of team 2
class GMCmd : public BattleGmInterface {
  public:
    /// Registers these commands with the battle, which then passes on those from a server.
    static void Install();

    static void ExecuteCmd(std::string_view methodName, const GMArgs& parameters);
    /// `scalePercent` is relative to the normal speed.
    static void TimeScale(int scalePercent);
    /// Runs a command on this device only. Ignored between battles; other failures are logged.
    static void ExecuteLocalCmd(std::string_view methodName, const GMArgs& parameters);

    // --- commands from a server. Refused unless the game's own tables, which all devices share,
    // have the setting kServerCommandsSetting above 0 ---
    static constexpr int kServerCommandsSetting = 9001;
    /// Takes a command as JSON: ["AddBuff", [5001]]
    void ExecuteStringCmd(const std::string& jsonCmd) override;
    void TimeScaleLocal(int scalePercent) override;
};
