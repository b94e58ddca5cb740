#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Values written as text, the same on every device. Blanks around the value are allowed, anything
// else beside it is not; none for a text that is no value or does not fit the type.

std::optional<int32_t> ParseInt(std::string_view text);
std::optional<int64_t> ParseLong(std::string_view text);
std::optional<float> ParseFloat(std::string_view text);
/// "True" and "False" in any letter case.
std::optional<bool> ParseBool(std::string_view text);

/// Puts small letters for A to Z.
void Lower(std::string& text);
std::string Lowered(std::string_view text);
/// Without the blanks at both ends.
std::string_view Trim(std::string_view text);
/// The parts between the separators, empty ones included: always at least one.
std::vector<std::string_view> Split(std::string_view text, char separator);

}  // namespace engine
