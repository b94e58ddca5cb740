#pragma once

#include <string>

namespace codec {

/// Replaces a Chinese text from a table without language columns with its English translation.
/// Other texts stay unchanged.
void TranslateToEnglish(std::string& text);

}  // namespace codec
