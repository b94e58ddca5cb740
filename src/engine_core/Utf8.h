#pragma once

#include <string>
#include <string_view>

namespace engine {

/// Replaces bytes that are not valid UTF-8.
inline constexpr char32_t kReplacementCharacter = 0xFFFD;

/// Returns the character at `at`, which must be within the text, and moves `at` past it.
char32_t NextCharacter(std::string_view text, size_t& at);
/// Returns the offset of the character before `at`. The text must be valid UTF-8.
size_t PreviousCharacter(std::string_view text, size_t at);
void AppendCharacter(std::string& text, char32_t character);
int CountCharacters(std::string_view text);
/// Returns the text with every invalid sequence replaced by kReplacementCharacter.
std::string ReplaceInvalidUtf8(std::string_view text);

}  // namespace engine
