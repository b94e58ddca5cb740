#pragma once

#include <string>

namespace codec {

/// Returns the text for the current language. Looks up the language on each call, so a change of
/// language takes effect immediately.
const std::string& InLanguage(const std::string& simplified, const std::string& traditional,
                              const std::string& english);

}  // namespace codec
