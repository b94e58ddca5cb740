/*
 * Turns a ServerData into JSON text for the database and back. The macros let the JSON library
 * convert the nested structs, while ToText and FromText list the remaining fields by hand, so a
 * new field needs a line in both. Many fields may be missing from the text and then keep their
 * defaults, but text that does not fit makes FromText return empty data.
 */
#include "standin-server/ServerData.h"

#include "engine_core/Json.h"

namespace standin {

using json = engine::Json;

// The database contains the names of these fields.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ItemStack, item, count)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Letter, id, text, time, daysLeft, isRead, isTaken,
                                                things, params)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ServerData::Purchase, period, count, time, saved)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ServerData::StageWin, time, seconds)

std::string ServerData::ToText() const {
    const StageResult& end = last.result;
    // The keys are stored names and partly differ from the members, such as "passes" for
    // stageWins. Renaming one makes FromText miss the value in saved data. "last" is an array
    // without keys, so its order must match the indices in FromText.
    return engine::JsonText({{"days", days},
                             {"lastDay", lastDay},
                             {"lastMidnight", lastMidnight},
                             {"gem", lastGem},
                             {"saves", saves},
                             {"purchases", purchases},
                             {"draws", draws},
                             {"letters", letters},
                             {"letter", lastLetter},
                             {"ordered", orders},
                             {"rename", renameTime},
                             {"passes", stageWins},
                             {"progress", rewardedProgress},
                             {"power", power},
                             {"codes", codes},
                             {"begun", startedStages},
                             {"inStage", isInStage},
                             {"last",
                              {end.type, end.level, end.isWon, last.isDoubled, last.rewards,
                               end.seconds, end.kills, end.health}}});
}

// The try block spans the whole function. A missing "last", a value of the wrong type or a
// purchase without one of its four fields throws, and the handler then drops what was read so far.
ServerData ServerData::FromText(const std::string& text) try {
    ServerData serverData;
    const json all = engine::ReadJson(text);
    // Older data only has the last day, and may lack other fields.
    serverData.days = all.contains("days") ? all["days"].get<std::vector<int32_t>>()
                                           : std::vector{all.at("day").get<int32_t>()};
    // Text that only has "day" 20000 gives days {20000}, so lastDay becomes 20000 too. The check
    // for empty days avoids calling back() on an empty vector.
    serverData.lastDay = all.value("lastDay", serverData.days.empty() ? 0 : serverData.days.back());
    serverData.lastMidnight = all.value("lastMidnight", 0);
    serverData.lastGem = all.value("gem", 0);
    serverData.saves = all.value("saves", 0);
    // The member passed as the default also tells value() which type to read.
    serverData.purchases = all.value("purchases", serverData.purchases);
    serverData.draws = all.value("draws", serverData.draws);
    serverData.letters = all.value("letters", serverData.letters);
    serverData.lastLetter = all.value("letter", 0);
    serverData.orders = all.value("ordered", serverData.orders);
    serverData.renameTime = all.value("rename", 0);
    serverData.stageWins = all.value("passes", serverData.stageWins);
    serverData.rewardedProgress = all.value("progress", 0);
    serverData.power = all.value("power", serverData.power);
    serverData.codes = all.value("codes", serverData.codes);
    serverData.startedStages = all.value("begun", serverData.startedStages);
    serverData.isInStage = all.value("inStage", false);
    const json& last = all.at("last");
    StageResult& end = serverData.last.result;
    last.at(0).get_to(end.type);
    last.at(1).get_to(end.level);
    last.at(2).get_to(end.isWon);
    last.at(3).get_to(serverData.last.isDoubled);
    last.at(4).get_to(serverData.last.rewards);
    // A list of five ends with the rewards, and leaves seconds, kills and health at 0. With six or
    // seven elements, at() throws below.
    if (last.size() == 5) return serverData;
    last.at(5).get_to(end.seconds);
    last.at(6).get_to(end.kills);
    last.at(7).get_to(end.health);
    return serverData;
} catch (const json::exception&) {
    return {};
}

}  // namespace standin
