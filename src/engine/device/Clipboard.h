#pragma once

#include <string>
#include <string_view>

#include "engine_core/Callback.h"

namespace engine {

/// The system's clipboard. Without a window, the program uses its own.
class Clipboard {
  public:
    static std::string Text();
    static void SetText(std::string_view text);

    /// Access to the system's clipboard, provided by the window.
    struct System {
        Callback<std::string()> read;
        Callback<void(const std::string&)> write;
    };
    static void SetSystem(System system);
};

}  // namespace engine
