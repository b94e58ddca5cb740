#pragma once

#include <string>

namespace codec {

/// The one of three texts that the current language calls for. Asked anew each time, so that a
/// change of language shows at once.
const std::string& InLanguage(const std::string& simplified, const std::string& traditional,
                              const std::string& english);

}  // namespace codec
