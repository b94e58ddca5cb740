/*
 * Turns a player's notes into JSON text and back. The keys are the stored format and often differ
 * from the names of the fields, so both functions must use the same ones. Reading fills most
 * missing entries with defaults, but the last stage and a record of days are required, and any
 * JSON error yields the notes of a new player.
 */
#include "standin-server/Notes.h"

#include "engine_core/Json.h"

namespace standin {

using json = engine::Json;

// Without defaults, a missing field throws and FromText() gives up all notes. A field added to
// such a type therefore makes older texts unreadable, whereas Letter tolerates it.
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(ItemStack, item, count)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT(Letter, id, text, time, daysLeft, isRead, isTaken,
                                                things, params)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Notes::Purchase, period, count, time, saved)
NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(Notes::StageWin, time, seconds)

std::string Notes::ToText() const {
    const StageResult& end = last.result;
    return engine::JsonText({{"days", days},
                             {"lastDay", lastDay},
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

Notes Notes::FromText(const std::string& text) try {
    Notes notes;
    const json all = engine::ReadJson(text);
    // Older notes only have the last day, and may lack other fields.
    notes.days = all.contains("days") ? all["days"].get<std::vector<int32_t>>()
                                      : std::vector{all.at("day").get<int32_t>()};
    // The fallback is worked out even when the key exists, so the check for an empty list is
    // always needed before back().
    notes.lastDay = all.value("lastDay", notes.days.empty() ? 0 : notes.days.back());
    // A missing key leaves the default, but a value of the wrong type throws.
    notes.lastGem = all.value("gem", 0);
    notes.saves = all.value("saves", 0);
    notes.purchases = all.value("purchases", notes.purchases);
    notes.draws = all.value("draws", notes.draws);
    notes.letters = all.value("letters", notes.letters);
    notes.lastLetter = all.value("letter", 0);
    notes.orders = all.value("ordered", notes.orders);
    notes.renameTime = all.value("rename", 0);
    notes.stageWins = all.value("passes", notes.stageWins);
    notes.rewardedProgress = all.value("progress", 0);
    notes.power = all.value("power", notes.power);
    notes.codes = all.value("codes", notes.codes);
    notes.startedStages = all.value("begun", notes.startedStages);
    notes.isInStage = all.value("inStage", false);
    // Stored as an array and read by position, so new values belong at its end, in the same order
    // as in ToText().
    const json& last = all.at("last");
    StageResult& end = notes.last.result;
    last.at(0).get_to(end.type);
    last.at(1).get_to(end.level);
    last.at(2).get_to(end.isWon);
    last.at(3).get_to(notes.last.isDoubled);
    last.at(4).get_to(notes.last.rewards);
    // Shorter, older arrays stop after the rewards; time, kills and health then keep their
    // defaults.
    if (last.size() == 5) return notes;
    last.at(5).get_to(end.seconds);
    last.at(6).get_to(end.kills);
    last.at(7).get_to(end.health);
    return notes;
} catch (const json::exception&) {
    // Whatever had been read so far is dropped, so notes are never half restored.
    return {};
}

}  // namespace standin
