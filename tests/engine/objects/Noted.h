#pragma once

#include <string>
#include <string_view>
#include <utility>

namespace engine {

// What a test notes of what happens, in its order: "a b c".

inline std::string s_Noted;

inline void Note(std::string_view what) {
    s_Noted.append(s_Noted.empty() ? "" : " ").append(what);
}

/// All of it; the next begins anew.
inline std::string Taken() {
    return std::exchange(s_Noted, {});
}

}  // namespace engine
