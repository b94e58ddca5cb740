#include "battlerun/Options.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <string_view>

#include "Misunderstood.h"
#include "engine_core/Parse.h"

const char* const Options::kHelp =
    "battlerun [--stage N] [--day N] [--player FILE] [--shop close|random|sensible] [--seed N]\n"
    "          [--runs N] [--digests FILE] [--state FRAME]\n"
    "battlerun --drill UNITS [--seed N] [--digests FILE] [--state FRAME]\n"
    "battlerun --replay FILE [--digests FILE] [--state FRAME]\n"
    "battlerun --dump FILE\n"
    "\n"
    "Fights a stage to its end, without a window and without waiting, and says how it went.\n"
    "\n"
    "  --stage N       1 unless given\n"
    "  --day N         the player has what he has raised by that evening; unless given, by his "
    "first\n"
    "                  try at the stage\n"
    "  --player FILE   who he is: tools/dayrun/free.txt unless given\n"
    "  --shop WHAT     what he does when the shop opens: close it, unless given; buy at random; "
    "or\n"
    "                  buy, as somebody sensible, what kills most for its price\n"
    "  --seed N        the battle's chance; 1 unless given\n"
    "  --runs N        so many battles, their seeds counting up, and what they have in common\n"
    "  --drill UNITS   leads so many units about for five minutes, in place of the waves\n"
    "  --digests FILE  a line for each frame: its number, the draws so far, the hash of the state\n"
    "                  and, of a recorded battle, the digest that its clients should have sent\n"
    "  --state FRAME   the state after this frame, a line for each value\n"
    "  --replay FILE   fights a battle between players again, from the recording of one of them\n"
    "  --dump FILE     prints the states that a client leaves when it has parted from the others\n";

namespace {

bool Take(Options& options, std::string_view option, std::string_view value) {
    if (option == "--digests") return !(options.digests = value).empty();
    if (option == "--replay") return !(options.recording = value).empty();
    if (option == "--player") return !(options.player = value).empty();
    if (option == "--dump") return !(options.dump = value).empty();
    if (option == "--shop") {
        constexpr std::string_view kNames[] = {"close", "random", "sensible"};
        const auto name = std::ranges::find(kNames, value);
        options.shopping = static_cast<Shopping>(name - std::begin(kNames));
        return name != std::end(kNames);
    }
    const std::map<std::string_view, int*> numbers = {
        {"--stage", &options.choice.stage},
        {"--seed", &options.choice.seed},
        {"--day", &options.day},
        {"--runs", &options.runs},
        {"--state", &options.stateFrame},
        {"--drill", &options.drilled},
    };
    const auto number = numbers.find(option);
    const auto parsed = engine::ParseInt(value);
    if (number == numbers.end() || !parsed || *parsed < 0) return false;
    *number->second = *parsed;
    return true;
}

}  // namespace

std::optional<Options> Options::Parse(std::span<const char* const> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); i += 2) {
        const std::string_view value = i + 1 < arguments.size() ? arguments[i + 1] : "";
        if (!Take(options, arguments[i], value)) return Misunderstood(arguments[i], value);
    }
    return options;
}
