/*
 * Turns the arguments of the program into a CommandLine value. Parse() handles the switches
 * without a value itself and looks up the other options in the table kOptions, whose functions
 * check one value each and store it in the result. The first error ends the parsing and leaves its
 * message in `problem`, so callers have to look there before they use the other fields. Parsing
 * itself changes no game settings: even the parts to leave out are only collected as pointers.
 */
#include "app/CommandLine.h"

#include <algorithm>
#include <cctype>
#include <optional>
#include <string_view>

#include "engine/framework/ResourceUpdater.h"
#include "engine_core/Format.h"
#include "engine_core/Parse.h"
#include "session/BattleDebug.h"

const char* const CommandLine::kHelp =
    "./play [--account NAME] [--size WxH] [--language zh|en] [--server ADDRESS]\n"
    "       [--updates FOLDER | --version-server ADDRESS]\n"
    "       [--headless] [--picture FILE] [--stage N | --scene PATH]\n"
    "       [--without PART] [--watch start|late] [--profile]\n"
    "\n"
    "  --account NAME   account to play with, which has its own settings; default: your user name\n"
    "  --size WxH       size of the window in pixels, such as 750x1334\n"
    "  --language zh|en language of the game; default: zh on Chinese systems, else en\n"
    "  --server ADDRESS server to play on, such as 10.0.0.2:6666; default: local servers;\n"
    "                   repeat the option to offer several servers\n"
    "  --updates FOLDER use the files in FOLDER, Assets/Res/..., as an update\n"
    "  --version-server ADDRESS\n"
    "                   https address to get updates from; default: no updates\n"
    "  --headless       run without a window for a few seconds and save a picture\n"
    "  --picture FILE   save a picture of the last frame as PNG\n"
    "  --stage N        start directly in this stage, for testing\n"
    "  --scene PATH     open this scene instead of the game, such as demo/workshop.scene\n"
    "  --without models|effects|windows|battle|core\n"
    "                   leave this part out of the stage; can be repeated\n"
    "  --watch start|late\n"
    "                   watch other players' battles from the start, or three minutes late;\n"
    "                   default: live\n"
    "  --profile        write the cost of displaying battles to profilerData.txt, in\n"
    "                   ~/.local/share/tidewall or in accounts/NAME below it\n"
    "  --help           show this text\n";

