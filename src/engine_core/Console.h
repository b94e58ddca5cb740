#pragma once

#include "engine_core/Event.h"
#include "engine_core/Format.h"

namespace engine {

enum class ConsoleLevel : int { Info, Warning, Error };

/// What the engine has to say to whoever started the program, apart from the game's own log file.
/// The texts are formats as in FormatOrJoin().
class Console {
  public:
    template <class... Args>
    static void Info(std::string_view text, const Args&... args) {
        Write(ConsoleLevel::Info, text, args...);
    }
    template <class... Args>
    static void Warning(std::string_view text, const Args&... args) {
        Write(ConsoleLevel::Warning, text, args...);
    }
    template <class... Args>
    static void Error(std::string_view text, const Args&... args) {
        Write(ConsoleLevel::Error, text, args...);
    }

    /// Hears every message, on the thread that wrote it.
    static Event<ConsoleLevel, const std::string&>& OnMessage();

  private:
    template <class... Args>
    static void Write(ConsoleLevel level, std::string_view text, const Args&... args) {
        const FormatArg list[] = {FormatArg(args)..., FormatArg(0)};
        WriteLine(level, FormatOrJoin(text, list, sizeof...(Args)));
    }
    static void WriteLine(ConsoleLevel level, const std::string& message);
};

}  // namespace engine
