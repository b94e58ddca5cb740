#include "recordgen/Lines.h"

#include <algorithm>
#include <charconv>
#include <fstream>

namespace schema {
namespace {

std::string Trim(const std::string& text) {
    const size_t first = text.find_first_not_of(" \t\r");
    if (first == std::string::npos) return "";
    return text.substr(first, text.find_last_not_of(" \t\r") - first + 1);
}

Line Cut(const std::string& text, int number) {
    Line line;
    line.number = number;
    const size_t hash = text.find('#');
    if (hash != std::string::npos) line.comment = Trim(text.substr(hash + 1));
    const std::string code = text.substr(0, hash);
    line.isMember = !code.empty() && (code[0] == ' ' || code[0] == '\t');
    for (size_t at = code.find_first_not_of(" \t\r"); at != std::string::npos;) {
        const size_t end = std::min(code.find_first_of(" \t\r", at), code.size());
        line.words.push_back(code.substr(at, end - at));
        at = code.find_first_not_of(" \t\r", end);
    }
    return line;
}

}  // namespace

void ForEachLine(
    const std::string& path,
    const std::function<void(const Line& line, const std::string& commentAbove)>& use) {
    std::ifstream stream(path);
    if (!stream) throw Error(path, 0, "cannot be read");
    std::string text;
    std::string commentAbove;
    for (int number = 1; std::getline(stream, text); ++number) {
        const Line line = Cut(text, number);
        if (line.words.empty()) {
            commentAbove = line.comment.empty() ? "" : commentAbove + line.comment + "\n";
            continue;
        }
        use(line, commentAbove);
        commentAbove.clear();
    }
}

std::optional<int32_t> ParseNumber(const std::string& text) {
    int32_t value = 0;
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    if (text.empty() || error != std::errc() || stop != end) return std::nullopt;
    return value;
}

bool IsName(const std::string& text) {
    const auto fits = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
               c == '_';
    };
    return !text.empty() && !(text[0] >= '0' && text[0] <= '9') && std::ranges::all_of(text, fits);
}

}  // namespace schema