namespace {

// Limits for each side of the window in pixels, both included. The text for --size in kOptions
// repeats them and has to change with them.
constexpr int kMinSide = 100, kMaxSide = 8192;

// An empty optional, from text that is no number, is refused too. The test runs on the long value,
// so the later conversion to int cannot cut anything off.
bool IsValidSide(std::optional<long> pixels) {
    return pixels && *pixels >= kMinSide && *pixels <= kMaxSide;
}

// Splits at the first "x": "750x1334" gives 750 and 1334, while "750" has no "x" and fails. Both
// sides are checked before either is stored, so a bad size such as "750x50" leaves `start` as it
// was.
bool ParseSize(std::string_view text, engine::StartOptions& start) {
    const size_t times = text.find('x');
    if (times == text.npos) return false;
    const auto width = engine::ParseLong(text.substr(0, times));
    const auto height = engine::ParseLong(text.substr(times + 1));
    if (!IsValidSide(width) || !IsValidSide(height)) return false;
    start.width = static_cast<int>(*width);
    start.height = static_cast<int>(*height);
    return true;
}

// Leaves `language` alone for other texts, so the default from Parse() stays in place.
bool ParseLanguage(std::string_view text, LanguageDefine& language) {
    if (text == "en") language = LanguageDefine::ENGLISH;
    if (text == "zh") language = LanguageDefine::SIM_CHINESE;
    return text == "en" || text == "zh";
}

/// Only accepts valid names of folders, as each account has one.
bool ParseAccount(std::string_view text, std::string& account) {
    constexpr size_t kMaxLength = 32;
    // The rule on the first character refuses "." and "..", which are not names of their own, as
    // well as hidden folders. A slash is not among the letters allowed below, so "a/b" fails and a
    // name stays a single folder.
    const bool isName = !text.empty() && text.size() <= kMaxLength && text.front() != '.' &&
                        std::ranges::all_of(text, [](char letter) {
                            // std::isalnum() is undefined for negative values, which a plain char
                            // can have for bytes outside ASCII.
                            return std::isalnum(static_cast<unsigned char>(letter)) ||
                                   letter == '.' || letter == '-' || letter == '_';
                        });
    if (isName) account = text;
    return isName;
}

// Text other than "late" or "start" also sets `watch`, but returns false, and Parse() then reports
// a problem.
bool ParseWatch(std::string_view text, BattleProtocol::LoginWatchType& watch) {
    using enum BattleProtocol::LoginWatchType;
    watch = text == "late" ? EN_LOGINREWATCHTYPE_THREEMIN : EN_LOGINREWATCHTYPE_START_OVER;
    return text == "late" || text == "start";
}

// Maps the name of a part to a static flag of BattleDebug and adds the flag's address to
// `switches`. The flag itself keeps its value here; whoever uses the result has to set it. Naming
// a part twice adds its address twice, which does no harm when the flags are just set.
bool ParsePart(std::string_view text, std::vector<bool*>& switches) {
    struct Part {
        std::string_view name;
        bool* isLeftOut;
    };
    static constexpr Part kParts[] = {{"models", &BattleDebug::bNoModel},
                                      {"effects", &BattleDebug::bCloseEffect},
                                      {"windows", &BattleDebug::bNoUseUI},
                                      {"battle", &BattleDebug::bNoBattle},
                                      {"core", &BattleDebug::bNoBattleCore}};
    const auto* part = std::ranges::find(kParts, text, &Part::name);
    if (part == std::end(kParts)) return false;
    switches.push_back(part->isLeftOut);
    return true;
}

// An option that takes a value. `parse` stores the value in the line and returns false if it is
// not acceptable; `expected` completes the sentence "... requires ..." in the messages of Parse().
struct Option {
    std::string_view name;
    bool (*parse)(CommandLine& line, std::string_view value);
    std::string_view expected;
};

// A new option with a value only needs a row here, while one without a value needs a branch in
// Parse(). The lambdas capture nothing, so they convert to the plain function pointers of Option.
constexpr Option kOptions[] = {
    {"--account",
     [](CommandLine& line, std::string_view value) { return ParseAccount(value, line.account); },
     "a name of up to 32 letters, digits, dots, dashes and underscores"},
    {"--size",
     [](CommandLine& line, std::string_view value) { return ParseSize(value, line.start); },
     "a size such as 750x1334, each side from 100 to 8192"},
    {"--language",
     [](CommandLine& line, std::string_view value) { return ParseLanguage(value, line.language); },
     "zh or en"},
    {"--server",
     [](CommandLine& line, std::string_view value) {
         // Each use of the option adds a server, in the order given; a bad address adds none.
         const auto address = UIServersListConfig::ParseAddress(value);
         if (address) line.servers.push_back(*address);
         return address.has_value();
     },
     "an address with its port, such as 10.0.0.2:6666"},
    {"--version-server",
     [](CommandLine& line, std::string_view value) {
         while (value.ends_with('/')) value.remove_suffix(1);
         // Stored without trailing slashes, since BuiltinDataComponent::SetVersionServer() appends
         // a path that begins with one.
         line.versionServer = value;
         return engine::ResourceUpdater::IsTrusted(value);
     },
     "an address such as https://updates.example.com"},
    {"--picture",
     [](CommandLine& line, std::string_view value) { return !(line.picture = value).empty(); },
     "a file"},
    {"--stage",
     [](CommandLine& line, std::string_view value) {
         // Text that is no number becomes 0, which the next line refuses together with negative
         // numbers.
         line.stage = static_cast<int>(engine::ParseLong(value).value_or(0));
         return line.stage > 0;
     },
     "the number of a stage"},
    {"--scene",
     [](CommandLine& line, std::string_view value) { return !(line.scene = value).empty(); },
     "the path of a scene below content/"},
    {"--without",
     [](CommandLine& line, std::string_view value) { return ParsePart(value, line.switches); },
     "models, effects, windows, battle or core"},
    {"--watch",
     [](CommandLine& line, std::string_view value) { return ParseWatch(value, line.watch); },
     "start or late"},
};

}  // namespace

// Expects only the options in `arguments`, without the name of the program, as the first entry is
// already treated as an option.
CommandLine CommandLine::Parse(std::span<const char* const> arguments,
                               std::string_view systemLanguage) {
    CommandLine line;
    // Set before the loop, so that --language can override it. A system language such as "zh_CN"
    // keeps the initial value of the field, and "de_DE" selects English.
    if (!systemLanguage.starts_with("zh")) line.language = LanguageDefine::ENGLISH;
    for (size_t i = 0; i < arguments.size() && line.problem.empty(); ++i) {
        const std::string_view name = arguments[i];
        // Does not end the loop: later arguments are still checked, so wantsHelp and a problem can
        // both be set.
        if (name == "--help") {
            line.wantsHelp = true;
            continue;
        }
        if (name == "--headless") {
            line.start.headless = true;
            continue;
        }
        if (name == "--profile") {
            line.profiles = true;
            continue;
        }
        // From here on the option needs a value, and `++i` in the chain below moves on to it. For
        // "--stage 12", i goes from 0 to 1, "12" is parsed, and the loop continues at 2. If
        // "--stage" comes last, i reaches the size and the message names what is missing. The
        // order of the tests matters: `option` is only used once it is known to be in the table,
        // and the argument only once it is known to exist.
        const auto option = std::ranges::find(kOptions, name, &Option::name);
        if (option == std::end(kOptions))
            line.problem = engine::Format("Unknown option: {0}.", name);
        else if (++i == arguments.size())
            line.problem = engine::Format("{0} requires {1}.", name, option->expected);
        else if (!option->parse(line, arguments[i]))
            line.problem = engine::Format("{0} requires {1}, not \"{2}\".", name, option->expected,
                                          arguments[i]);
    }
    return line;
}
