#pragma once

#include <string>

namespace engine {

/// Which build of the game runs. Whoever reads the build's description sets it, before the first
/// frame.
struct GameVersion {
    static inline std::string text = "1.0.0.0";
    static inline int internal = 1;
};

}  // namespace engine
