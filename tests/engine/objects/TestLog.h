#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace engine {

// A log of what happens in a test, in order: "a b c".

inline std::string s_Log;

inline void AddToLog(std::string_view what) {
    s_Log.append(s_Log.empty() ? "" : " ").append(what);
}

/// Returns the log and clears it.
inline std::string TakeLog() {
    return std::exchange(s_Log, {});
}

}  // namespace engine
