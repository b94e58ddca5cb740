#pragma once

#include "engine_core/Event.h"
#include "engine_core/Format.h"

namespace engine {

enum class ConsoleLevel : int { Info, Warning, Error };

/// Messages of the engine on standard error, for developers; the game has its own log file. The
/// texts are formats, see FormatOrJoin().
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

    /// Raised for every message, on the thread that wrote it.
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
