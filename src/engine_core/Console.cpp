/*
 * Prints each finished message to standard error, then raises it to the listeners of OnMessage().
 */
#include "engine_core/Console.h"

#include <cstdio>

namespace engine {

Event<ConsoleLevel, const std::string&>& Console::OnMessage() {
    static Event<ConsoleLevel, const std::string&> onMessage;
    return onMessage;
}

void Console::WriteLine(ConsoleLevel level, const std::string& message) {
    // Indexed by ConsoleLevel, so the order must match.
    constexpr const char* kMarks[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%s\n", kMarks[static_cast<int>(level)], message.c_str());
    OnMessage().Raise(level, message);
}

}  // namespace engine
