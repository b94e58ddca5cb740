#pragma once

#include <atomic>
#include <concepts>
#include <cstdint>
#include <string_view>

#include "engine_core/Format.h"

/// The game's log, usable from any thread. Pass values instead of a formatted text: lines below the
/// log level are then not formatted and cost only a comparison.
///
///     LogUtils::LogError("LoadAssetBytesisnull:{0}", path);  // a format with its values
///     LogUtils::LogError("Create Dir fail :", folder);       // no placeholder: texts are joined
///
/// A text without further arguments is written unchanged.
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
    /// If `bLogFile` is true, the line is written at any log level. To log a bool as part of the
    /// text, use Format().
    static void Log(std::string_view text, std::same_as<bool> auto bLogFile) {
        if (bLogFile || iLogLevel >= LogLevel::Lvl_Verbose) LogFile(text);
    }

    /// Writes the text at any log level.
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
