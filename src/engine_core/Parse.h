#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Parse values from text, independently of the device's locale. Whitespace around the value is
// allowed. Return nullopt when the text is anything else or the value does not fit the type.

std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
/// Accepts "True" and "False", ignoring case.
std::optional<bool> ParseBool(std::string_view text);

/// Converts A to Z to lower case.
void Lower(std::string& text);
std::string Lowered(std::string_view text);
/// Returns the text without the blanks at both ends.
std::string_view Trim(std::string_view text);
/// Returns the parts between the separators, including empty ones: always at least one.
std::vector<std::string_view> Split(std::string_view text, char separator);

}  // namespace engine
