/*
 * Turns the command line into an Options object. Parse walks over the arguments in pairs and hands
 * each to ParseOption, which stores the value in the matching member and tells whether it was
 * acceptable. The first pair that is not ends the parsing with a message and no options. Members
 * that are not mentioned keep the defaults from the header.
 */
#include "battlerun/Options.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <string_view>

#include "Arguments.h"
#include "engine_core/Parse.h"

const char* const Options::kHelp =
    "battlerun [--stage N] [--day N] [--player FILE] [--shop close|random|sensible] [--seed N]\n"
    "          [--runs N] [--digests FILE] [--state FRAME]\n"
    "battlerun --drill UNITS [--seed N] [--digests FILE] [--state FRAME]\n"
    "battlerun --replay FILE [--digests FILE] [--state FRAME]\n"
    "battlerun --dump FILE\n"
    "\n"
    "Fights a stage without a window, as fast as possible, and prints the result.\n"
    "\n"
    "  --stage N       number of the stage; default: 1\n"
    "  --day N         use the player's progress on the evening of this day; default: that of the\n"
    "                  first attempt at the stage\n"
    "  --player FILE   the player's progress; default: tools/dayrun/free.txt\n"
    "  --shop WHAT     what the player does when the shop opens: close it (default), buy at\n"
    "                  random, or sensibly buy what kills most for its price\n"
    "  --seed N        seed of the battle's random numbers; default: 1\n"
    "  --runs N        fight N battles with consecutive seeds, and print a summary\n"
    "  --drill UNITS   command this number of units for five minutes, instead of fighting waves\n"
    "  --digests FILE  write a line for each frame: its number, the count of random numbers so\n"
    "                  far, the hash of the state and, for a replay, the digest that the clients\n"
    "                  of the battle should have sent\n"
    "  --state FRAME   print the state after this frame, one value per line\n"
    "  --replay FILE   replay the recording of a battle between players\n"
    "  --dump FILE     print the states that a client saved after a desync\n";

namespace {

bool ParseOption(Options& options, std::string_view option, std::string_view value) {
    // The assignment stores the value and yields the string, so one expression both sets the
    // option and rejects an empty value.
    if (option == "--digests") return !(options.digests = value).empty();
    if (option == "--replay") return !(options.recording = value).empty();
    if (option == "--player") return !(options.player = value).empty();
    if (option == "--dump") return !(options.dump = value).empty();
    if (option == "--shop") {
        // The position of a name becomes the enumerator, so this list must keep the order of
        // Shopping: "random" is at 1, which is Shopping::Random. An unknown name gives 3, which is
        // no enumerator, but the false below makes Parse discard the options.
        constexpr std::string_view kNames[] = {"close", "random", "sensible"};
        const auto name = std::ranges::find(kNames, value);
        options.shopping = static_cast<Shopping>(name - std::begin(kNames));
        return name != std::end(kNames);
    }
    // The pointers lead into the options passed in, so the map is built anew for each call. A
    // further numeric option needs only a line here, besides its member and the help.
    const std::map<std::string_view, int*> numbers = {
        {"--stage", &options.stageParams.stage},
        {"--seed", &options.stageParams.seed},
        {"--day", &options.day},
        {"--runs", &options.runs},
        {"--state", &options.stateFrame},
        {"--drill", &options.drillUnits},
    };
    const auto number = numbers.find(option);
    const auto parsed = engine::ParseInt(value);
    // Negative numbers are refused, so the -1 of stateFrame can only be the default and keeps its
    // meaning of none.
    if (number == numbers.end() || !parsed || *parsed < 0) return false;
    *number->second = *parsed;
    return true;
}

}  // namespace

std::optional<Options> Options::Parse(std::span<const char* const> arguments) {
    Options options;
    // Each option takes exactly one value, hence the step of two. An option at the very end gets
    // an empty value, which ParseOption refuses. When an option is repeated, the last value wins.
    for (size_t i = 0; i < arguments.size(); i += 2) {
        const std::string_view value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (!ParseOption(options, arguments[i], value))
            return ReportInvalidArgument(arguments[i], value);
    }
    return options;
}
