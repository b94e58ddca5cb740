/*
 * Passes commands to the devices of a networked battle. ExecuteCmd runs a command at once in a
 * local battle and otherwise sends its name and arguments as a JSON text in a battle event.
 * ExecuteStringCmd is the receiving end: it checks the setting, reads the text and calls
 * ExecuteLocalCmd. Changes of the time scale are split in the same way but carry only a number.
 */
#include <limits>

#include "app/developer/GMCmd.h"
#include "battle/core/BattleCore.h"
#include "battle/core/BattleEventInput.h"
#include "battle/core/export/BattleExport.h"
#include "engine_core/Clock.h"
#include "engine_core/Json.h"
#include "foundation/LogUtils.h"
#include "tables/GameCoreDataMgr.h"
#include "tables/battle/CombatConstants.h"

// Sends commands to all devices.

using json = engine::Json;

namespace {

json ToJson(const GMArg& argument) {
    return std::visit(
        [](const auto& value) -> json {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::is_same_v<T, GMArgs>) {
                json list = json::array();
                for (const GMArg& part : value) list.push_back(ToJson(part));
                return list;
            } else if constexpr (std::is_same_v<T, std::monostate> || std::is_pointer_v<T>) {
                // A pointer has no meaning on another device, so it is sent as null. FromJson
                // turns that into an empty argument, which a command that needs a team or unit
                // refuses.
                return nullptr;
            } else {
                return value;
            }
        },
        argument.value);
}

GMArg FromJson(const json& value) {
    using Int = std::numeric_limits<int>;
    if (value.is_number_integer()) {
        const auto number = value.get<int64_t>();
        // A number outside the range of int is not cut off but becomes a double: 3000000000 then
        // does not fit an int parameter.
        if (number >= Int::min() && number <= Int::max()) return {static_cast<int>(number)};
    }
    if (value.is_number()) return {value.get<double>()};
    if (value.is_boolean()) return {value.get<bool>()};
    if (value.is_string()) return {value.get<std::string>()};
    if (!value.is_array()) return {};
    GMArgs list;
    for (const json& part : value) list.push_back(FromJson(part));
    return {list};
}

bool AreServerCommandsAllowed() {
    const auto* row = BattleRowOf<ResBattleSettingDescExport>(GMCmd::kServerCommandsSetting);
    // A missing row counts as a refusal.
    return row && row->GetParam(0) > 0;
}

void SetTimeScale(int scalePercent) {
    constexpr float kPercent = 100;
    if (!BattleCore::CurBattle()) return;
    LogUtils::Log("Time scale to: {0}%", scalePercent);
    // 150 gives a factor of 1.5, and a negative value gives 0.
    engine::Clock::SetTimeScale(static_cast<float>(std::max(scalePercent, 0)) / kPercent);
}

void Send(BattleExport& battle, auto order) {
    battle.AddBattleEvent({BattleCore::GetControlBattleTeamType(), std::move(order)});
}

}  // namespace

void GMCmd::ExecuteCmd(std::string_view methodName, const GMArgs& parameters) {
    constexpr size_t kMaxLength = 127;  // size limit of a text in a frame
    BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    if (!battle->IsNetMode()) return ExecuteLocalCmd(methodName, parameters);
    // The arguments are wrapped in one GMArg, so they form an inner list even when there is only
    // one or none: ["RefreshBoss", []].
    const std::string text = engine::JsonText(json{methodName, ToJson({parameters})});
    // Names, quotes and brackets count as well. A text of 127 bytes is sent, and one of 128 is
    // refused.
    if (text.size() > kMaxLength) return LogUtils::LogError("{0} is too long to be sent", text);
    Send(*battle, BattleEventArgs_GmCmd{text});
}

void GMCmd::ExecuteStringCmd(const std::string& jsonCmd) {
    if (!BattleCore::CurBattle() || !AreServerCommandsAllowed()) return;
    const json line = engine::TryToReadJson(jsonCmd);
    if (!line.is_array() || line.size() < 2 || !line[0].is_string() || !line[1].is_array())
        return LogUtils::LogError("ExecuteStringCmd failed! JSON= {0}", jsonCmd);
    // The test above has shown that the second element is an array, so FromJson returns a list and
    // std::get cannot throw. Further elements are ignored.
    ExecuteLocalCmd(line[0].get<std::string>(), std::get<GMArgs>(FromJson(line[1]).value));
}

void GMCmd::TimeScale(int scalePercent) {
    BattleExport* battle = BattleExport::GetInstance();
    if (!battle) return;
    // A replay changes its speed on this device, even in networked mode.
    if (!battle->IsNetMode() || battle->IsReplaysMode()) return SetTimeScale(scalePercent);
    Send(*battle, BattleEventArgs_GmScaleTimeCmd{scalePercent});
}

void GMCmd::TimeScaleLocal(int scalePercent) {
    if (AreServerCommandsAllowed()) SetTimeScale(scalePercent);
}
