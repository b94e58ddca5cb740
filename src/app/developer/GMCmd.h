#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "battle/core/BattleNetInterface.h"

struct GMArg;
using GMArgs = std::vector<GMArg>;

/// What a command is given. Teams and units are no text: they cannot be sent, only found.
struct GMArg {
    std::variant<std::monostate, int, double, bool, std::string, GMArgs, BattleTeam*, BattleActor*,
                 BattleTeamGroupExport*>
        value;
};

/// What developers may do to a running battle, by the names of its commands. In networked play a
/// command goes to the server and runs on every device in the same frame.
///
///     GMCmd::ExecuteCmd("AddBuff", {{5001}});
///     GMCmd::ExecuteCmd("EffectTeam", {{2}, {GMArgs{{"LevelUp"}}}});  // the hero of team 2
class GMCmd : public BattleGmInterface {
  public:
    /// From here on the battle hands over what it is sent.
    static void Install();

    static void ExecuteCmd(std::string_view methodName, const GMArgs& parameters);
    /// Percent of the usual speed.
    static void TimeScale(int scalePercent);
    /// Says in the log why it does not run.
    static void ExecuteLocalCmd(std::string_view methodName, const GMArgs& parameters);

    // --- from a server. Refused unless the game's own tables, which all devices share, have the
    // setting kSettingOfServers above 0 ---
    static constexpr int kSettingOfServers = 9001;
    /// ["AddBuff", [5001]]
    void ExecuteStringCmd(const std::string& jsonCmd) override;
    void TimeScaleLocal(int scalePercent) override;
};
