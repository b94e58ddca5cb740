#pragma once

#include <string>

namespace engine {

/// The version of the running build. Set from the build's description before the first frame.
struct GameVersion {
    static inline std::string text = "1.0.0.0";
    static inline int internal = 1;
};

}  // namespace engine
