/*
 * Turns text into numbers, booleans and parts without consulting a locale. The number parsers
 * share one template, which trims the text, drops a plus sign and insists that the whole rest is a
 * number. Trim() and Split() return views into the caller's text, so their results must not
 * outlive it.
 */
#include "engine_core/Parse.h"

#include <charconv>
#include <cmath>

namespace engine {
namespace {

template <class T>
std::optional<T> ParseNumber(std::string_view text) {
    text = Trim(text);
    // from_chars() takes a minus sign but no plus. In "+-5" the plus stays, so that it is rejected
    // and not read as -5.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    T value{};
    const char* end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, value);
    // "12px" stops at the "p" and is rejected; empty text is an error too.
    if (error != std::errc() || stop != end) return std::nullopt;
    return value;
}

}  // namespace

void Lower(std::string& text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 'a' - 'A');
}

std::string Lowered(std::string_view text) {
    std::string lowered(text);
    Lower(lowered);
    return lowered;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kWhitespace = " \t\r\n\v\f";
    const size_t first = text.find_first_not_of(kWhitespace);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(kWhitespace) - first + 1);
}

std::optional<int32_t> ParseInt(std::string_view text) {
    return ParseNumber<int32_t>(text);
}

std::optional<int64_t> ParseLong(std::string_view text) {
    return ParseNumber<int64_t>(text);
}

std::optional<float> ParseFloat(std::string_view text) {
    const auto value = ParseNumber<float>(text);
    // from_chars() also reads "inf" and "nan", which are refused here.
    return value && std::isfinite(*value) ? value : std::nullopt;
}

std::optional<bool> ParseBool(std::string_view text) {
    text = Trim(text);
    const auto is = [text](std::string_view word) {
        if (text.size() != word.size()) return false;
        // Setting bit 0x20 turns "T" (0x54) into "t" (0x74). The words hold only letters, so
        // nothing but their two cases can match.
        for (size_t i = 0; i < word.size(); ++i)
            if ((text[i] | 0x20) != word[i]) return false;
        return true;
    };
    if (is("true")) return true;
    if (is("false")) return false;
    return std::nullopt;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    while (true) {
        const size_t end = text.find(separator);
        parts.push_back(text.substr(0, end));
        // "a,,b" gives "a", "" and "b"; empty text gives one empty part.
        if (end == std::string_view::npos) return parts;
        text.remove_prefix(end + 1);
    }
}

}  // namespace engine
