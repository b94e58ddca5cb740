#pragma once

#include <string>

namespace codec {

/// Puts the English in the place of a Chinese text that has one column for all languages. Leaves
/// others as they are.
void TranslateToEnglish(std::string& text);

}  // namespace codec
