#pragma once

#include <string>
#include <string_view>

#include "engine_core/Callback.h"

namespace engine {

/// The text that the player cuts or copies, here or in another program. Without a window it is this
/// program's own.
class Clipboard {
  public:
    static std::string Text();
    static void SetText(std::string_view text);

    /// How the window reaches that of the system.
    struct System {
        Callback<std::string()> read;
        Callback<void(const std::string&)> write;
    };
    static void Use(System system);
};

}  // namespace engine
