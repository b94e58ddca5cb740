#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <string_view>

#include "engine_core/Format.h"

/// The log of the whole game, from any thread. A line below the level costs one comparison:
/// nothing is formatted, so hand over the values and not a finished text.
///
///     LogUtils::LogError("LoadAssetBytesisnull:{0}", path);   // the first text is a format ...
///     LogUtils::LogError("Create Dir fail :", folder);        // ... when it names another value
///
/// A text that stands alone is written as it is.
class LogUtils {
  public:
    enum class LogLevel : int32_t { Lvl_Error = 1000, Lvl_Warning = 2000, Lvl_Verbose = 4000 };

    template <class... Args>
    static void LogError(std::string_view text, const Args&... args) {
        if (iLogLevel >= LogLevel::Lvl_Error) Write(text, args...);
    }
    template <class... Args>
    static void LogWarning(std::string_view text, const Args&... args) {
        if (iLogLevel >= LogLevel::Lvl_Warning) Write(text, args...);
    }
    template <class... Args>
    static void Log(std::string_view text, const Args&... args) {
        if (iLogLevel >= LogLevel::Lvl_Verbose) Write(text, args...);
    }
    /// With bLogFile the line is written whatever the level. A truth value that belongs into the
    /// text must go through Format().
    static void Log(std::string_view text, std::same_as<bool> auto bLogFile) {
        if (bLogFile || iLogLevel >= LogLevel::Lvl_Verbose) LogFile(text);
    }

    /// Writes at any level.
    static void LogFile(std::string_view text);
    static void SetLogLevel(LogLevel iLvl) { iLogLevel = iLvl; }
    static bool isDisableLog() { return false; }

  private:
    template <class... Args>
    static void Write(std::string_view text, const Args&... args) {
        if constexpr (sizeof...(Args) == 0) {
            LogFile(text);
        } else {
            const engine::FormatArg list[] = {engine::FormatArg(args)...};
            LogFile(engine::FormatOrJoin(text, list, sizeof...(Args)));
        }
    }

    static inline std::atomic<LogLevel> iLogLevel = LogLevel::Lvl_Error;
};
