#pragma once

#include <string_view>
#include <utility>

/// Adds the name of the file being read to the log. While this object exists, the first line that
/// this thread logs is preceded by the file name, as parsers report errors without it.
class LogContext {
  public:
    explicit LogContext(std::string_view file) { s_File = file; }
    ~LogContext() { s_File = {}; }
    LogContext(const LogContext&) = delete;
    LogContext& operator=(const LogContext&) = delete;

    /// Empty when no file is being read, or when its name has already been logged.
    static std::string_view TakeFile() { return std::exchange(s_File, {}); }

  private:
    static inline thread_local std::string_view s_File;
};
