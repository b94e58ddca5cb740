#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace engine {

// A log of what happens in a test, in order: "a b c".

inline std::string s_Noted;

inline void Note(std::string_view what) {
    s_Noted.append(s_Noted.empty() ? "" : " ").append(what);
}

/// Returns the log and clears it.
inline std::string Taken() {
    return std::exchange(s_Noted, {});
}

}  // namespace engine
