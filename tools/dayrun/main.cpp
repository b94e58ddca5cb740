/*
 * Plays one simulated player against a server object in the same process, prints a row of totals
 * after each day and, at the end, a table of the nights. Main parses the options, loads the game
 * tables, creates the server and then the player, and plays the days in order from 1. The progress
 * text gathers in one string during the run and is written to a file only after both tables are
 * printed.
 */
#include <unistd.h>

#include <cstdio>

#include "Arguments.h"
#include "dayrun/SimulatedPlayer.h"
#include "engine_core/Files.h"
#include "engine_core/Parse.h"
#include "foundation/LogEngine.h"
#include "standin-server/Server.h"
#include "tables/GameDataMgr.h"
#include "tables/Ids.h"

namespace {

const char* const kHelp =
    "dayrun [--habit sensible|careless|paying] [--days N] [--seed N] [--write FILE]\n"
    "\n"
    "Simulates a player over several days, without a client, and fights all battles. Prints what\n"
    "the player owns each evening, and the results of each night.\n"
    "\n"
    "  --habit HOW   how the player plays: tools/dayrun/SimulatedPlayer.h describes each\n"
    "                habit; default: sensible\n"
    "  --days N      number of days; default: 14\n"
    "  --seed N      seed of the battles' random numbers; default: 1. Gems and prizes differ in\n"
    "                every run\n"
    "  --write FILE  save the player's progress on each evening and before each night, for\n"
    "                battlerun\n";

struct Options {
    Habit habit = Habit::Sensible;
    int days = 14, seed = 1;
    std::string file;
};

// Reads the arguments in pairs, an option and its value, which is why i moves by two. An option at
// the end without a value gets an empty one, which no branch accepts. When an option is repeated,
// the last one counts.
std::optional<Options> Parse(int count, char** arguments) {
    constexpr std::string_view kHabits[] = {"sensible", "careless", "paying"};
    Options options;
    for (int i = 1; i < count; i += 2) {
        const std::string_view option = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
        const auto habit = std::ranges::find(kHabits, value);
        // Text that is not a number becomes 0, so "--days x" is refused by the same test as
        // "--days 0".
        const int number = engine::ParseInt(value).value_or(0);
        // The index in kHabits is cast to the enum, so the names must keep the order of Habit:
        // "paying" is at index 2, the value of Habit::Paying.
        if (option == "--habit" && habit != std::end(kHabits))
            options.habit = static_cast<Habit>(habit - std::begin(kHabits));
        else if (option == "--days" && number > 0)
            options.days = number;
        else if (option == "--seed" && number > 0)
            options.seed = number;
        else if (option == "--write" && !value.empty())
            options.file = value;
        else
            return ReportInvalidArgument(option, value);
    }
    return options;
}

}  // namespace

int main(int count, char** arguments) {
    if (PrintHelpIfAsked(count, arguments, kHelp)) return 0;
    const auto options = Parse(count, arguments);
    if (!options) {
        std::fputs(kHelp, stderr);
        return 2;
    }
    // The log gets its own stream on a duplicate of stderr. Closing that stream would leave stderr
    // itself open, and the tables on stdout stay free of log lines.
    LogEngine::Instance().Init(fdopen(dup(STDERR_FILENO), "w"));
    GameDataMgr tables;
    tables.OnInit();
    standin::Server server(":memory:");
    SimulatedPlayer player(server, options->habit, 1000 * options->seed);
    std::string growth;
    std::puts("day  nights  failed  floors  level  gear    gold  pearls  glass  wicks");
    for (int day = 1; day <= options->days; ++day) {
        player.PlayDay(day);
        growth += "day " + std::to_string(day) + "\n" + player.Growth();
        int won = 0, failed = 0;
        for (const auto& [level, night] : player.Nights()) {
            // A night's day is 0 until it is won, so the comparison adds 1 for a won night and 0
            // for any other. Both sums cover all days so far, not just this one.
            won += night.day > 0;
            failed += night.failed;
        }
        using Ids::Items;
        std::printf("%3d  %6d  %6d  %6d  %5d  %4d  %6d  %6d  %5d  %5d\n", day, won, failed,
                    player.SweepableFloors(), player.Level(), player.TotalGearLevel(),
                    player.ItemCount(Items::Gold), player.ItemCount(Items::Pearl),
                    player.ItemCount(Items::Glass), player.ItemCount(Items::Wick));
    }
    // The nights follow after the last day, in ascending order, each with the progress that was
    // kept from its first attempt.
    for (const auto& [level, night] : player.Nights())
        growth += "night " + std::to_string(level) + "\n" + night.growth;
    std::puts("\nnight  won on day  after failed tries  wins took");
    for (const auto& [level, night] : player.Nights())
        std::printf("%5d  %10d  %18d  %d-%d s\n", level, night.day, night.failed, night.shortest,
                    night.longest);
    // Without --write nothing is saved and the run succeeds. A failed write gives 1, while bad
    // arguments give 2.
    if (options->file.empty() || engine::Files::Write(options->file, growth)) return 0;
    std::fprintf(stderr, "dayrun: cannot write %s\n", options->file.c_str());
    return 1;
}
