#pragma once

#include <string>
#include <string_view>

namespace engine {

/// What stands for bytes that are no UTF-8.
inline constexpr char32_t kReplacementCharacter = 0xFFFD;

/// Reads the character at `at`, which must lie within the text, and moves `at` behind it.
char32_t NextCharacter(std::string_view text, size_t& at);
/// Where the character before `at` begins; for valid text.
size_t PreviousCharacter(std::string_view text, size_t at);
void AppendCharacter(std::string& text, char32_t character);
int CountCharacters(std::string_view text);
/// The text with every invalid sequence replaced.
std::string MendUtf8(std::string_view text);

}  // namespace engine
