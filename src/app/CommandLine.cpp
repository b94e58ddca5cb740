#include "app/CommandLine.h"

#include <string_view>

#include "engine/core/Parse.h"

const char* const CommandLine::kHelp =
    "./play [--size WxH] [--language zh|en] [--server ADDRESS] [--headless] [--picture FILE]\n"
    "\n"
    "  --size WxH       size of the window in pixels, such as 750x1334\n"
    "  --language zh|en language of the windows; Chinese unless given\n"
    "  --server ADDRESS where to play, such as 10.0.0.2:6666; else on a server of your own\n"
    "  --headless       no window: runs for a few seconds and leaves a picture\n"
    "  --picture FILE   leaves a picture of the last frame there, as PNG\n"
    "  --help           this text\n";

namespace {

constexpr int kSmallestSide = 100, kLargestSide = 8192;

bool IsSide(std::optional<long> pixels) {
    return pixels && *pixels >= kSmallestSide && *pixels <= kLargestSide;
}

bool ParseSize(std::string_view text, engine::StartOptions& start) {
    const size_t times = text.find('x');
    if (times == text.npos) return false;
    const auto width = engine::ParseLong(text.substr(0, times));
    const auto height = engine::ParseLong(text.substr(times + 1));
    if (!IsSide(width) || !IsSide(height)) return false;
    start.width = static_cast<int>(*width);
    start.height = static_cast<int>(*height);
    return true;
}

bool ParseLanguage(std::string_view text, LanguageDefine& language) {
    if (text == "en") language = LanguageDefine::ENGLISH;
    return text == "en" || text == "zh";
}

}  // namespace

std::optional<CommandLine> CommandLine::Parse(std::span<const char* const> arguments) {
    CommandLine line;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view option = arguments[i];
        if (option == "--help") {
            line.wantsHelp = true;
            continue;
        }
        if (option == "--headless") {
            line.start.headless = true;
            continue;
        }
        if (++i == arguments.size()) return std::nullopt;
        const std::string_view value = arguments[i];
        const bool isFine =
            (option == "--size" && ParseSize(value, line.start)) ||
            (option == "--language" && ParseLanguage(value, line.language)) ||
            (option == "--server" && (line.server = UIServersListConfig::ParseAddress(value))) ||
            (option == "--picture" && !(line.picture = value).empty());
        if (!isFine) return std::nullopt;
    }
    return line;
}
